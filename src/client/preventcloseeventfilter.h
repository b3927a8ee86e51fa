#pragma once

#include <QObject>

namespace velmo::client {

/// Turns the wish to close a window into a signal, so that the client can save and ask first.
class TPreventCloseEventFilter : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    /// From now on windows close.
    void disarm() { armed = false; }

    bool eventFilter(QObject* watched, QEvent* event) override;

signals:
    void preventedClose();

private:
    bool armed = true;
};

}
