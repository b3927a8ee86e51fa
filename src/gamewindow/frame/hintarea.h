#pragma once

#include "gamewindow/frame/hints.h"

#include <memory>
#include <QObject>
#include <QUrl>

namespace velmo::shared {
class IClockService;
class TDownloadPool;
}

namespace velmo::gamewindow {

/// The hint that the start screen shows: one of the downloaded ones, or a default text.
class THintArea : public QObject {
    Q_OBJECT

public:
    THintArea(const QUrl& hintsUrl, std::shared_ptr<shared::IClockService> clockService);

    QString getTitle() const { return title; }
    QString getRichText() const { return richText; }

    /// Chooses anew, after a download if the last one is too old.
    void updateHint();

signals:
    void titleChanged();
    void richTextChanged();

private:
    void selectRandomHintFromCache();
    void onHintDownloadSuccess(const QUrl& url, const QByteArray& document);
    /// Default texts stand for empty ones.
    void show(const THint& hint);

    const QUrl hintsUrl;
    std::shared_ptr<shared::IClockService> clockService;
    shared::TDownloadPool* const hintDownloadPool;
    std::vector<THint> hintCache;
    quint32 lastHintDownloadSeconds = 0;
    QString title;
    QString richText;
};

}
