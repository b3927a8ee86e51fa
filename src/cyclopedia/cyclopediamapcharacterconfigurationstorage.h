#pragma once

#include "config/icharacterconfigurationbase.h"
#include "worldmap/worldmapcoordinate.h"

#include <map>
#include <set>
#include <variant>

namespace velmo::cyclopedia {

/// How the character last looked at the encyclopedia's world map.
class TCyclopediaMapCharacterConfigurationStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    /// On the map, but for the last three: they are the panels beside it that are unfolded.
    enum class ESwitch {
        SurfaceView,
        NpcMarkers,
        PassageMarkers,
        HouseMarkers,
        NavigationPanel,
        DisplayPanel,
        SelectionPanel
    };
    /// An area or a sub-area by its number, or a passage by its place. The number 0 is none.
    using TSelection = std::variant<quint16, worldmap::TWorldMapCoordinate>;

    QString configurationKey() const override { return "cyclopediaMapConfiguration"; }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

    bool isOn(ESwitch which) const { return switches.at(which); }
    void setOn(ESwitch which, bool on);

    /// How much darker each lower floor is, from 0 to 1.
    float getShadingValue() const { return shadingValue; }
    void setShadingValue(float value);

    /// Of the player's own minimap markers, by their symbols.
    const std::set<int>& getSelectedMarkers() const { return selectedMarkers; }
    void setSelectedMarkers(std::set<int> symbols);

    const TSelection& getSelection() const { return selection; }
    void selectArea(quint16 areaOrSubAreaId) { select(areaOrSubAreaId); }
    void selectPassage(const worldmap::TWorldMapCoordinate& place) { select(place); }

private:
    void select(const TSelection& newSelection);

    std::map<ESwitch, bool> switches{
        {ESwitch::SurfaceView, true},    {ESwitch::NpcMarkers, false},     {ESwitch::PassageMarkers, false},
        {ESwitch::HouseMarkers, false},  {ESwitch::NavigationPanel, true}, {ESwitch::DisplayPanel, true},
        {ESwitch::SelectionPanel, true},
    };
    std::set<int> selectedMarkers;
    float shadingValue = 0;
    TSelection selection = quint16(0);
};

}
