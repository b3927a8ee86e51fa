#include "gamewindow/outfit/selectoutfitdialogcontroller.h"

#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancetypespritesinfo.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/playerprotocolmessagehandler.h"
#include "input/gameactions.h"
#include "shared/guardedcall.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using game::TSelectOutfitDialogData;
using input::makeGameAction;
using qmlcomponents::TOutfitColorQmlType;
using TRow = TCustomiseCharacterOutfitData;

namespace {

/// 7 rows of 19.
constexpr int ChoosableColorCount = 133;

TRow::EOutfitType outfitTypeOf(TSelectOutfitDialogData::EAvailability availability)
{
    using enum TSelectOutfitDialogData::EAvailability;
    using enum TRow::EOutfitType;
    return availability == Owned         ? OutfitTypeOwned
           : availability == SoldInStore ? OutfitTypeStoreSold
                                         : OutfitTypeUnavailableGoldenOutfit;
}

/// An index outside the palette becomes 0, which looks the same: white.
TOutfitColorQmlType* createColors(int head, int torso, int legs, int detail)
{
    const auto first = [](int index) { return shared::outfitColorIndexOf(shared::outfitColorFromIndex(index)); };
    return qmlcomponents::createOutfitColorQmlObject(first(head), first(torso), first(legs), first(detail));
}

input::payload::TOutfitColors indicesOf(const TOutfitColorQmlType* colors)
{
    if (!colors)
        return {};
    return {quint8(colors->headColorIndex()), quint8(colors->torsoColorIndex()), quint8(colors->legsColorIndex()),
            quint8(colors->detailColorIndex())};
}

}

TSelectOutfitDialogController::TSelectOutfitDialogController(
    std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory,
    std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine, QQuickItem* parentItem,
    QObject* parent)
    : TSessionDialog(qmlEngine, parentItem, parent)
    , appearanceInstanceFactory(std::move(appearanceInstanceFactory))
    , clientOptions(std::move(clientOptions))
{
}

TSelectOutfitDialogController::~TSelectOutfitDialogController()
{
    destroyItems();
}

void TSelectOutfitDialogController::onGameSessionChanged()
{
    if (gameSession)
        follow(gameSession->getPlayerProtocolMessageHandler(),
               &game::TPlayerProtocolMessageHandler::showSelectOutfitDialog, this,
               &TSelectOutfitDialogController::showDialog);
}

void TSelectOutfitDialogController::showDialog(const std::shared_ptr<TSelectOutfitDialogData>& data)
{
    // Who has asked twice may have chosen something meanwhile.
    if (contentItem && *data == dialogData)
        return;
    // A document reads what is worn only once.
    destroyItems();
    dialogData = *data;
    outfitsModel->setEntries(withGenders(rowsOf(dialogData.outfits)));
    mountsModel->setEntries(rowsOf(dialogData.mounts));
    summonsModel->setEntries(rowsOf(dialogData.summons));
    emit dialogModeChanged();
    ensureItemCreated();
    show();
}

void TSelectOutfitDialogController::ensureItemCreated()
{
    if (createItems("qrc:/qml/SelectOutfitDialog.qml"))
        contentItem->setProperty("clientSettingSmoothFiltering", clientOptions->isSmoothFilteringEnabled());
}

auto TSelectOutfitDialogController::rowsOf(const std::vector<TSelectOutfitDialogData::TEntry>& offers) const -> TRows
{
    using namespace appearances;
    TRows rows;
    for (const auto& offer : offers) {
        const auto& type = appearanceInstanceFactory->getAppearanceType(EAppearanceCategory::Outfits, offer.id);
        const bool hasPictures = type.id != 0 && type.hasFrameGroup(EFrameGroup::OutfitIdle);
        rows.push_back(
            {.id = offer.id,
             .name = offer.name,
             .addOns = hasPictures ? offer.addOns : quint8(0),
             .outfitType = outfitTypeOf(offer.availability),
             .offerId = quint32(offer.storeOfferID),
             .canBeColorized = hasPictures && type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial)->layers > 1,
             .outfitGender = OutfitGenderUnknown});
    }
    return rows;
}

auto TSelectOutfitDialogController::withGenders(TRows outfits) const -> TRows
{
    const auto& pairs = dialogData.bothGenderOutfits;
    for (TRow& row : outfits) {
        const auto isMale = [&](const auto& pair) { return pair.first == row.id; };
        const auto pair = std::ranges::find_if(pairs, [&](const auto& p) { return isMale(p) || p.second == row.id; });
        row.otherGenderOutfitId = pair == pairs.end() ? row.id : isMale(*pair) ? pair->second : pair->first;
        if (row.otherGenderOutfitId != 0 && std::ranges::any_of(pairs, isMale))
            row.outfitGender = OutfitGenderMale;
    }
    return outfits;
}

auto TSelectOutfitDialogController::getDialogMode() const -> EDialogMode
{
    const int mode = dialogData.dialogMode;
    return mode >= TryOutfit && mode <= CharacterInfoShowSelection ? EDialogMode(mode) : SelectOutfit;
}

TOutfitColorQmlType* TSelectOutfitDialogController::createOutfitColor() const
{
    return createColors(dialogData.outfitHead, dialogData.outfitBody, dialogData.outfitLegs, dialogData.outfitFeet);
}

TOutfitColorQmlType* TSelectOutfitDialogController::createMountColor() const
{
    return createColors(dialogData.mountHead, dialogData.mountBody, dialogData.mountLegs, dialogData.mountFeet);
}

QVariantList TSelectOutfitDialogController::getHsvColors()
{
    static const QVariantList palette = [] {
        QVariantList colors;
        for (int index = 0; index < ChoosableColorCount; ++index)
            colors += shared::outfitColorFromIndex(index);
        return colors;
    }();
    return palette;
}

void TSelectOutfitDialogController::setCharacterConfiguration(
    int SelectedOutfitID, TOutfitColorQmlType* pSelectedOutfitColor, bool OutfitFirstAddOn, bool OutfitSecondAddOn,
    int SelectedMountID, TOutfitColorQmlType* pSelectedMountColor, int SelectedSummonID)
{
    std::shared_ptr<input::IGameAction> action;
    if (getDialogMode() == SelectOutfit) {
        const quint8 addOns = (OutfitFirstAddOn ? TRow::FirstAddOn : 0) | (OutfitSecondAddOn ? TRow::SecondAddOn : 0);
        action = makeGameAction<input::TGameActionSetPlayerOutfit>(
            quint16(SelectedOutfitID), indicesOf(pSelectedOutfitColor), addOns, quint16(SelectedMountID),
            indicesOf(pSelectedMountColor), quint16(SelectedSummonID));
    } else if (getDialogMode() == HirelingSelectOutfit) {
        action = makeGameAction<input::TGameActionSetHirelingOutfit>(quint16(SelectedOutfitID),
                                                                     indicesOf(pSelectedOutfitColor), OutfitFirstAddOn,
                                                                     OutfitSecondAddOn, dialogData.dialogTargetID);
    }
    if (action)
        shared::callGuarded(this, [&] { emit publishGameAction(action); });
    close();
}

void TSelectOutfitDialogController::onClickedOpenStoreOffer(int offerID)
{
    closeAndAnswer([=, this] {
        emit publishGameAction(
            makeGameAction<input::TGameActionOpenStore>(store::TStoreOpenParameters::atOffer(quint32(offerID))));
    });
}

}
