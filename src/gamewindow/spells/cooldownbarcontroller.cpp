#include "gamewindow/spells/cooldownbarcontroller.h"

#include "game/igamesession.h"
#include "game/spells/cooldownstorage.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageproviders.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/gametexts.h"

#include <QQuickItem>

namespace velmo::gamewindow {

using namespace game;

namespace {

std::unique_ptr<TCooldownProgressDataForQML> createIcon(const TCooldownListEntry& cooldown, const QString& source,
                                                        const QString& tooltip)
{
    auto icon = std::make_unique<TCooldownProgressDataForQML>();
    icon->sourceURL = source;
    icon->remainingDurationMilliseconds = shared::withinInt(cooldown.remaining);
    icon->totalDurationMilliseconds = shared::withinInt(cooldown.total);
    icon->tooltip = tooltip;
    return icon;
}

}

TCooldownBarController::TCooldownBarController(QQuickItem* barItem) : barItem(barItem)
{
    setGameSession(nullptr);
}

TCooldownBarController::~TCooldownBarController()
{
    if (!barItem)
        return;
    barItem->setProperty("spellGroupCooldowns", QVariantList());
    barItem->setProperty("spellCooldowns", QVariantList());
}

void TCooldownBarController::setGameSession(const std::shared_ptr<IGameSession>& session)
{
    connections.disconnectAll();
    show(TCooldownStorage(), 0);
    cooldownStorage = session ? session->getCooldownStorage() : nullptr;
    connections.follow(cooldownStorage, &TCooldownStorage::spellOrSpellGroupCooldownChanged, this,
                       &TCooldownBarController::onCooldownsChanged);
}

void TCooldownBarController::updateCooldownDisplay(qint64 frameTime)
{
    if (cooldownStorage && std::exchange(dirty, false))
        show(*cooldownStorage, frameTime);
}

void TCooldownBarController::show(const TCooldownStorage& cooldowns, qint64 frameTime)
{
    if (!barItem)
        return;

    TQmlRows<TCooldownProgressDataForQML> groups;
    for (const TCooldownListEntry& group : cooldowns.getSpellGroupCooldowns(frameTime))
        groups.push_back(
            createIcon(group, shared::spellGroupIconImageUrl(group.id), shared::spellCooldownGroupText(group.id)));

    TQmlRows<TCooldownProgressDataForQML> spells;
    for (const TCooldownListEntry& entry : cooldowns.getSpellCooldowns(frameTime)) {
        const TSpellInfo& spell = getSpellTable().at(ESpell(entry.id));
        if (spell.iconIndex < shared::spellIconCount())
            spells.push_back(createIcon(
                entry, shared::imageStripUrl("spell-icons-20x20", spell.iconIndex),
                qtTrId("spellcooldown_individual_spell").arg(spell.name, QString::number(entry.total / 1000))));
    }

    barItem->setProperty("spellGroupCooldowns", QVariant::fromValue(listOf(groups)));
    barItem->setProperty("spellCooldowns", QVariant::fromValue(listOf(spells)));
    releaseLater(std::exchange(groupIcons, std::move(groups)));
    releaseLater(std::exchange(spellIcons, std::move(spells)));
}

}
