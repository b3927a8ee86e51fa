#include "gamewindow/prey/preyquestions.h"

#include "shared/numbers.h"

namespace velmo::gamewindow {

using shared::formatNumberWithSeparators;

TQuestionText questionForNewList(bool isFree, qint64 price, qint64 gold)
{
    const QString caption = qtTrId("prey_confirm_list_reroll_caption");
    const QString priceText = formatNumberWithSeparators(price);
    const QString goldText = formatNumberWithSeparators(gold);
    if (isFree)
        return {caption, qtTrId("prey_confirm_list_reroll_free")};
    if (gold < price)
        return {caption, qtTrId("prey_confirm_list_reroll_not_possible").arg(goldText, priceText), priceText, false};
    return {caption, qtTrId("prey_confirm_list_reroll_normal").arg(priceText, goldText), priceText};
}

TQuestionText questionForWildcards(const QString& caption, int price, int wildcards)
{
    const QString currency = qtTrId("currency_view_preywildcard_tooltip");
    const QString priceText = formatNumberWithSeparators(price);
    if (wildcards < price)
        return {caption, qtTrId("prey_confirm_use_prey_wildcard_not_possible").arg(currency), priceText, false};
    const QString text =
        wildcards == price
            ? qtTrId("prey_confirm_use_prey_wildcard_last").arg(priceText, currency)
            : qtTrId("prey_confirm_use_prey_wildcard").arg(priceText, formatNumberWithSeparators(wildcards), currency);
    return {caption, text, priceText};
}

}
