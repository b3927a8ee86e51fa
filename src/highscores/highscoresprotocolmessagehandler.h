#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>
#include <vector>

namespace velmo::highscores {

class THighscoresStorage;

/// Which ranks the player wants to see. The numbers are those of THighscoresPage.
struct THighscoresRequest {
    enum EType { Page = 0, OwnRank = 1 };
    static constexpr char OwnWorld[] = "OWN";

    EType type = Page;
    int page = 1;
    int category = 0;
    /// Empty for all.
    QString world{};
    int vocation = -1;
    /// Empty for all.
    std::vector<int> worldTypes{};
    int worldProtection = -1;
};

/// Asks the server for pages of the highscores and stores them.
class THighscoresProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    static constexpr int EntriesPerPage = 20;

    explicit THighscoresProtocolMessageHandler(std::shared_ptr<THighscoresStorage> storage)
        : storage(std::move(storage))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// Throws for a filter that the protocol doesn't know.
    void requestHighscores(const THighscoresRequest& request);

public slots:
    /// Throws for a number that the protocol doesn't know, and leaves the storage as it was.
    void handleHighscoresMessage(const velmo::protobuf::protocol::GameserverMessageHighscores& message);

signals:
    void sendHighscoresMessage(const velmo::protobuf::protocol::GameclientMessageHighscores& message);

private:
    const std::shared_ptr<THighscoresStorage> storage;
};

}
