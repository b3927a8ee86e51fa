#include "gamewindow/trade/charactertradedialogcontroller.h"

#include "appearances/appearancesmanager.h"
#include "game/igamesession.h"
#include "input/gameaction.h"
#include "input/takinggameactions.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/richtext.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace trade;
using enum qmlcomponents::TVelmoEnumsQmlType::EYesNoWarning;

namespace {

/// Whose sign items from the store have.
constexpr int StoreItemsCategory = 4;

QString coloured(QString text)
{
    shared::convertColorMarkup(text);
    return text;
}

}

TCharacterTradeDialogController::TCharacterTradeDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), refusal(qmlEngine, parentItem)
{
    for (THighlightsSortProxyModel* model : {&freeHighlights, &chosenHighlights})
        connect(&configuration, &TCharacterAuctionConfiguration::selectedHighlightsChanged, model,
                &THighlightsSortProxyModel::refilter);
    for (THighlightsSortProxyModel* model : {&freeItems, &chosenItems})
        connect(&configuration, &TCharacterAuctionConfiguration::selectedItemsChanged, model,
                &THighlightsSortProxyModel::refilter);
}

TCharacterTradeDialogController::~TCharacterTradeDialogController()
{
    destroyItems();
}

void TCharacterTradeDialogController::onGameSessionChanged()
{
    isAuctionAwaited = false;
    refusal.close();
    if (gameSession)
        follow(gameSession->getCharacterTradeStorage(), &TCharacterTradeStorage::infoUpdated, this,
               &TCharacterTradeDialogController::onInfoUpdated);
}

void TCharacterTradeDialogController::ensureItemCreated()
{
    createItems(QStringLiteral("qrc:/qml/CharacterTradeDialog.qml"));
}

void TCharacterTradeDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input;
    act(action, this, on(EGameActionType::OpenTradeCharacterDialog, &TCharacterTradeDialogController::showDialog));
}

void TCharacterTradeDialogController::showDialog()
{
    if (isShown() && !closeAndSurvive())
        return;
    isAuctionRefused = false;
    if (gameSession) {
        requestConditions();
        gameSession->getCharacterTradeProtocolMessageHandler()->requestHighlights();
        setFaulty(true);
    }
    ensureItemCreated();
    show();
}

void TCharacterTradeDialogController::requestConditions()
{
    if (!gameSession)
        return;
    gameSession->getCharacterTradeProtocolMessageHandler()->requestCharacterTradeConfiguration();
    setUnfulfilled(true);
}

void TCharacterTradeDialogController::requestCheckConfiguration()
{
    if (!gameSession)
        return;
    gameSession->getCharacterTradeProtocolMessageHandler()->requestCheck(configuration.request());
    setFaulty(true);
}

void TCharacterTradeDialogController::requestConfirmConfiguration()
{
    if (!gameSession)
        return;
    isAuctionAwaited = true;
    gameSession->getCharacterTradeProtocolMessageHandler()->confirm(configuration.request());
}

void TCharacterTradeDialogController::showRefusedAuction(const std::vector<QString>& reasons)
{
    if (contentItem) {
        refusal.showMessage(qtTrId("charactertrade_refused_caption"),
                            QStringList(reasons.begin(), reasons.end()).join('\n'), createOkMessageDialogButtons());
        return;
    }
    isAuctionRefused = true;
    ensureItemCreated();
    show();
}

void TCharacterTradeDialogController::setUnfulfilled(bool value)
{
    isUnfulfilled = value;
    emit hasUnfulfilledConditionsChanged();
}

void TCharacterTradeDialogController::setFaulty(bool value)
{
    isFaulty = value;
    emit hasConfirmationErrorChanged();
}

void TCharacterTradeDialogController::onInfoUpdated(ECharacterTradeDataType type)
{
    const TCharacterTradeStorage& storage = *gameSession->getCharacterTradeStorage();
    switch (type) {
    case ECharacterTradeDataType::BaseInfo:
        return showBaseInfo(storage.baseInfo());
    case ECharacterTradeDataType::ItemHighlights:
        return showItems(storage.itemHighlights());
    case ECharacterTradeDataType::StoreItems:
    case ECharacterTradeDataType::TextualHighlights:
        return showHighlights(storage);
    case ECharacterTradeDataType::Summary:
        return showSummary(storage.summary());
    }
}

void TCharacterTradeDialogController::showBaseInfo(const TCharacterTradeBaseInfo& info)
{
    character.setBaseInfo(info);
    std::vector<TCharacterTradeNotification> lines;
    for (const auto& [text, isFulfilled] : info.sellConditions)
        lines.push_back({text.toHtmlEscaped(), isFulfilled ? Yes : No});
    conditions.setEntries(std::move(lines));
    setUnfulfilled(!std::ranges::all_of(info.sellConditions, &TCharacterTradeBaseInfo::TSellCondition::isFulfilled));
    configuration.setLimits(info);
    // The server answers in the order of the requests: it hasn't refused the auction before this one.
    if (!info.name.isEmpty())
        isAuctionAwaited = false;
}

TItemHighlight TCharacterTradeDialogController::describe(const TCharacterTradeItemInfo& item) const
{
    const auto* const type = gameSession->getAppearancesManager()->findObjectType(item.typeId);
    const bool hasName = type && !type->name.isEmpty();
    return {item.typeId, hasName ? type->name : qtTrId("dummy_unknown"), type ? type->description : QString(),
            item.amount};
}

void TCharacterTradeDialogController::showItems(const TCharacterTradeItems& items)
{
    std::vector<TItemHighlight> entries;
    for (const TCharacterTradeItemInfo& item : items)
        entries.push_back(describe(item));
    configuration.clearItems();
    freeItems.setEntries(entries);
    chosenItems.setEntries(entries);
}

void TCharacterTradeDialogController::showHighlights(const TCharacterTradeStorage& storage)
{
    using shared::characterTradeCategoryImageUrl;
    std::vector<TTextualHighlight> entries;
    for (const TCharacterTradeHighlightCategory& category : storage.textualHighlights()) {
        for (const auto& [id, text] : category.highlights)
            entries.push_back({characterTradeCategoryImageUrl(category.category), category.name, quint16(id), text});
    }
    for (const TCharacterTradeItemInfo& item : storage.storeItems()) {
        const QString text = qtTrId("charactertrade_store_items_template")
                                 .arg(shared::formatNumberWithSeparators(item.amount), describe(item).name);
        entries.push_back({characterTradeCategoryImageUrl(StoreItemsCategory),
                           qtTrId("charactertrade_store_items_category"),
                           item.typeId + TCharacterAuctionConfiguration::StoreItemOffset, text});
    }
    configuration.clearHighlights();
    freeHighlights.setEntries(entries);
    chosenHighlights.setEntries(entries);
}

void TCharacterTradeDialogController::showSummary(const TCharacterTradeSummaryInfo& summary)
{
    if (summary.fee == 0 && summary.errors.empty())
        return confirmations.setEntries({});

    const TCharacterTradeConfigurationRequestInfo auction = configuration.request();
    std::vector<TCharacterTradeNotification> lines;
    for (const QString& error : summary.errors)
        lines.push_back({error.toHtmlEscaped(), No});
    lines.insert(lines.end(), {
                                  {coloured(qtTrId("charactertrade_confirmation_minimum_bid", int(auction.minimumBid)))
                                       .arg(character.characterName().toHtmlEscaped(),
                                            shared::formatNumberWithSeparators(auction.minimumBid)),
                                   Yes},
                                  {coloured(qtTrId("charactertrade_confirmation_auction_end"))
                                       .arg(shared::formatDateTime(auction.auctionEnd, true)),
                                   Yes},
                                  {coloured(qtTrId("charactertrade_confirmation_auction_fee", int(summary.fee)))
                                       .arg(shared::formatNumberWithSeparators(summary.fee)),
                                   Yes},
                                  {coloured(qtTrId("charactertrade_confirmation_insecure_coins")), Warning},
                                  {coloured(qtTrId("charactertrade_confirmation_no_refund")), Warning},
                                  {coloured(qtTrId("charactertrade_confirmation_privacy_warning")), Warning},
                              });
    confirmations.setEntries(std::move(lines));
    setFaulty(!summary.errors.empty());
    if (std::exchange(isAuctionAwaited, false) && isFaulty)
        showRefusedAuction(summary.errors);
}

}
