#pragma once

#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"
#include "prey/preyhuntingtaskstorage.h"

namespace velmo::gamewindow {

/// The sidebar widget with the preys and hunting tasks in a line each. A click opens their dialog.
class TPreyWidgetController : public TSizedWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> preyList MEMBER preyList NOTIFY preyListChanged)
    Q_PROPERTY(QList<QObject*> preyHuntingTaskList MEMBER taskList NOTIFY preyHuntingTaskListChanged)
    Q_PROPERTY(bool bonusRerollpossible READ bonusRerollPossible NOTIFY bonusRerollPossibleChanged)
    Q_PROPERTY(bool lockPreyPossible READ lockPreyPossible NOTIFY lockPreyPossibleChanged)

public:
    TPreyWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TPreyWidgetController() override { destroyWidgetItem(); }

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
    /// The children.
    QList<QObject*> preyList;
    QList<QObject*> taskList;
};

}
