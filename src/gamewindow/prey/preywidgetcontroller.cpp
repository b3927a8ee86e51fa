#include "gamewindow/prey/preywidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using T = TPreyWidgetController;
using input::makeGameAction;
using input::TGameActionOpenPreyDialog;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getPreyWidgetOptions,
                                       &config::TSidebarOptions::setPreyWidgetOptions,
                                       &config::TSidebarOptions::preyWidgetOptionsChanged};

template <typename TView>
TQmlRows<TView> viewsOf(const auto& records)
{
    TQmlRows<TView> views;
    for (const auto& record : records)
        views.push_back(std::make_unique<TView>(record));
    return views;
}

}

TPreyWidgetController::TPreyWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TSizedWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    createWidgetItem("qrc:/qml/preywidget.qml");
}

void TPreyWidgetController::onGameSessionChanged()
{
    TSizedWidgetControllerBase::onGameSessionChanged();
    preys = gameSession ? gameSession->getPreyStorage() : nullptr;
    const auto tasks = gameSession ? gameSession->getPreyHuntingTaskStorage() : nullptr;
    showRows(preyList, preys ? viewsOf<TPreyRenderInfo>(preys->getPreyData()) : TQmlRows<TPreyRenderInfo>(), this,
             &T::preyListChanged);
    showRows(taskList,
             tasks ? viewsOf<TSinglePreyHuntingTaskController>(tasks->getPreyHuntingTaskData())
                   : TQmlRows<TSinglePreyHuntingTaskController>(),
             this, &T::preyHuntingTaskListChanged);

    follow(preys, &prey::TPreyStorage::bonusRerollPossibleChanged, this, &T::bonusRerollPossibleChanged);
    follow(preys, &prey::TPreyStorage::choosePreyPossibleChanged, this, &T::lockPreyPossibleChanged);
    emit bonusRerollPossibleChanged();
    emit lockPreyPossibleChanged();
}

void TPreyWidgetController::requestOpenPreyDialog()
{
    emit publishGameAction(makeGameAction<TGameActionOpenPreyDialog>(input::EPreyPage::PreyCreatures));
}

void TPreyWidgetController::requestOpenPreyHuntingTasksDialog()
{
    emit publishGameAction(makeGameAction<TGameActionOpenPreyDialog>(input::EPreyPage::HuntingTasks));
}

}
