#pragma once

#include <functional>
#include <memory>
#include <QObject>
#include <QUrl>

namespace velmo::config {
class TVelmoConfig;
}

namespace velmo::input {

class IGameAction;

/// Opens web pages in the player's browser: those that config.ini names, and links from news and hints.
class TOpenWebsiteGameActionHandler : public QObject {
    Q_OBJECT

public:
    using TOpener = std::function<void(const QUrl& url)>;

    /// Without an opener the system's browser is taken.
    explicit TOpenWebsiteGameActionHandler(std::shared_ptr<const config::TVelmoConfig> config, TOpener opener = {});

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    QUrl addressFor(const IGameAction& action) const;

    std::shared_ptr<const config::TVelmoConfig> config;
    TOpener opener;
};

}
