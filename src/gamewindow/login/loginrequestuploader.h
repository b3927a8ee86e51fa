#pragma once

#include "gamewindow/login/logindata.h"
#include "shared/web/jsondocumentuploaderbase.h"

#include <optional>

namespace velmo::shared {
class IClockService;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
class TPremiumTimeStorage;
}

namespace velmo::authentication {

struct TLoginCredentials;

/// Talks to the login service and keeps its last answer, from which the character list is shown again after a game. Any
/// answer replaces characters, worlds and session; a successful login also survey, payments and notices.
class TLoginRequestUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TLoginRequestUploader(const QUrl& loginUrl, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender,
                          std::shared_ptr<shared::IClockService> clock,
                          std::shared_ptr<config::TClientOptions> clientOptions,
                          std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage);

    /// Earlier requests get no answer any more: it would be taken for this one's.
    void sendLoginRequest(const TLoginCredentials& credentials);
    void sendEMailCodeRequest(const TLoginCredentials& credentials);
    /// What is under way gets no answer any more.
    void cancelRequests() { dropPendingUploads(); }

    const TCharacterList& getCharacters() const { return characters; }
    const TWorldList& getWorlds() const { return worlds; }
    const TPlaySessionData& getSession() const { return session; }
    const std::optional<TSurveyInvitationData>& getSurvey() const { return survey; }
    const std::vector<trade::TDuePaymentInformation>& getDuePayments() const { return duePayments; }
    bool getReturnerNotification() const { return returnerNotification; }
    bool getShowEmergencyDialog() const { return showEmergencyDialog; }
    bool getShowResendButton() const { return showResendButton; }
    int getErrorCode() const { return errorCode; }
    QString getErrorMessage() const { return errorMessage; }

    void clearTutorialFlag(const QString& characterName);
    void setTournamentTicketPurchaseState(ETournamentTicketPurchaseState state) { session.ticketPurchaseState = state; }

    /// An empty one first takes over what became of the character in the session that ends.
    void setGameSession(std::shared_ptr<game::IGameSession> newSession);
    /// Brings the account's premium and the played character up to date, unless he is played by a recording.
    void updateCharacterFromGameSession();

signals:
    void loginSuccessful();
    void loginFailed(const QString& ErrorMessage);
    void loginFailedDueToMissingTwoFactorToken();
    void loginFailedDueToMissingEMailLoginCode();
    void loginFailedDueToInvalidServerResponse();
    void tooManyEmailCodeRequests();
    void alreadyRequestedEMailCodeRecently();
    void emailCodeRequestSuccessful(bool Value);

private:
    void onFinished(bool successful, const QJsonDocument& answer);
    void takeLogin(const QJsonObject& root);
    void reportFailure(const QJsonObject& root);
    bool isEmergencyMessageDue() const;
    void updateDailyReward(TPlaydataCharacter& character) const;

    const QUrl loginUrl;
    std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage;
    std::shared_ptr<game::IGameSession> gameSession;

    TCharacterList characters;
    TWorldList worlds;
    TPlaySessionData session;
    std::optional<TSurveyInvitationData> survey;
    std::vector<trade::TDuePaymentInformation> duePayments;
    bool returnerNotification = false;
    bool showEmergencyDialog = false;
    bool showResendButton = false;
};

}
