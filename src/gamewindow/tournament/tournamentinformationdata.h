#pragma once

#include "shared/numbers.h"
#include "shared/qmlsupport/recordlistmodel.h"
#include "tournament/tournamentrecords.h"

/// The parts of the information page, for documents. A change in the storage makes new ones.
namespace velmo::gamewindow {

/// The numbers of its states are those of VelmoEnums.
class TTournamentInfoPurchaseDataWrapper : public QObject {
    Q_OBJECT
    Q_PROPERTY(int ticketPurchaseState READ ticketPurchaseState CONSTANT)
    Q_PROPERTY(int regularTicketGoldPrice READ regularTicketGoldPrice CONSTANT)
    Q_PROPERTY(bool restrictedTicketCoinPriceAvailable READ restrictedTicketCoinPriceAvailable CONSTANT)
    Q_PROPERTY(int restrictedTicketCoinPrice READ restrictedTicketCoinPrice CONSTANT)
    Q_PROPERTY(int possibleTicketAction READ possibleTicketAction CONSTANT)
    Q_PROPERTY(bool hasRegularTournamentCharacter READ hasRegularTournamentCharacter CONSTANT)
    Q_PROPERTY(bool hasRestrictedTournamentCharacter READ hasRestrictedTournamentCharacter CONSTANT)
    Q_PROPERTY(int minimumLevelForTicket READ minimumLevelForTicket CONSTANT)

public:
    explicit TTournamentInfoPurchaseDataWrapper(const tournament::TTournamentPurchaseData& data) : data(data) {}

    int ticketPurchaseState() const { return int(data.ticketPurchaseState); }
    int regularTicketGoldPrice() const { return shared::withinInt(data.regularTicketGoldPrice); }
    bool restrictedTicketCoinPriceAvailable() const { return data.restrictedTicketCoinPriceAvailable; }
    int restrictedTicketCoinPrice() const { return shared::withinInt(data.restrictedTicketCoinPrice); }
    int possibleTicketAction() const { return int(data.possibleTicketAction); }
    bool hasRegularTournamentCharacter() const { return data.hasRegularTournamentCharacter; }
    bool hasRestrictedTournamentCharacter() const { return data.hasRestrictedTournamentCharacter; }
    int minimumLevelForTicket() const { return data.minimumLevelForTicket; }

private:
    const tournament::TTournamentPurchaseData data;
};

class TTournamentInfoPhaseDataWrapper : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString registrationBeginDate READ registrationBeginDate CONSTANT)
    Q_PROPERTY(QString cycleBeginDate READ cycleBeginDate CONSTANT)
    Q_PROPERTY(QString cycleEndDate READ cycleEndDate CONSTANT)
    Q_PROPERTY(int completePhaseSeconds READ completePhaseSeconds CONSTANT)
    /// One of VelmoEnums.
    Q_PROPERTY(int currentTournamentPhase READ currentTournamentPhase CONSTANT)

public:
    explicit TTournamentInfoPhaseDataWrapper(const tournament::TTournamentPhaseData& data) : data(data) {}

    QString registrationBeginDate() const;
    QString cycleBeginDate() const;
    QString cycleEndDate() const;
    int completePhaseSeconds() const { return shared::withinInt(data.completePhaseSeconds); }
    int currentTournamentPhase() const { return int(data.currentTournamentPhase); }

private:
    const tournament::TTournamentPhaseData data;
};

struct TTournamentRule {
    QString caption;
    QString setting;
    QString description{};
};

/// What is worth how much; a subentry is a kind of the entry above it.
struct TTournamentScore {
    QString action{};
    QString score{};
    QString description{};
    bool subentry = false;
};

std::vector<TTournamentRule> readTournamentRules(const tournament::TTournamentConfigurationData& data);
/// By the document's keys, in alphabetical order. None for a damaged document.
std::vector<TTournamentScore> readTournamentScores(const QByteArray& json);

/// The rules, the scores and the rewards of the current tournament, each as a table.
class TTournamentInfoConfigurationDataWrapper : public QObject {
    Q_OBJECT
    Q_PROPERTY(QObject* ruleModel READ getRuleModel CONSTANT)
    Q_PROPERTY(QObject* scoreModel READ getScoreModel CONSTANT)
    Q_PROPERTY(QObject* rewardModel READ getRewardModel CONSTANT)
    Q_PROPERTY(QString cycleName READ getCycleName CONSTANT)
    /// In percent.
    Q_PROPERTY(int voucherWinProbability READ getVoucherWinProbability CONSTANT)

public:
    explicit TTournamentInfoConfigurationDataWrapper(const tournament::TTournamentConfigurationData& data);

    QObject* getRuleModel() { return &rules; }
    QObject* getScoreModel() { return &scores; }
    QObject* getRewardModel() { return &rewards; }
    const QString& getCycleName() const { return cycleName; }
    int getVoucherWinProbability() const { return voucherWinProbability; }

private:
    void readRewards(const QByteArray& json);

    shared::TRecordListModel<TTournamentRule> rules;
    shared::TRecordListModel<TTournamentScore> scores;
    shared::TRecordListModel<tournament::TTournamentReward> rewards;
    const QString cycleName;
    int voucherWinProbability = 0;
};

}
