#include "gamewindow/analysers/analyticsselectorwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

namespace {

constexpr TWidgetSizeRecord SizeRecord{.get = &config::TSidebarOptions::getAnalyticsSelectorWidgetOptions,
                                       .set = &config::TSidebarOptions::setAnalyticsSelectorWidgetOptions,
                                       .changed = &config::TSidebarOptions::analyticsSelectorWidgetOptionsChanged,
                                       .hasFixedHeight = true};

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

}
