#pragma once

#include "gamewindow/dialogtabs.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

/// The dialog in which the player manages his preys and hunting tasks, each on a page of its own. It opens only when
/// the server has described all preys, to who has left the island of the beginners.
class TPreyDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(EDialogTab activeTab READ activeTab NOTIFY activeTabChanged)
    Q_PROPERTY(QObject* preyPageController READ preyPageController CONSTANT)
    Q_PROPERTY(QObject* huntingTasksPageController READ huntingTasksPageController CONSTANT)
    /// Without the guild's.
    Q_PROPERTY(QString goldBalance READ goldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(int preyWildcards READ preyWildcards NOTIFY preyWildcardAmountChanged)
    Q_PROPERTY(int preyHuntingTaskTokens READ preyHuntingTaskTokens NOTIFY preyHuntingTaskTokensAmountChanged)

public:
    enum EDialogTab { NoTabInitialState, PreyCreatures, HuntingTasks };
    Q_ENUM(EDialogTab)
    /// As prey::EHuntingTaskSlotState.
    enum EHuntingTaskSlotState { Locked, Exhausted, SelectionGrid, SelectionAll, Running, Finished };
    Q_ENUM(EHuntingTaskSlotState)

    TPreyDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* engine,
                          QQuickItem* parentItem);
    ~TPreyDialogController() override { destroyItems(); }

    void ensureItemCreated() override;
    void close() override;

    EDialogTab activeTab() const { return tabs.current(); }
    QObject* preyPageController() const { return tabs.pageOf(PreyCreatures); }
    QObject* huntingTasksPageController() const { return tabs.pageOf(HuntingTasks); }
    QString goldBalance() const;
    int preyWildcards() const;
    int preyHuntingTaskTokens() const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void showDialog(EDialogTab tab);
    void requestTabSwitch(EDialogTab NewTab);
    void onRequestShowMessageDialog(const QString& Message);

signals:
    void activeTabChanged();
    void goldBalanceChanged();
    void preyWildcardAmountChanged();
    void preyHuntingTaskTokensAmountChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onGameSessionChanged() override;
    void switchTo(EDialogTab tab);

    TSelfClosingMessageDialog notice;
    TDialogTabs<EDialogTab> tabs;
};

}
