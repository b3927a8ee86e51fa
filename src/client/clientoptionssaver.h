#pragma once

#include <memory>
#include <QTimer>

namespace velmo::config {
class TClientOptions;
}

namespace velmo::client {

/// Writes the options two seconds after their last change, so that a crash loses only the newest. Once the player knows
/// of a failure, it only logs further ones until it has succeeded.
class TClientOptionsSaver : public QObject {
public:
    explicit TClientOptionsSaver(std::shared_ptr<config::TClientOptions> clientOptions);

private:
    void save();

    std::shared_ptr<config::TClientOptions> clientOptions;
    QTimer quietTime;
    bool isFailureTold = false;
};

}
