#pragma once

#include "appearances/objectcategory.h"

#include <array>
#include <memory>
#include <optional>
#include <QColor>
#include <QString>
#include <variant>
#include <vector>

namespace velmo::sprites {
class TSpritesheetsMetadataManager;
}

namespace velmo::protobuf::appearances {
class Appearance;
}

namespace velmo::appearances {

class TAppearanceTypeSpritesInfo;

enum class EAppearanceCategory { Objects = 0, Outfits = 1, Effects = 2, Missiles = 3 };

enum class EFrameGroup { ObjectInitial = 0, OutfitIdle = 1, OutfitMoving = 2, Other = 3 };

enum class EHookDirection { None = 0, South = 1, East = 2 };

enum class EPlayerAction { None = 0, Look = 1, Use = 2, Open = 3, AutowalkHighlight = 4 };

/// How the market shows an object.
struct TAppearanceMarketProperties {
    QString name;
    EObjectCategory category = EObjectCategory::None;
    quint16 showAsObjectId = 0;
    quint16 minimumLevel = 0;
    /// Empty when everybody may use the object.
    std::vector<quint8> restrictToProfessions;
};

/// A non-player character that trades an object.
struct TNpcTradeData {
    /// An object type, or the name of what a quest gives. Gold when there is none.
    using TCurrency = std::variant<quint16, QString>;

    QString name;
    /// Sorted.
    std::vector<QString> locations;
    /// What the character asks; 0 when it doesn't sell.
    quint32 salePrice = 0;
    /// What the character pays; 0 when it doesn't buy.
    quint32 buyPrice = 0;
    std::optional<TCurrency> currency;
};

/// What the appearances file tells about one kind of object, outfit, effect or missile. TAppearancesManager makes one
/// of each entry; instances refer to it and add what belongs to a single occurrence.
class TAppearanceType {
public:
    quint16 id = 0;
    EAppearanceCategory category = EAppearanceCategory::Objects;
    QString name;
    QString description;

    /// A ground; waypoints is the cost of walking on it.
    bool bank = false;
    quint16 waypoints = 0;
    bool clip = false;
    bool bottom = false;
    bool top = false;
    bool container = false;
    bool cumulative = false;
    bool usable = false;
    bool forceuse = false;
    bool multiuse = false;
    bool write = false;
    bool writeOnce = false;
    bool wrap = false;
    bool unwrap = false;
    bool topeffect = false;
    bool corpse = false;
    bool playerCorpse = false;
    bool liquidpool = false;
    bool liquidcontainer = false;
    bool unpass = false;
    bool unmove = false;
    bool unsight = false;
    bool avoid = false;
    bool noMovementAnimation = false;
    bool take = false;
    bool hang = false;
    bool ammo = false;
    bool rotate = false;
    bool dontHide = false;
    bool translucent = false;
    bool lyingObject = false;
    bool fullbank = false;
    bool ignoreLook = false;

    /// A wall that carries hanging objects.
    EHookDirection hookDirection = EHookDirection::None;
    quint8 lightBrightness = 0;
    /// Invalid for a type without light.
    QColor lightColor;
    /// How far things on top of it are lifted, in subfield units.
    quint8 elevation = 0;
    /// Subfield units to the left and up.
    int shiftX = 0;
    int shiftY = 0;
    /// Invalid for a type that the minimap doesn't show.
    QColor automapColor;
    /// 0 for none.
    int lenshelp = 0;
    /// The place in the inventory where it is worn.
    std::optional<quint16> clothesSlot;
    std::optional<EPlayerAction> defaultAction;
    /// Its page in the encyclopedia.
    std::optional<quint16> cyclopediaType;
    EObjectCategory objectCategory = EObjectCategory::None;
    /// What this object, which expires, was before: for a burning torch the torch.
    std::optional<quint16> formerObjectTypeId;
    /// The other state of an object that expires.
    std::optional<quint16> expireCounterpartId;

    bool allFramesOpaque = true;

    /// Empty for an object that the market doesn't trade.
    const std::shared_ptr<const TAppearanceMarketProperties>& getMarketProperties() const { return marketProperties; }
    /// Empty when nobody trades the object.
    const std::shared_ptr<std::vector<TNpcTradeData>>& getNpcTradeData() const { return npcTradeData; }
    bool isCumulativeMarketObject() const { return cumulative && marketProperties; }

    bool hasFrameGroup(EFrameGroup group) const { return frameGroups[std::size_t(group)] != nullptr; }
    /// The idle group stands in for a missing initial one; throws std::invalid_argument for any other that is
    /// missing.
    const std::shared_ptr<const TAppearanceTypeSpritesInfo>& getFrameGroupSpritesInfo(EFrameGroup group) const;
    void setFrameGroup(EFrameGroup group, std::shared_ptr<const TAppearanceTypeSpritesInfo> sprites);
    /// Gives every type a group, and every outfit both of its own.
    void completeFrameGroups();

    void setMarketProperties(std::shared_ptr<const TAppearanceMarketProperties> properties);
    /// Joins entries of the same character for the same currency.
    void addNpcTradeData(const TNpcTradeData& entry);

private:
    std::shared_ptr<const TAppearanceMarketProperties> marketProperties;
    std::shared_ptr<std::vector<TNpcTradeData>> npcTradeData;
    std::array<std::shared_ptr<const TAppearanceTypeSpritesInfo>, 4> frameGroups;
};

/// Needs the special ids of the same file. Throws std::runtime_error for a profession that it doesn't know.
TAppearanceType createAppearanceType(EAppearanceCategory category, const protobuf::appearances::Appearance& message,
                                     sprites::TSpritesheetsMetadataManager& sheets);

}
