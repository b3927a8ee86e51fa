#include "reporting/ruleviolationreasons.h"

#include <span>

namespace velmo::reporting {

namespace {

struct TReasonKeys {
    int id;
    const char* caption;
    const char* example;
};

constexpr TReasonKeys NameReasons[] = {
    {0, QT_TRID_NOOP("insulting_reason_caption"), QT_TRID_NOOP("insulting_name_example")},
    {0, QT_TRID_NOOP("racist_reason_caption"), QT_TRID_NOOP("racist_name_example")},
    {0, QT_TRID_NOOP("sexually_related_reason_caption"), QT_TRID_NOOP("sexually_related_name_example")},
    {0, QT_TRID_NOOP("drug_related_reason_caption"), QT_TRID_NOOP("drug_related_name_example")},
    {0, QT_TRID_NOOP("harassing_reason_caption"), QT_TRID_NOOP("harassing_name_example")},
    {0, QT_TRID_NOOP("generally_objectionable_reason_caption"), QT_TRID_NOOP("generally_objectionable_name_example")},
    {2, QT_TRID_NOOP("advertising_brand_reason_caption"), QT_TRID_NOOP("advertising_brand_name_example")},
    {2, QT_TRID_NOOP("advertising_rl_reason_caption"), QT_TRID_NOOP("advertising_rl_name_example")},
    {2, QT_TRID_NOOP("advertising_money_reason_caption"), QT_TRID_NOOP("advertising_money_name_example")},
    {3, QT_TRID_NOOP("religious_political_reason_caption"), QT_TRID_NOOP("religious_political_name_example")},
    {4, QT_TRID_NOOP("supporting_rule_violation_reason_caption"),
     QT_TRID_NOOP("supporting_rule_violation_name_example")},
};

constexpr TReasonKeys StatementReasons[] = {
    {5, QT_TRID_NOOP("insulting_reason_caption"), QT_TRID_NOOP("insulting_statement_example")},
    {5, QT_TRID_NOOP("racist_reason_caption"), QT_TRID_NOOP("racist_statement_example")},
    {5, QT_TRID_NOOP("sexually_related_reason_caption"), QT_TRID_NOOP("sexually_related_statement_example")},
    {5, QT_TRID_NOOP("drug_related_reason_caption"), QT_TRID_NOOP("drug_related_statement_example")},
    {5, QT_TRID_NOOP("harassing_reason_caption"), QT_TRID_NOOP("harassing_statement_example")},
    {5, QT_TRID_NOOP("generally_objectionable_reason_caption"),
     QT_TRID_NOOP("generally_objectionable_statement_example")},
    {6, QT_TRID_NOOP("duplicated_statement_reason_caption"), QT_TRID_NOOP("duplicated_statement_statement_example")},
    {6, QT_TRID_NOOP("badly_formatted_nonsensical_reason_caption"),
     QT_TRID_NOOP("badly_formatted_nonsensical_statement_example")},
    {7, QT_TRID_NOOP("advertising_brand_reason_caption"), QT_TRID_NOOP("advertising_brand_statement_example")},
    {7, QT_TRID_NOOP("advertising_rl_reason_caption"), QT_TRID_NOOP("advertising_rl_statement_example")},
    {7, QT_TRID_NOOP("advertising_money_reason_caption"), QT_TRID_NOOP("advertising_money_statement_example")},
    {8, QT_TRID_NOOP("religious_political_reason_caption"), QT_TRID_NOOP("religious_political_statement_example")},
    {8, QT_TRID_NOOP("off_topic_reason_caption"), QT_TRID_NOOP("off_topic_statement_example")},
    {9, QT_TRID_NOOP("violating_language_restriction_reason_caption"),
     QT_TRID_NOOP("violating_language_restriction_statement_example")},
    {10, QT_TRID_NOOP("disclosing_personal_data_reason_caption"),
     QT_TRID_NOOP("disclosing_personal_data_statement_example")},
    {11, QT_TRID_NOOP("supporting_rule_violation_reason_caption"),
     QT_TRID_NOOP("supporting_rule_violation_statement_example")},
    {12, QT_TRID_NOOP("bug_abuse_reason_caption"), QT_TRID_NOOP("bug_abuse_statement_example")},
    {13, QT_TRID_NOOP("using_unofficial_software_to_play_reason_caption"),
     QT_TRID_NOOP("using_unofficial_software_to_play_statement_example")},
    {14, QT_TRID_NOOP("pretending_to_be_morvane_reason_caption"),
     QT_TRID_NOOP("pretending_to_be_morvane_statement_example")},
    {15, QT_TRID_NOOP("wrong_information_about_morvane_reason_caption"),
     QT_TRID_NOOP("wrong_information_about_morvane_statement_example")},
    {15, QT_TRID_NOOP("boycott_morvane_reason_caption"), QT_TRID_NOOP("boycott_morvane_statement_example")},
    {16, QT_TRID_NOOP("false_information_to_morvane_reason_caption"),
     QT_TRID_NOOP("false_information_to_morvane_statement_example")},
    {18, QT_TRID_NOOP("account_theft_reason_caption"), QT_TRID_NOOP("account_theft_statement_example")},
    {19, QT_TRID_NOOP("attacking_morvane_reason_caption"), QT_TRID_NOOP("attacking_morvane_statement_example")},
    {20, QT_TRID_NOOP("applicable_law_reason_caption"), QT_TRID_NOOP("applicable_law_statement_example")},
    {20, QT_TRID_NOOP("velmo_service_agreement_reason_caption"),
     QT_TRID_NOOP("velmo_service_agreement_statement_example")},
    {20, QT_TRID_NOOP("right_third_party_reason_caption"), QT_TRID_NOOP("right_third_party_statement_example")},
};

constexpr TReasonKeys BotReasons[] = {
    {13, QT_TRID_NOOP("using_unofficial_software_to_play_reason_caption"),
     QT_TRID_NOOP("using_unofficial_software_to_play_bot_example")},
};

std::span<const TReasonKeys> reasonKeysFor(EReportKind kind)
{
    switch (kind) {
    case EReportKind::CharacterName:
    case EReportKind::HirelingName:
        return NameReasons;
    case EReportKind::Statement:
        return StatementReasons;
    case EReportKind::Bot:
        return BotReasons;
    }
    return {};
}

}

std::vector<TRuleViolationReason> ruleViolationReasonsForDialogType(EReportKind kind)
{
    std::vector<TRuleViolationReason> reasons;
    for (const TReasonKeys& keys : reasonKeysFor(kind))
        reasons.push_back({qtTrId(keys.caption), qtTrId(keys.example), keys.id});
    return reasons;
}

}
