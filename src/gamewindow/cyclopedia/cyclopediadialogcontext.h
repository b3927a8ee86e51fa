#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "qmlcomponents/velmoenumsqmltype.h"
#include "worldmap/worldmapcoordinate.h"

#include <QString>
#include <stdexcept>
#include <variant>

/// What the tabs of the encyclopedia need to come back to a state that the player has left.
namespace velmo::gamewindow {

struct TItemInfoCyclopediaContext {
    /// -1 for none.
    int category = -1;
    QString nameFilter = {};
    bool filterByLevel = false;
    bool filterByVocation = false;
    bool onlyOneHandWeapons = false;
    bool onlyTwoHandWeapons = false;
    quint16 typeId = 0;

    bool operator==(const TItemInfoCyclopediaContext&) const = default;
};

struct TMonsterInfoCyclopediaContext {
    /// A TMonsterDialogController::DialogState.
    quint8 dialogState = 0;
    int classificationPage = 0;
    QString classification = {};
    QString searchText = {};
    int racesPage = 0;
    cyclopedia::TMonsterRaceID raceId = 0;

    bool operator==(const TMonsterInfoCyclopediaContext&) const = default;
};

struct TMonsterBonusEffectCyclopediaContext {
    quint8 bonusEffectId = 0;
    int monsterIndex = 0;

    bool operator==(const TMonsterBonusEffectCyclopediaContext&) const = default;
};

struct TMapInfoCyclopediaContext {
    worldmap::TWorldMapSubfieldCoordinate topLeft = {};
    float scaleFactor = 1;

    bool operator==(const TMapInfoCyclopediaContext&) const = default;
};

struct THousesInfoCyclopediaContext {
    using TEnums = qmlcomponents::TVelmoEnumsQmlType;

    QString town = {};
    TEnums::EHouseState state = {};
    TEnums::EHouseType type = {};
    TEnums::EHousSortOrder sortOrder = {};
    cyclopedia::THouseID houseId = 0;
    worldmap::TWorldMapSubfieldCoordinate cameraCenter = {};
    float cameraScaleFactor = 1;

    bool operator==(const THousesInfoCyclopediaContext&) const = default;
};

struct TCharacterInfoCyclopediaContext {
    cyclopedia::ECharacterInfoDataType category = {};
    int page = 0;

    bool operator==(const TCharacterInfoCyclopediaContext&) const = default;
};

using TCyclopediaDialogContext =
    std::variant<TItemInfoCyclopediaContext, TMonsterInfoCyclopediaContext, TMonsterBonusEffectCyclopediaContext,
                 TMapInfoCyclopediaContext, THousesInfoCyclopediaContext, TCharacterInfoCyclopediaContext>;

/// Throws std::invalid_argument for that of another tab.
template <typename TContext>
const TContext& contextOf(const TCyclopediaDialogContext& context)
{
    if (const auto* const own = std::get_if<TContext>(&context))
        return *own;
    throw std::invalid_argument("Invalid cyclopedia context type.");
}

}
