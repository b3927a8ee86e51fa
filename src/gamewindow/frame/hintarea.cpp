#include "gamewindow/frame/hintarea.h"

#include "shared/time/clockservice.h"
#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"

namespace velmo::gamewindow {

namespace {

constexpr quint32 SecondsBetweenDownloads = 60 * 60;

}

THintArea::THintArea(const QUrl& hintsUrl, std::shared_ptr<shared::IClockService> clockService)
    : hintsUrl(hintsUrl)
    , clockService(std::move(clockService))
    , hintDownloadPool(new shared::TDownloadPool(1, std::make_shared<shared::QNetworkAccessManagerWrapper>(), this))
{
    connect(hintDownloadPool, &shared::TDownloadPool::success, this, &THintArea::onHintDownloadSuccess);
    connect(hintDownloadPool, &shared::TDownloadPool::failed, this, [this] { show({}); });
    show({});
}

void THintArea::updateHint()
{
    const auto now = quint32(clockService->currentDateTime().toSecsSinceEpoch());
    if (now - lastHintDownloadSeconds >= SecondsBetweenDownloads)
        hintDownloadPool->download(hintsUrl);
    else
        selectRandomHintFromCache();
}

void THintArea::selectRandomHintFromCache()
{
    if (const auto hint = selectHint(hintCache, clockService->currentDateTime()))
        show(*hint);
}

void THintArea::onHintDownloadSuccess(const QUrl&, const QByteArray& document)
{
    hintCache = parseHints(document);
    selectRandomHintFromCache();
    lastHintDownloadSeconds = quint32(clockService->currentDateTime().toSecsSinceEpoch());
}

void THintArea::show(const THint& hint)
{
    const QString newTitle = hint.title.isEmpty() ? qtTrId("hint_area_title") : hint.title;
    const QString newText = hint.richText.isEmpty() ? qtTrId("default_hint") : hint.shownText();
    if (std::exchange(title, newTitle) != newTitle)
        emit titleChanged();
    if (std::exchange(richText, newText) != newText)
        emit richTextChanged();
}

}
