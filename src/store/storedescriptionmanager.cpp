#include "store/storedescriptionmanager.h"

#include "game/igamesession.h"
#include "store/storeprotocolmessagehandler.h"

#include <QRegularExpression>

namespace velmo::store {

void TStoreDescriptionManager::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    connections.disconnectAll();
    gameSession = session;
    if (session)
        connections.follow(session->getStoreProtocolMessageHandler(),
                           &TStoreProtocolMessageHandler::storeOfferDescriptionReceived, this,
                           &TStoreDescriptionManager::onOfferDescriptionReceived);
}

QString TStoreDescriptionManager::description(TOfferID offerId) const
{
    if (const auto known = descriptions.find(offerId); known != descriptions.end())
        return known->second;
    if (const auto handler = gameSession ? gameSession->getStoreProtocolMessageHandler() : nullptr)
        handler->requestOfferDescription(offerId);
    return qtTrId("store_description_loading");
}

void TStoreDescriptionManager::onOfferDescriptionReceived(TOfferID offerId, const QString& description)
{
    descriptions[offerId] = description;
    emit offerDescriptionLoaded(offerId);
}

QString processStoreDescriptionPlaceholders(const QString& text)
{
    static const QRegularExpression placeholder("\\{(\\w+?)(\\|[^}]+)?\\}");

    QString result;
    int position = 0;
    for (auto matches = placeholder.globalMatch(text); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        const QString key = "store_description_placeholder_" + match.captured(1);
        QString replacement = qtTrId(key.toUtf8());
        if (replacement == key)
            replacement = match.captured();
        else if (match.capturedLength(2) > 0)
            replacement = replacement.arg(match.captured(2).mid(1));
        result += text.mid(position, match.capturedStart() - position) + replacement;
        position = match.capturedEnd();
    }
    result += text.mid(position);
    return result.replace('\n', "<br/>");
}

}
