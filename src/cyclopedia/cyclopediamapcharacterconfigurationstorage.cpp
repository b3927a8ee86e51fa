#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"

#include "config/jsonfields.h"

namespace velmo::cyclopedia {

using worldmap::TWorldMapCoordinate;

namespace {

using ESwitch = TCyclopediaMapCharacterConfigurationStorage::ESwitch;

constexpr std::pair<ESwitch, const char*> SwitchKeys[] = {
    {ESwitch::SurfaceView, "surfaceView"},
    {ESwitch::NpcMarkers, "showNPCMarker"},
    {ESwitch::PassageMarkers, "showPassageMarker"},
    {ESwitch::HouseMarkers, "showHouseMarker"},
    {ESwitch::NavigationPanel, "showNavigation"},
    {ESwitch::DisplayPanel, "showDisplay"},
    {ESwitch::SelectionPanel, "showAreaAndSubAreaInfo"},
};

}

QJsonObject TCyclopediaMapCharacterConfigurationStorage::toJson() const
{
    QJsonObject object;
    for (const auto& [which, key] : SwitchKeys)
        object[key] = isOn(which);
    object["shadingValue"] = config::writeValue(shadingValue);
    object["selectedMarkers"] = config::writeValue(std::vector<int>(selectedMarkers.begin(), selectedMarkers.end()));
    if (const auto* const place = std::get_if<TWorldMapCoordinate>(&selection))
        object["passage"] = QJsonObject{{"x", place->x}, {"y", place->y}, {"z", place->z}};
    else
        object["areaID"] = std::get<quint16>(selection);
    return object;
}

void TCyclopediaMapCharacterConfigurationStorage::fromJson(const QJsonObject& object)
{
    for (const auto& [which, key] : SwitchKeys)
        if (object[key].isBool())
            setOn(which, object[key].toBool());
    if (float value = 0; config::readValue(object["shadingValue"], value))
        setShadingValue(value);
    if (std::vector<int> symbols; config::readValue(object["selectedMarkers"], symbols))
        selectedMarkers.insert(symbols.begin(), symbols.end());

    if (object["areaID"].isDouble())
        selectArea(quint16(object["areaID"].toInt()));
    const QJsonObject place = object["passage"].toObject();
    const TWorldMapCoordinate passage(place["x"].toInt(), place["y"].toInt(), place["z"].toInt());
    if (!(passage == TWorldMapCoordinate()))
        selectPassage(passage);
}

void TCyclopediaMapCharacterConfigurationStorage::setOn(ESwitch which, bool on)
{
    switches[which] = on;
    emit configurationChangedFromUserInput();
}

void TCyclopediaMapCharacterConfigurationStorage::setShadingValue(float value)
{
    shadingValue = value;
    emit configurationChangedFromUserInput();
}

void TCyclopediaMapCharacterConfigurationStorage::setSelectedMarkers(std::set<int> symbols)
{
    selectedMarkers = std::move(symbols);
    emit configurationChangedFromUserInput();
}

void TCyclopediaMapCharacterConfigurationStorage::select(const TSelection& newSelection)
{
    selection = newSelection;
    emit configurationChangedFromUserInput();
}

}
