#include "gamewindow/actionbars/actionbarmanager.h"

#include "config/clientoptions.h"
#include "gamewindow/actionbars/actionbarcontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::gamewindow {

using config::EClientOption;

static EClientOption optionThatShows(int bar)
{
    return bar == 1 ? EClientOption::ActionBarShowAction1 : EClientOption::ActionBarShowAction2;
}

TActionBarManager::TActionBarManager(QQuickItem* containerItem, QQmlEngine* engine, QQuickItem* gameWindowQuickItem,
                                     std::shared_ptr<config::TClientOptions> options,
                                     std::shared_ptr<chat::TChatModeManager> chatModeManager,
                                     std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager)
    : containerItem(containerItem)
    , services(new TActionBarServices{options, std::move(chatModeManager), std::move(eventFilterManager), engine,
                                      gameWindowQuickItem})
{
    using config::TClientOptions;
    connect(options.get(), &TClientOptions::actionBarsOptionsChanged, this, &TActionBarManager::lockedChanged);
    connect(options.get(), &TClientOptions::actionBarsOptionsChanged, this,
            &TActionBarManager::restoreLastAktionBarConfiguration);
    containerItem->setProperty("controller", QVariant::fromValue<QObject*>(this));
}

TActionBarManager::~TActionBarManager()
{
    if (containerItem)
        containerItem->setProperty("controller", QVariant::fromValue<QObject*>(nullptr));
}

void TActionBarManager::setGameSession(std::shared_ptr<game::IGameSession> newSession)
{
    session = std::move(newSession);
    for (TActionBarController* bar : bars)
        if (bar)
            bar->setGameSession(session);
}

void TActionBarManager::updateCooldowns(qint64 frameTime)
{
    for (TActionBarController* bar : bars)
        if (bar)
            bar->updateCooldowns(frameTime);
}

TActionBarController* TActionBarManager::findActionBar(int number) const
{
    return isBarNumber(number) ? bars[number - 1] : nullptr;
}

void TActionBarManager::showActionBar(int number)
{
    auto* rows = containerItem ? containerItem->findChild<QQuickItem*>("actionBarContainer") : nullptr;
    if (!isBarNumber(number) || findActionBar(number) || !rows)
        return;

    auto* bar = bars[number - 1] = new TActionBarController(number, *services, rows);
    bar->setParent(this);
    connect(bar, &TActionBarController::publishGameAction, this, &TActionBarManager::publishGameAction);
    bar->setGameSession(session);
    emit numberOfActionBarsChanged();
    services->options->setBoolOption(optionThatShows(number), true);
}

void TActionBarManager::hideActionBar(int number)
{
    TActionBarController* bar = findActionBar(number);
    if (!bar)
        return;

    bars[number - 1] = nullptr;
    bar->disconnect(this);
    // One of its own buttons may have led here.
    bar->deleteLater();
    emit numberOfActionBarsChanged();
    services->options->setBoolOption(optionThatShows(number), false);
}

int TActionBarManager::getActionBarCount() const
{
    return config::NumberOfActionBars - int(std::ranges::count(bars, nullptr));
}

bool TActionBarManager::isLocked() const
{
    return services->options->getBoolOption(EClientOption::ActionBarLocked);
}

void TActionBarManager::restoreLastAktionBarConfiguration()
{
    for (int number = 1; number <= config::NumberOfActionBars; ++number) {
        if (services->options->getBoolOption(optionThatShows(number)))
            showActionBar(number);
        else
            hideActionBar(number);
    }
}

void TActionBarManager::onLockButtonClicked()
{
    services->options->setBoolOption(EClientOption::ActionBarLocked, !isLocked());
}

void TActionBarManager::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this, [this](const input::TGameActionToggleActionBar& toggle) {
        if (findActionBar(toggle.actionBar))
            hideActionBar(toggle.actionBar);
        else
            showActionBar(toggle.actionBar);
    });
    for (TActionBarController* bar : bars)
        if (bar)
            bar->handleGameAction(pGameAction);
}

}
