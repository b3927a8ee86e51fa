#pragma once

#include "shared/qtconnectionmanager.h"
#include "store/storeopenparameters.h"

#include <QObject>
#include <unordered_map>

namespace velmo::game {
class IGameSession;
}

namespace velmo::store {

/// Asks the server for the descriptions of offers and remembers them while the store is open.
class TStoreDescriptionManager : public QObject {
    Q_OBJECT

public:
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);

    /// As the server wrote it. An unknown one is asked for, and a text to wait with takes its place.
    QString description(TOfferID offerId) const;
    void clearDescriptions() { descriptions.clear(); }

signals:
    void offerDescriptionLoaded(velmo::store::TOfferID OfferID);

private:
    void onOfferDescriptionReceived(TOfferID offerId, const QString& description);

    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager connections;
    std::unordered_map<TOfferID, QString> descriptions;
};

/// Puts the client's own texts in place of {word} and {word|argument}, and makes line breaks those of rich text. What
/// comes from the server is escaped before.
QString processStoreDescriptionPlaceholders(const QString& text);

}
