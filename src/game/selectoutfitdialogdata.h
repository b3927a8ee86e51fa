#pragma once

#include <memory>
#include <QMetaType>
#include <QString>
#include <vector>

namespace velmo::protobuf::protocol {
class GameserverMessageOutfit;
}

namespace velmo::game {

/// What the outfit dialog lets the player choose from, and what it shows at first. Colours are indices of the outfit
/// palette.
struct TSelectOutfitDialogData {
    enum class EAvailability { Owned, SoldInStore, Unavailable };

    /// An outfit, a mount or a summon.
    struct TEntry {
        quint16 id = 0;
        QString name;
        /// 0 unless it is sold in the store.
        qint32 storeOfferID = 0;
        /// Of an outfit: 1 for the first and 2 for the second, added up.
        quint8 addOns = 0;
        EAvailability availability = EAvailability::Owned;

        bool operator==(const TEntry&) const = default;
    };

    /// One of the outfits, or 0 when there are none.
    quint16 outfitID = 0;
    quint8 outfitHead = 0;
    quint8 outfitBody = 0;
    quint8 outfitLegs = 0;
    quint8 outfitFeet = 0;
    quint8 addOns = 0;
    /// Need not be one of the mounts.
    quint16 mountID = 0;
    quint8 mountHead = 0;
    quint8 mountBody = 0;
    quint8 mountLegs = 0;
    quint8 mountFeet = 0;
    /// One of the summons, or 0 for none.
    quint16 summonID = 0;
    int dialogMode = 0;
    bool isMounted = true;
    quint32 dialogTargetID = 0;
    /// The male and the female look of one outfit.
    std::vector<std::pair<quint16, quint16>> bothGenderOutfits;
    std::vector<TEntry> outfits;
    std::vector<TEntry> mounts;
    std::vector<TEntry> summons;

    bool operator==(const TSelectOutfitDialogData&) const = default;
};

/// Throws std::runtime_error for an unknown availability or mode.
TSelectOutfitDialogData readSelectOutfitDialogData(const protobuf::protocol::GameserverMessageOutfit& message);

}

Q_DECLARE_METATYPE(std::shared_ptr<velmo::game::TSelectOutfitDialogData>)
