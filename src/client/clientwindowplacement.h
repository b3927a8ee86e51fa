#pragma once

#include <memory>
#include <QObject>
#include <QTimer>

class QWindow;

namespace velmo::config {
class TClientOptions;
}

namespace velmo::client {

/// Puts the main window where the client options say, and keeps them up to date while the player moves it. Writing
/// the options to disk is up to others.
class TClientWindowPlacement : public QObject {
    Q_OBJECT

public:
    /// The window must outlive this object.
    TClientWindowPlacement(QWindow& window, std::shared_ptr<config::TClientOptions> clientOptions);

    void applyClientWindowOptions();

public slots:
    void startClientWindowChangedReactionTimer();
    /// Stores the placement. A window that is minimised or in full screen has none.
    void onDelayedCliendWindowChanged();

private:
    void followWindow();
    void moveToScreen(const QString& screenName);
    void placeWindow();
    /// A window that began in full screen would come back from it with its frame behind GNOME's panel.
    void applyOnceActive();
    void applyWindowStates();

    QWindow& window;
    std::shared_ptr<config::TClientOptions> clientOptions;
    /// Moving and resizing come in many small steps.
    QTimer windowChangedTimer;
    bool isStoring = false;
};

}
