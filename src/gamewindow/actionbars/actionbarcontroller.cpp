#include "gamewindow/actionbars/actionbarcontroller.h"

#include "chat/chatmodemanager.h"
#include "config/actionbaroptions.h"
#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "container/containerprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "gamewindow/actionbars/actionbuttonupdater.h"
#include "qmlcomponents/quickitems.h"

namespace velmo::gamewindow {

using T = TActionBarController;

TActionBarController::TActionBarController(quint8 actionBarId, const TActionBarServices& services,
                                           QQuickItem* containerItem)
    : actionBarId(actionBarId), services(services), editor(actionBarId, services)
{
    for (TActionButtonID id = 1; id <= config::ButtonsOfActionBar; ++id) {
        TActionButtonController& button = buttons.emplace_back(actionBarId, id);
        connect(&button, &TActionButtonController::publishGameAction, this, &T::publishGameAction);
        connect(&button, &TActionButtonController::requestContextMenu, this,
                [this, &button] { editor.onRequestContextMenu(button); });
    }
    objectInfoRequestTimer.setSingleShot(true);

    const config::TClientOptions* options = services.options.get();
    connect(options, &config::TClientOptions::actionBarsOptionsChanged, this, &T::onActionBarsOptionsChanged);
    connect(options, &config::TClientOptions::hotkeyOptionsChanged, this, &T::applyActionBarMappings);
    connect(services.chatModeManager.get(), &chat::TChatModeManager::chatModeChanged, this, &T::updateHotkeys);
    connect(&objectInfoRequestTimer, &QTimer::timeout, this, &T::onRequestGetObjectInfos);
    connect(&editor, &TActionBarEditor::publishGameAction, this, &T::publishGameAction);

    onActionBarsOptionsChanged();
    actionBarItem =
        qmlcomponents::createQuickItemFromUrl(QUrl("qrc:/qml/ActionBar.qml"), services.engine, containerItem, this,
                                              {{"controller", QVariant::fromValue<QObject*>(this)}});
}

TActionBarController::~TActionBarController()
{
    qmlcomponents::deleteQuickItemLater(actionBarItem);
}

void TActionBarController::setGameSession(std::shared_ptr<game::IGameSession> newSession)
{
    sessionConnections.disconnectAll();
    session = std::move(newSession);
    updater = session ? std::make_unique<TActionButtonUpdater>(*session) : nullptr;
    // A bar that is switched on during the game has missed the login.
    gameLoginDone = session && !session->getPlayerCreature().expired();
    editor.setGameSession(session);
    if (session)
        connectSession();

    for (TActionButtonController& button : buttons)
        button.clearAction();
    applyActionBarMappings();
    restoreFirstVisibleButton();
}

void TActionBarController::connectSession()
{
    connect(updater.get(), &TActionButtonUpdater::stateChanged, this, &T::updateStates);
    sessionConnections.follow(session, &game::IGameSession::gameLoginSuccessful, this, &T::onGameLoginSuccessful);
    sessionConnections.follow(session->getCharacterConfigurationManager(),
                              &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this,
                              &T::restoreFirstVisibleButton);
}

TActionButtonController* TActionBarController::findButton(TActionButtonID id)
{
    return id >= 1 && id <= config::ButtonsOfActionBar ? &buttons[id - 1] : nullptr;
}

QList<QObject*> TActionBarController::getActionButtonModel()
{
    QList<QObject*> model;
    for (TActionButtonController& button : buttons)
        model << &button;
    return model;
}

void TActionBarController::applyActionBarMappings()
{
    const config::THotkeySet& preset = services.options->getCurrentHotkeySet();
    for (TActionButtonController& button : buttons)
        applyMapping(button, preset.actionBarMapping(actionBarId, button.getId()));
    updateHotkeys();
    updateStates();
    objectInfoRequestTimer.start();
}

void TActionBarController::applyMapping(TActionButtonController& button, const config::THotkeyActionSetting& setting)
{
    const game::TSpellWordsMatch match =
        setting.sendAutomatically ? game::findSpellByWords(setting.chatText) : game::TSpellWordsMatch();
    if (match.spell != game::ESpell::None)
        button.setSpellAction(match.spell, match.parameters);
    else if (!setting.chatText.isEmpty())
        button.setTextAction(setting.chatText, setting.sendAutomatically);
    else if (setting.useObject != 0 && updater)
        button.setObjectAction(updater->objectOf(setting), setting.useType, setting.useEquipSmartMode);
    else if (!setting.action.isEmpty())
        button.setTextAction(setting.action, false);
    else
        button.clearAction();
}

void TActionBarController::updateHotkeys()
{
    for (TActionButtonController& button : buttons)
        button.setHotkeys(services.hotkeysOf(actionBarId, button.getId()));
}

void TActionBarController::updateStates()
{
    if (!updater)
        return;
    for (TActionButtonController& button : buttons) {
        const int objectBefore = button.getObjectId();
        updater->updateState(button);
        if (button.getObjectId() != objectBefore)
            objectInfoRequestTimer.start();
    }
}

void TActionBarController::updateCooldowns(qint64 frameTime)
{
    // The end of a cooldown triggers a button that is held, and its action may end the session.
    for (auto button = buttons.begin(); updater && button != buttons.end(); ++button)
        updater->updateCooldown(*button, frameTime);
}

void TActionBarController::onActionBarsOptionsChanged()
{
    buttonsDisplayOptions.load(*services.options);
    emit lockedChanged();
}

void TActionBarController::setFirstVisibleButtonId(int index)
{
    if (std::exchange(firstVisibleButtonId, index) == index)
        return;
    if (session && session->getCharacterConfigurationManager()->isConfigurationLoaded())
        session->getActionBarOptions()->setFirstVisibleButton(actionBarId, index);
    emit firstVisibleButtonIdChanged();
}

void TActionBarController::restoreFirstVisibleButton()
{
    setFirstVisibleButtonId(session ? session->getActionBarOptions()->getFirstVisibleButton(actionBarId) : 0);
}

void TActionBarController::onGameLoginSuccessful()
{
    gameLoginDone = true;
    objectInfoRequestTimer.start();
}

void TActionBarController::onRequestGetObjectInfos()
{
    if (!gameLoginDone)
        return;
    container::TObjectKeys unnamed;
    for (const TActionButtonController& button : buttons)
        if (button.getObjectId() != 0 && !updater->knowsNameOf(button.getAction().object))
            unnamed.insert(button.getAction().object);
    if (!unnamed.empty())
        session->getContainerProtocolMessageHandler()->requestGetObjectsInfo(unnamed);
}

}
