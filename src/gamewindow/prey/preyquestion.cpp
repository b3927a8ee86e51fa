#include "gamewindow/prey/preyquestion.h"

#include "prey/preystorage.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using shared::formatNumberWithSeparators;

TPreyQuestion::TPreyQuestion(QQmlEngine* engine, QQuickItem* placeholder) : dialog(engine, placeholder)
{
    dialog.setCloseOnButtonClick(true);
    connect(&dialog, &TMessageDialogController::acceptClicked, this, [this] {
        if (const auto answer = std::exchange(onYes, nullptr))
            answer();
    });
}

void TPreyQuestion::ask(const QString& caption, const QString& text, std::function<void()> newOnYes)
{
    onYes = std::move(newOnYes);
    dialog.showMessage(caption, text, createYesNoMessageDialogButtons());
}

void TPreyQuestion::refuse(const QString& caption, const QString& text)
{
    using TButton = TMessageDialogButton;
    onYes = nullptr;
    // With Return, too: unlike in a dialog that waits, nothing is cancelled by a key too many.
    dialog.showMessage(caption, text, {{ButtonCancel, qtTrId("cancel"), TButton::ReturnKeys | TButton::EscapeKey}});
}

void TPreyQuestion::forget()
{
    onYes = nullptr;
    dialog.close();
}

void TPreyQuestion::askForGold(bool isFree, qint64 price, qint64 balance, std::function<void()> newOnYes)
{
    const QString caption = qtTrId("prey_confirm_list_reroll_caption");
    const QString priceText = formatNumberWithSeparators(price);
    const QString balanceText = formatNumberWithSeparators(balance);
    if (isFree)
        ask(caption, qtTrId("prey_confirm_list_reroll_free"), std::move(newOnYes));
    else if (balance < price)
        refuse(caption, qtTrId("prey_confirm_list_reroll_not_possible").arg(balanceText, priceText));
    else
        ask(caption, qtTrId("prey_confirm_list_reroll_normal").arg(priceText, balanceText), std::move(newOnYes));
}

void TPreyQuestion::askForWildcards(const QString& caption, int price, const prey::TPreyStorage& wildcards,
                                    std::function<void()> newOnYes)
{
    const int amount = wildcards.getPreyWildcardAmount();
    const QString currency = qtTrId("currency_view_preywildcard_tooltip");
    const QString priceText = formatNumberWithSeparators(price);
    if (amount < price)
        refuse(caption, qtTrId("prey_confirm_use_prey_wildcard_not_possible").arg(currency));
    else if (amount == price)
        ask(caption, qtTrId("prey_confirm_use_prey_wildcard_last").arg(priceText, currency), std::move(newOnYes));
    else
        ask(caption,
            qtTrId("prey_confirm_use_prey_wildcard").arg(priceText, formatNumberWithSeparators(amount), currency),
            std::move(newOnYes));
}

}
