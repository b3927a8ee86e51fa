#pragma once

#include "shared/qmlsupport/recordlistmodel.h"
#include "tournament/tournamentrecords.h"

namespace velmo::tournament {

/// The rows of one update of a leaderboard, for documents. The next update is a new object.
class TTournamentLeaderboardData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QObject* leaderboardEntryModel READ getEntryModel CONSTANT)

public:
    enum ETournamentMovement { NoMovement, MovingUpInRank, MovingDownInRank };
    Q_ENUM(ETournamentMovement)

    explicit TTournamentLeaderboardData(const std::vector<TTournamentLeaderboardEntry>& entries = {});

    QObject* getEntryModel() { return &model; }

private:
    shared::TRecordListModel<TTournamentLeaderboardEntry> model;
};

}
