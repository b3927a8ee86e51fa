#include "shared/clipboardhelper.h"

#include "shared/web/velmourltools.h"

#include <QClipboard>
#include <QGuiApplication>

namespace velmo::shared {

void TClipboardHelper::setText(const QString& text)
{
    QGuiApplication::clipboard()->setText(text);
}

TVelmoClipboardHelper::TVelmoClipboardHelper(std::shared_ptr<TClipboardHelper> clipboard,
                                             std::shared_ptr<TVelmoUrlTools> urlTools)
    : clipboard(std::move(clipboard)), urlTools(std::move(urlTools))
{
}

TVelmoClipboardHelper::~TVelmoClipboardHelper() = default;

void TVelmoClipboardHelper::copyTextWithSanitizedUrls(const QString& text)
{
    clipboard->setText(urlTools->sanitizeUrls(text));
}

void TVelmoClipboardHelper::copyText(const QString& text)
{
    clipboard->setText(text);
}

}
