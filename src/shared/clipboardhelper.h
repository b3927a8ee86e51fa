#pragma once

#include <memory>

class QString;

namespace velmo::shared {

class TClipboardHelper {
public:
    virtual ~TClipboardHelper() = default;

    virtual void setText(const QString& text);
};

class TVelmoUrlTools;

/// Take copyTextWithSanitizedUrls for whatever may hold a link.
class TVelmoClipboardHelper {
public:
    TVelmoClipboardHelper(std::shared_ptr<TClipboardHelper> clipboard, std::shared_ptr<TVelmoUrlTools> urlTools);
    ~TVelmoClipboardHelper();

    void copyTextWithSanitizedUrls(const QString& text);
    void copyText(const QString& text);

private:
    std::shared_ptr<TClipboardHelper> clipboard;
    std::shared_ptr<TVelmoUrlTools> urlTools;
};

}
