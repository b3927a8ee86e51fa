#include "gamewindow/prey/preywidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/prey/preyhuntingtaskspagecontroller.h"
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
QList<QObject*> viewsOf(const auto& records, QObject* parent)
{
    QList<QObject*> views;
    for (const auto& record : records) {
        views.append(new TView(record));
        views.last()->setParent(parent);
    }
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
    const QList<QObject*> old = preyList + taskList;
    preys = gameSession ? gameSession->getPreyStorage() : nullptr;
    const auto tasks = gameSession ? gameSession->getPreyHuntingTaskStorage() : nullptr;
    preyList = preys ? viewsOf<TPreyRenderInfo>(preys->getPreyData(), this) : QList<QObject*>();
    taskList =
        tasks ? viewsOf<TSinglePreyHuntingTaskController>(tasks->getPreyHuntingTaskData(), this) : QList<QObject*>();
    emit preyListChanged();
    emit preyHuntingTaskListChanged();
    for (QObject* view : old)
        view->deleteLater();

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
