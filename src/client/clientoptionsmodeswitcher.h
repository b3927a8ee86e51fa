#pragma once

#include <memory>
#include <QObject>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::client {

/// Sets some client options for the tutorial while it runs, so that what it explains looks as it says.
class TClientOptionsModeSwitcher : public QObject {
    Q_OBJECT

public:
    explicit TClientOptionsModeSwitcher(std::shared_ptr<config::TClientOptions> clientOptions);

public slots:
    void handleGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);

signals:
    /// The options are others now; the sidebars are to be built anew.
    void configureSidebarFromClientOptions();

private:
    std::shared_ptr<config::TClientOptions> clientOptions;
};

}
