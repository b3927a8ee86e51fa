#pragma once

#include "gamewindow/login/logindata.h"

#include <optional>

class QJsonDocument;
class QJsonObject;

namespace velmo::authentication {

struct TLoginCredentials;

/// The documents of the login service: builds the requests and reads the answers. A character or a world that lacks a
/// required member is left out; nothing throws.
class TAuthenticationJsonDocumentHelper {
public:
    static QJsonDocument buildLoginDocument(const TLoginCredentials& credentials);
    static QJsonDocument buildEMailCodeRequestDocument(const QString& email, const QString& password);

    /// Whether somebody has signed in: whatever else may be missing, the answer has a session and both lists.
    static bool isLogin(const QJsonObject& root);
    static std::optional<TPlaydataCharacter> readCharacter(const QJsonObject& character);
    static std::optional<TPlaydataWorld> readWorld(const QJsonObject& world);

    /// Adds nothing unless the answer has both lists.
    static void readPlaydata(const QJsonObject& root, TCharacterList& characters, TWorldList& worlds);
    static TPlaySessionData readSession(const QJsonObject& root);
    static std::optional<TSurveyInvitationData> readSurvey(const QJsonObject& root);
    static bool readReturnerNotification(const QJsonObject& root);
    static bool readShowResendButton(const QJsonObject& root);
    static std::vector<trade::TDuePaymentInformation> readCharacterTradePayments(const QJsonObject& root);
    /// Nothing for the answer to a login.
    static std::optional<bool> readEMailCodeRequestSuccessful(const QJsonObject& root);
};

}
