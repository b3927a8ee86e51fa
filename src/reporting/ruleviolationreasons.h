#pragma once

#include <QString>
#include <vector>

namespace velmo::reporting {

/// What is reported. The numbers are those of the protocol.
enum class EReportKind { CharacterName, Statement, Bot, HirelingName };

/// A rule that a player can say was broken, in the player's language.
struct TRuleViolationReason {
    static constexpr int NoId = -1;
    static constexpr int LastId = 20;

    QString name;
    /// An example.
    QString description;
    /// What the server is told. Kindred reasons share one.
    int id = NoId;
};

/// In the order in which they are offered.
std::vector<TRuleViolationReason> ruleViolationReasonsForDialogType(EReportKind kind);

}
