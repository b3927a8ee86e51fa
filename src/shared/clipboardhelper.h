#pragma once

#include "shared/namespaces.h"

#include <memory>

class QString;

namespace shared {

/// Puts text on the system clipboard.
class TClipboardHelper {
public:
    virtual ~TClipboardHelper() = default;

    virtual void setText(const QString& text);
};

}

namespace velmo::shared {

class TVelmoUrlTools;

/// Copies what the player selects. Text that other players wrote goes through
/// copyTextWithSanitizedUrls.
class TVelmoClipboardHelper {
public:
    TVelmoClipboardHelper(std::shared_ptr<::shared::TClipboardHelper> clipboard,
                          std::shared_ptr<TVelmoUrlTools> urlTools);
    virtual ~TVelmoClipboardHelper();

    virtual void copyTextWithSanitizedUrls(const QString& text);
    virtual void copyText(const QString& text);

private:
    std::shared_ptr<::shared::TClipboardHelper> clipboard;
    std::shared_ptr<TVelmoUrlTools> urlTools;
};

}
