#include "game/selectoutfitdialogdata.h"

#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

namespace velmo::game {

using namespace protobuf::protocol;
using TEntry = TSelectOutfitDialogData::TEntry;
using EAvailability = TSelectOutfitDialogData::EAvailability;

namespace {

std::vector<TEntry> readEntries(const google::protobuf::RepeatedPtrField<AvailableOutfitData>& offers)
{
    std::vector<TEntry> entries;
    for (const AvailableOutfitData& offer : offers) {
        const auto availability = protocol::OutfitAvailabilities.toClient<EAvailability>(offer.availability());
        entries.push_back(
            {.id = quint16(offer.look_type()),
             .name = QString::fromStdString(offer.name()),
             .storeOfferID = availability == EAvailability::SoldInStore ? qint32(offer.store_offer_id()) : 0,
             .addOns = quint8(offer.addons()),
             .availability = availability});
    }
    return entries;
}

quint16 listedOrFirst(quint32 id, const std::vector<TEntry>& entries)
{
    if (std::ranges::find(entries, id, &TEntry::id) != entries.end())
        return quint16(id);
    return entries.empty() ? 0 : entries.front().id;
}

std::tuple<quint8, quint8, quint8, quint8> readColors(const Outfit& outfit)
{
    const OutfitColor& colors = outfit.colors();
    return {quint8(colors.head()), quint8(colors.torso()), quint8(colors.legs()), quint8(colors.detail())};
}

}

TSelectOutfitDialogData readSelectOutfitDialogData(const GameserverMessageOutfit& message)
{
    TSelectOutfitDialogData data;
    data.outfits = readEntries(message.outfits());
    data.mounts = readEntries(message.mounts());
    data.summons = readEntries(message.summons());

    const Outfit& worn = message.current_outfit();
    data.outfitID = listedOrFirst(worn.look_type(), data.outfits);
    data.addOns = !data.outfits.empty() && data.outfitID == worn.look_type() ? quint8(worn.addons()) : 0;
    std::tie(data.outfitHead, data.outfitBody, data.outfitLegs, data.outfitFeet) = readColors(worn);
    data.mountID = quint16(message.current_mount().look_type());
    std::tie(data.mountHead, data.mountBody, data.mountLegs, data.mountFeet) = readColors(message.current_mount());
    // The player may want none.
    data.summonID = message.current_summon_id() != 0 ? listedOrFirst(message.current_summon_id(), data.summons) : 0;

    for (const OutfitForBothGenders& outfit : message.both_gender_outfits()) {
        const std::pair looks(quint16(outfit.male_look_type()), quint16(outfit.female_look_type()));
        if (std::ranges::count(data.bothGenderOutfits, looks) == 0)
            data.bothGenderOutfits.push_back(looks);
    }
    data.dialogMode = protocol::OutfitDialogModes.toClient(message.dialog_mode());
    data.isMounted = message.is_mounted();
    data.dialogTargetID = message.dialog_target_id();
    return data;
}

}
