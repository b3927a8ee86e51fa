#include "gamewindow/exivaoptions/exivaoptionsdialogcontroller.h"

#include "game/igamesession.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using exivaoptions::TNames;

namespace {

using T = TExivaOptionsDialogController;
using TStorage = exivaoptions::TExivaOptionsStorage;

QString toLines(const TNames& names)
{
    return QStringList(names.begin(), names.end()).join('\n') + '\n';
}

TNames fromLines(const QString& text)
{
    TNames names;
    for (const QString& line : text.split('\n'))
        names.insert(line.simplified());
    names.erase(QString());
    return names;
}

}

TExivaOptionsDialogController::TExivaOptionsDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), notice(qmlEngine, parentItem)
{
    notice.setCloseOnButtonClick(true);
}

TExivaOptionsDialogController::~TExivaOptionsDialogController()
{
    destroyItems();
}

void TExivaOptionsDialogController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getExivaOptionsStorage() : nullptr;
    for (const auto& [change, reaction] :
         {std::pair(&TStorage::allowEveryoneChanged, &T::onAllowEveryoneChanged),
          std::pair(&TStorage::allowedGroupsChanged, &T::onAllowedGroupsChanged),
          std::pair(&TStorage::characterWhitelistChanged, &T::characterWhitelistChanged),
          std::pair(&TStorage::guildWhitelistChanged, &T::guildWhitelistChanged)})
        follow(storage, change, this, reaction);
    showWhatIsInForce();
}

void TExivaOptionsDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    if (action && action->getType() == input::EGameActionType::ShowExivaOptions)
        showDialog();
}

void TExivaOptionsDialogController::showDialog()
{
    if (gameSession && gameSession->getWorldType() != game::EWorldType::OptionalPvP) {
        notice.showMessage(qtTrId("exivaoptions_only_optional_pvp_caption"),
                           qtTrId("exivaoptions_only_optional_pvp_text"), createOkMessageDialogButtons());
        return;
    }

    // A draft that was closed without being applied must not look as if it were in force.
    showWhatIsInForce();
    ensureItemCreated();
    show();
}

void TExivaOptionsDialogController::close()
{
    notice.close();
    TDialogControllerBase::close();
}

void TExivaOptionsDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/ExivaOptionsDialog.qml");
}

QString TExivaOptionsDialogController::characterWhitelist() const
{
    return storage ? toLines(chosenOptions().characterWhitelist) : QString();
}

QString TExivaOptionsDialogController::guildWhitelist() const
{
    return storage ? toLines(chosenOptions().guildWhitelist) : QString();
}

void TExivaOptionsDialogController::applyButtonClicked(const QString& characters, const QString& guilds)
{
    if (!storage)
        return;
    knownEveryone = allowEveryone;
    knownGroups = {allowGuild, allowParty, allowVIPs, allowCharacterWhitelist, allowGuildWhitelist};
    emit publishGameAction(input::makeGameAction<input::TGameActionUpdateExivaOptions>(
        allowEveryone, allowGuild, allowParty, allowVIPs, allowCharacterWhitelist, allowGuildWhitelist,
        fromLines(characters), fromLines(guilds)));
    emit characterWhitelistChanged();
    emit guildWhitelistChanged();
}

exivaoptions::TExivaOptions TExivaOptionsDialogController::chosenOptions() const
{
    return storage ? storage->getChosenOptions() : exivaoptions::TExivaOptions();
}

void TExivaOptionsDialogController::showWhatIsInForce()
{
    const auto chosen = chosenOptions();
    allowEveryone = knownEveryone = chosen.allowEveryone;
    knownGroups = chosen.groups;
    allowGuild = knownGroups.guild;
    allowParty = knownGroups.party;
    allowVIPs = knownGroups.vips;
    allowCharacterWhitelist = knownGroups.characterWhitelist;
    allowGuildWhitelist = knownGroups.guildWhitelist;
    emit allowEveryoneChanged();
    emit allowedGroupsChanged();
}

void TExivaOptionsDialogController::onAllowEveryoneChanged()
{
    const bool chosen = chosenOptions().allowEveryone;
    if (allowEveryone == std::exchange(knownEveryone, chosen))
        allowEveryone = chosen;
    emit allowEveryoneChanged();
}

void TExivaOptionsDialogController::onAllowedGroupsChanged()
{
    using exivaoptions::TAllowedGroups;
    constexpr std::pair<bool T::*, bool TAllowedGroups::*> Flags[] = {
        {&T::allowGuild, &TAllowedGroups::guild},
        {&T::allowParty, &TAllowedGroups::party},
        {&T::allowVIPs, &TAllowedGroups::vips},
        {&T::allowCharacterWhitelist, &TAllowedGroups::characterWhitelist},
        {&T::allowGuildWhitelist, &TAllowedGroups::guildWhitelist},
    };
    const TAllowedGroups chosen = chosenOptions().groups;
    for (const auto& [draft, group] : Flags) {
        if (this->*draft == knownGroups.*group)
            this->*draft = chosen.*group;
    }
    knownGroups = chosen;
    emit allowedGroupsChanged();
}

}
