#include "gamewindow/exivaoptions/exivaoptionsdialogcontroller.h"

#include "exivaoptions/exivaoptionsstorage.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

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
    const QStringList lines = text.split('\n', Qt::SkipEmptyParts);
    return {lines.begin(), lines.end()};
}

}

TExivaOptionsDialogController::TExivaOptionsDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), notice(qmlEngine, parentItem)
{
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
}

void TExivaOptionsDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input;
    act(action, this, on(EGameActionType::ShowExivaOptions, &TExivaOptionsDialogController::showDialog));
}

void TExivaOptionsDialogController::showDialog()
{
    if (gameSession && gameSession->getWorldType() != game::EWorldType::OptionalPvP) {
        notice.showMessage(qtTrId("exivaoptions_only_optional_pvp_caption"),
                           qtTrId("exivaoptions_only_optional_pvp_text"), createOkMessageDialogButtons());
        return;
    }

    // A draft that was closed without being applied must not look as if it were in force.
    onAllowEveryoneChanged();
    onAllowedGroupsChanged();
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
    return storage ? toLines(storage->getCharacterWhitelist()) : QString();
}

QString TExivaOptionsDialogController::guildWhitelist() const
{
    return storage ? toLines(storage->getGuildWhitelist()) : QString();
}

void TExivaOptionsDialogController::applyButtonClicked(const QString& characters, const QString& guilds)
{
    if (storage)
        emit publishGameAction(input::makeGameAction<input::TGameActionUpdateExivaOptions>(
            allowEveryone, allowGuild, allowParty, allowVIPs, allowCharacterWhitelist, allowGuildWhitelist,
            fromLines(characters), fromLines(guilds)));
}

void TExivaOptionsDialogController::onAllowEveryoneChanged()
{
    allowEveryone = storage && storage->getAllowEveryone();
    emit allowEveryoneChanged();
}

void TExivaOptionsDialogController::onAllowedGroupsChanged()
{
    const auto groups = storage ? storage->getAllowedGroups() : exivaoptions::TAllowedGroups();
    allowGuild = groups.guild;
    allowParty = groups.party;
    allowVIPs = groups.vips;
    allowCharacterWhitelist = groups.characterWhitelist;
    allowGuildWhitelist = groups.guildWhitelist;
    emit allowedGroupsChanged();
}

}
