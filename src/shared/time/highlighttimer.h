#pragma once

#include <QTimer>

namespace velmo::shared {

/// The highlight that a toolbar button wears for some minutes. A persistent one outlasts an ordinary
/// request to stop.
class THighlightTimer : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool highlighted READ isHighlighted NOTIFY changed)

public:
    /// The interval is in milliseconds.
    explicit THighlightTimer(int interval);

    bool isHighlighted() const { return timer.isActive(); }

    /// Starts the full interval anew. Once persistent, the highlight stays so until it is stopped.
    void startHighlight(bool persistent);

    /// Before its time is over, a persistent highlight stops only by force.
    void stopHighlight(bool force);

signals:
    void changed();
    void timeout(bool persistent);

private:
    QTimer timer;
    bool persistent = false;
};

}
