#pragma once

#include "gamewindow/prey/preyhuntingtaskspagecontroller.h"
#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"

namespace velmo::gamewindow {

/// The sidebar widget with the preys and hunting tasks in a line each. A click opens their dialog.
class TPreyWidgetController : public TSizedWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> preyList READ getPreyList NOTIFY preyListChanged)
    Q_PROPERTY(QList<QObject*> preyHuntingTaskList READ getTaskList NOTIFY preyHuntingTaskListChanged)
    Q_PROPERTY(bool bonusRerollpossible READ bonusRerollPossible NOTIFY bonusRerollPossibleChanged)
    Q_PROPERTY(bool lockPreyPossible READ lockPreyPossible NOTIFY lockPreyPossibleChanged)

public:
    TPreyWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TPreyWidgetController() override { destroyWidgetItem(); }

    QList<QObject*> getPreyList() const { return listOf(preyList); }
    QList<QObject*> getTaskList() const { return listOf(taskList); }
    bool bonusRerollPossible() const { return preys && preys->isBonusRerollPossible(); }
    bool lockPreyPossible() const { return preys && preys->isChoosePreyPossible(); }

public slots:
    void requestOpenPreyDialog();
    void requestOpenPreyHuntingTasksDialog();

signals:
    void preyListChanged();
    void preyHuntingTaskListChanged();
    void bonusRerollPossibleChanged();
    void lockPreyPossibleChanged();

protected:
    void onGameSessionChanged() override;

private:
    std::shared_ptr<prey::TPreyStorage> preys;
    TQmlRows<TPreyRenderInfo> preyList;
    TQmlRows<TSinglePreyHuntingTaskController> taskList;
};

}
