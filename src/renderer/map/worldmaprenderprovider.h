#pragma once

#include "appearances/appearanceinstance.h"
#include "renderer/map/draworder.h"
#include "renderer/map/lightmapbuilder.h"
#include "renderer/map/occlusiongrid.h"

#include <set>

namespace velmo::appearances {
class TAppearanceInstanceTracker;
class TEffectInstance;
struct TAppearanceTypeKey;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::creatures {
class TCreature;
}
namespace velmo::effects {
class TEffectStorage;
}

namespace velmo::renderer {

class TRenderVolumeProvider;

/// One sprite of the map.
struct TAppearanceInstanceSpriteDrawCommandInfoCompact {
    appearances::TSpriteInfoPointer spriteInfo;
    /// Of the whole picture, in world pixels.
    QRect rect;
    int floor = 0;
    bool highlighted = false;
};

using TDrawList = std::vector<TAppearanceInstanceSpriteDrawCommandInfoCompact>;

}

namespace velmo::worldmap {

class TAmbientLightStorage;
class TWorldMapField;

/// Decides in every frame what the map shows: the objects, creatures and effects of the render volume as one list of
/// sprites from back to front, and the light on them. TWorldMapQuickItem draws the list.
class TWorldMapRenderProvider {
public:
    TWorldMapRenderProvider(std::shared_ptr<const renderer::TRenderVolumeProvider> volumeProvider,
                            std::shared_ptr<const TWorldMapStorage> storage,
                            std::shared_ptr<const TAmbientLightStorage> ambientLight,
                            std::shared_ptr<const effects::TEffectStorage> effects,
                            std::shared_ptr<const config::TClientOptions> clientOptions,
                            std::shared_ptr<appearances::TAppearanceInstanceTracker> tracker);
    ~TWorldMapRenderProvider();

    /// With the frame's time in milliseconds. Without a valid render volume the last frame stays.
    void update(qint64 timestamp);

    /// Without the sprites that TOcclusionGrid finds hidden.
    const renderer::TDrawList& getDrawList() const { return drawList; }
    /// Null while light effects are off.
    const TLightMap* getLightMap() const { return lightMap; }
    bool areLightEffectsOn() const;
    /// Both from 0 to 255; without light effects they are 255.
    quint8 getLightnessAtField(const TWorldMapCoordinate& field) const;
    float getLightIntensityAtSubfield(const TWorldMapSubfieldCoordinate& point) const;

    /// What lights up; null for nothing. The pointer is only compared.
    void setHighlightedInstance(const appearances::TWorldMapAppearanceInstance* instance);
    /// While a context menu is open, the highlight stays where it is; it goes with the menu.
    void setHighlightLocked(bool locked);
    /// The field that gets the animated baseplate; (0, 0, 0) for none.
    void setMarkedCoordinate(const TWorldMapCoordinate& field) { markedCoordinate = field; }
    void clearMarkedCoordinate() { markedCoordinate = {}; }

private:
    using TDrawEntry = appearances::TAppearanceInstanceSpriteDrawCommandInfo;
    using TFullDraw = renderer::TAppearanceInstanceSpriteDrawCommandInfoFull;

    struct TPlacedInstance {
        const appearances::TWorldMapAppearanceInstance* instance;
        TWorldMapCoordinate field;
        /// Counted from the bottom.
        int stackPosition;
    };

    void collectInstances(const TWorldMapField& field);
    void collectFieldDraws();
    void collectObjectDraw(TDrawEntry& entry, const appearances::TWorldMapAppearanceInstance& instance,
                           int stackPosition);
    void moveBehindLyingObject(TFullDraw& draw) const;
    void collectCreatureLights(const creatures::TCreature& creature, const TWorldMapSubfieldCoordinate& position);
    void collectEffectDraw(const appearances::TEffectInstance& effect, int number);
    void addHighlightBaseplate(qint64 timestamp);
    const QRect& addDraw(appearances::TSpriteInfoPointer spriteInfo, QPoint corner, TFullDraw draw, bool highlighted);
    void addLightOf(const appearances::TAppearanceType& type, const TWorldMapSubfieldCoordinate& position);
    void noteDrawnType(const appearances::TAppearanceType& type);
    void buildDrawList();
    void updateLightMap(const TWorldMapCuboid& volume, qint64 timestamp);

    const std::shared_ptr<const renderer::TRenderVolumeProvider> volumeProvider;
    const std::shared_ptr<const TWorldMapStorage> storage;
    const std::shared_ptr<const TAmbientLightStorage> ambientLight;
    const std::shared_ptr<const effects::TEffectStorage> effects;
    const std::shared_ptr<const config::TClientOptions> clientOptions;
    const std::shared_ptr<appearances::TAppearanceInstanceTracker> tracker;

    const appearances::TWorldMapAppearanceInstance* highlightedInstance = nullptr;
    bool highlightLocked = false;
    TWorldMapCoordinate markedCoordinate;

    renderer::TDrawList drawList;
    TLightMapBuilder lightMapBuilder;
    const TLightMap* lightMap = nullptr;

    // What a frame collects
    std::vector<TPlacedInstance> instances;
    std::vector<TPlacedInstance> lyingObjects;
    std::vector<TDrawEntry> entriesOfInstance;
    renderer::TDrawList draws;
    std::vector<renderer::TKeyedDraw> order;
    std::vector<renderer::TKeyedDraw> sortingRoom;
    renderer::TOcclusionGrid occlusion;
    std::vector<TWorldMapLightSource> lightSources;
    /// Only in the frames in which their sheets are asked for.
    std::set<appearances::TAppearanceTypeKey> drawnTypes;
    int framesUntilSheetRequest = 0;
};

}
