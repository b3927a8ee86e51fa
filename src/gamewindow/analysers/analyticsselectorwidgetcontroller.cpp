#include "gamewindow/analysers/analyticsselectorwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getAnalyticsSelectorWidgetOptions,
                                       &config::TSidebarOptions::setAnalyticsSelectorWidgetOptions,
                                       &config::TSidebarOptions::analyticsSelectorWidgetOptionsChanged};

}

TAnalyticsSelectorWidgetController::TAnalyticsSelectorWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    createWidgetItem("qrc:/qml/AnalyticsSelectorWidget.qml");
}

void TAnalyticsSelectorWidgetController::onWidgetVisible(EWidgetType type)
{
    openWidgets.insert(type);
    emit widgetVisibilityChanged();
}

void TAnalyticsSelectorWidgetController::onWidgetHidden(EWidgetType type)
{
    openWidgets.erase(type);
    emit widgetVisibilityChanged();
}

void TAnalyticsSelectorWidgetController::toggle(EWidgetType type)
{
    emit publishGameAction(input::makeGameAction<input::TGameActionToggleWidget>(type, shared::AnySidebar));
}

void TAnalyticsSelectorWidgetController::huntingSessionAnalyserButtonClicked()
{
    if (isPremium())
        toggle(EWidgetType::HuntingSessionAnalyser);
    else
        openPremiumStoreOffer();
}

void TAnalyticsSelectorWidgetController::saveWidgetOptions()
{
    if (sidebarOptions)
        sidebarOptions->setAnalyticsSelectorWidgetOptions({0, isMaximized()});
}

void TAnalyticsSelectorWidgetController::onWidgetOptionsChanged()
{
    setMaximized(sidebarOptions->getAnalyticsSelectorWidgetOptions().contentMaximized);
}

}
