#pragma once

#include "gamewindow/dialogtabs.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

class TTournamentCharacterPageController;
class TTournamentInformationPageController;

/// All about the current tournament, on three pages. While it runs, the leaderboard comes up by itself, once for each
/// opening.
class TTournamentDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(DialogTab dialogTab READ getDialogTab NOTIFY dialogTabChanged)
    Q_PROPERTY(QObject* informationController READ getInformationController CONSTANT)
    Q_PROPERTY(QObject* leaderboardController READ getLeaderboardController CONSTANT)
    Q_PROPERTY(QObject* characterController READ getCharacterController CONSTANT)

public:
    enum DialogTab { NoTabInitialState, Information, Leaderboard, Characters };
    Q_ENUM(DialogTab)

    TTournamentDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                QQuickItem* parentItem);
    ~TTournamentDialogController() override { destroyItems(); }

    void connectToPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void showDialog(int tab);
    void close() override;
    void onBecameTopDialog() override;
    void ensureItemCreated() override { createItems("qrc:/qml/TournamentDialog.qml"); }

    DialogTab getDialogTab() const { return tabs.current(); }
    QObject* getInformationController() const { return tabs.pageOf(Information); }
    QObject* getLeaderboardController() const { return tabs.pageOf(Leaderboard); }
    QObject* getCharacterController() const { return tabs.pageOf(Characters); }

    Q_INVOKABLE void requestClose() { close(); }
    /// One of DialogTab.
    Q_INVOKABLE void requestTabSwitch(int tab);

public slots:
    void onOpenNewsButtonClicked();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void dialogTabChanged();

private:
    void onGameSessionChanged() override;
    void onPhaseDataChanged();
    void onRequestShowTournamentMessage(const QString& text);
    void switchTab(int tab);

    TDialogTabs<DialogTab> tabs;
    TTournamentInformationPageController& information;
    TTournamentCharacterPageController& characters;
    TSelfClosingMessageDialog messageDialog;
    /// Once for each opening.
    bool hasSwitchedToLeaderboard = false;
};

}
