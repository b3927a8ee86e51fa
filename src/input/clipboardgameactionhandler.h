#pragma once

#include <memory>
#include <QObject>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::shared {
class TVelmoClipboardHelper;
class TVelmoUrlTools;
}

namespace velmo::input {

class IGameAction;

/// Puts texts on the clipboard. Unless the player has switched it off, a text with a link is asked about first; trusted
/// texts and names never are.
class TClipboardGameActionHandler : public QObject {
    Q_OBJECT

public:
    TClipboardGameActionHandler(std::shared_ptr<shared::TVelmoClipboardHelper> clipboard,
                                std::shared_ptr<const config::TClientOptions> clientOptions,
                                std::shared_ptr<const shared::TVelmoUrlTools> urlTools);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    std::shared_ptr<shared::TVelmoClipboardHelper> clipboard;
    std::shared_ptr<const config::TClientOptions> clientOptions;
    std::shared_ptr<const shared::TVelmoUrlTools> urlTools;
};

}
