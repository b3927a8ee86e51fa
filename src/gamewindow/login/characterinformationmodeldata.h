#pragma once

#include "gamewindow/login/logindata.h"

namespace velmo::gamewindow {

/// The outfit of a character, as documents read it.
class TOutfitQMLInformation : public QObject {
    Q_OBJECT
    Q_PROPERTY(int id MEMBER id CONSTANT)
    Q_PROPERTY(QColor headColor MEMBER headColor CONSTANT)
    Q_PROPERTY(QColor torsoColor MEMBER torsoColor CONSTANT)
    Q_PROPERTY(QColor legsColor MEMBER legsColor CONSTANT)
    Q_PROPERTY(QColor detailColor MEMBER detailColor CONSTANT)
    Q_PROPERTY(bool firstAddOn MEMBER firstAddOn CONSTANT)
    Q_PROPERTY(bool secondAddOn MEMBER secondAddOn CONSTANT)

public:
    TOutfitQMLInformation(quint16 outfitId, const appearances::TOutfitConfiguration& outfit, QObject* parent);

    int id;
    QColor headColor;
    QColor torsoColor;
    QColor legsColor;
    QColor detailColor;
    bool firstAddOn;
    bool secondAddOn;
};

/// A row of the character list. A character of a tournament world shows level, vocation and outfit only while it
/// takes part in a running tournament.
class TCharacterInformationModelData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString characterName MEMBER characterName CONSTANT)
    Q_PROPERTY(QString level MEMBER level CONSTANT)
    Q_PROPERTY(QString vocation MEMBER vocation CONSTANT)
    Q_PROPERTY(QString world MEMBER world CONSTANT)
    Q_PROPERTY(QString worldRules MEMBER worldRules CONSTANT)
    Q_PROPERTY(QObject* outfit READ getOutfit CONSTANT)
    Q_PROPERTY(int remainingDailySeconds MEMBER remainingDailySeconds CONSTANT)
    Q_PROPERTY(int remainingEntireSeconds MEMBER remainingEntireSeconds CONSTANT)
    Q_PROPERTY(int tournamentPlaytimeType READ getTournamentPlaytimeType CONSTANT)
    Q_PROPERTY(bool playtimeReductionOnActiveBattleSign MEMBER playtimeReductionOnActiveBattleSign CONSTANT)
    Q_PROPERTY(ETournamentParticipantState tournamentParticipantState MEMBER tournamentParticipantState CONSTANT)
    Q_PROPERTY(bool isMainCharacter MEMBER isMainCharacter CONSTANT)
    Q_PROPERTY(int dailyRewardState READ getDailyRewardState CONSTANT)
    Q_PROPERTY(bool isPinned MEMBER isPinned CONSTANT)
    Q_PROPERTY(bool isHidden MEMBER isHidden CONSTANT)

public:
    enum ETournamentParticipantState {
        NoTournament,
        NoTicketBought,
        TicketBought,
        TicketBoughtForOtherServertype,
        TournamentActive
    };
    Q_ENUM(ETournamentParticipantState)

    TCharacterInformationModelData(const authentication::TPlaydataCharacter& character,
                                   const authentication::TPlaydataWorld& itsWorld,
                                   authentication::ETournamentPhase phase,
                                   authentication::ETournamentTicketPurchaseState ticket);

    QObject* getOutfit() const { return outfit; }
    int getTournamentPlaytimeType() const { return int(tournamentPlaytimeType); }
    int getDailyRewardState() const { return int(dailyRewardState); }

    QString characterName;
    QString level;
    QString vocation;
    QString world;
    QString worldRules;
    TOutfitQMLInformation* outfit;
    int remainingDailySeconds;
    int remainingEntireSeconds;
    authentication::ETournamentPlaytimeType tournamentPlaytimeType;
    bool playtimeReductionOnActiveBattleSign;
    ETournamentParticipantState tournamentParticipantState;
    bool isMainCharacter;
    authentication::EDailyRewardState dailyRewardState;
    bool isPinned = false;
    bool isHidden;
};

}
