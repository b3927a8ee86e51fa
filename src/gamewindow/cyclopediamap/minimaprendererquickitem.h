#pragma once

#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"
#include "gamewindow/cyclopediamap/areacaptioncontroller.h"
#include "gamewindow/cyclopediamap/minimaprendererdrawcommandprovider.h"
#include "gamewindow/cyclopediamap/minimaprenderinfostorage.h"
#include "qmlcomponents/worldmapcameraqmltypes.h"
#include "renderer/drawcommandsrendererquickitem.h"
#include "shared/qtconnectionmanager.h"

#include <QQmlComponent>

namespace velmo::game {
class IGameSession;
}

namespace velmo::qmlcomponents {

/// The encyclopedia's world map, with names that can be clicked. Some of its properties belong to the character's
/// configuration, and can't be changed without a session.
class TMinimapRendererQuickItem : public TScenegraphDrawCommandsRendererQuickItem {
    Q_OBJECT
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapCameraQmlType* camera READ getCamera CONSTANT)
    Q_PROPERTY(bool showExploreOverlay READ getShowExploreOverlay WRITE setShowExploreOverlay NOTIFY propertyChanged)
    Q_PROPERTY(bool showAreaCaptions READ getShowAreaCaptions WRITE setShowAreaCaptions NOTIFY propertyChanged)
    Q_PROPERTY(bool showZones READ getShowZones WRITE setShowZones NOTIFY propertyChanged)
    Q_PROPERTY(int levelSeparator READ getLevelSeparator WRITE setLevelSeparator NOTIFY propertyChanged)
    Q_PROPERTY(bool showNPCMarkers READ getShowNPCMarkers WRITE setShowNPCMarkers NOTIFY propertyChanged)
    Q_PROPERTY(bool showPassages READ getShowPassages WRITE setShowPassages NOTIFY propertyChanged)
    Q_PROPERTY(bool showHouses READ getShowHouses WRITE setShowHouses NOTIFY propertyChanged)
    Q_PROPERTY(QVariantList minimapMarkersFilter READ getMinimapMarkersFilter WRITE setMinimapMarkersFilter NOTIFY
                   propertyChanged)
    Q_PROPERTY(EMinimapTileType tileType READ getTileType WRITE setTileType NOTIFY tileTypeChanged)
    Q_PROPERTY(EMinimapTileType userSelectedTileType READ getUserSelectedTileType WRITE setUserSelectedTileType NOTIFY
                   propertyChanged)

public:
    enum class EMinimapTileType { Satellite, Minimap, LocalMinimap, _EMinimapTileType_AfterLast };
    Q_ENUM(EMinimapTileType)
    using TConfiguration = cyclopedia::TCyclopediaMapCharacterConfigurationStorage;
    using ESwitch = TConfiguration::ESwitch;

    explicit TMinimapRendererQuickItem(QQuickItem* parent = nullptr);
    ~TMinimapRendererQuickItem() override;

    /// May be empty.
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    minimap::TMinimapRenderInfoStorage& getRenderInfos() { return renderInfos; }

    TWorldMapCameraQmlType* getCamera() { return &camera; }
    bool getShowExploreOverlay() const { return drawCommands.showExploreOverlay; }
    void setShowExploreOverlay(bool show);
    bool getShowAreaCaptions() const { return showAreaCaptions; }
    void setShowAreaCaptions(bool show);
    bool getShowZones() const { return drawCommands.showZones; }
    void setShowZones(bool show);
    EMinimapTileType getTileType() const { return EMinimapTileType(renderInfos.getTileType()); }
    void setTileType(EMinimapTileType type);

    // Of the character's configuration
    /// In percent.
    int getLevelSeparator() const;
    void setLevelSeparator(int percent);
    bool getShowNPCMarkers() const { return isOn(ESwitch::NpcMarkers); }
    void setShowNPCMarkers(bool show) { turn(ESwitch::NpcMarkers, show); }
    bool getShowPassages() const { return isOn(ESwitch::PassageMarkers); }
    void setShowPassages(bool show) { turn(ESwitch::PassageMarkers, show); }
    bool getShowHouses() const { return isOn(ESwitch::HouseMarkers); }
    void setShowHouses(bool show) { turn(ESwitch::HouseMarkers, show); }
    /// A boolean for each symbol.
    QVariantList getMinimapMarkersFilter() const;
    void setMinimapMarkersFilter(const QVariantList& shown);
    /// Satellite or Minimap.
    EMinimapTileType getUserSelectedTileType() const;
    void setUserSelectedTileType(EMinimapTileType type);

    void componentComplete() override;
    const renderer::IScenegraphDrawCommand* getDrawCommands() override;

public slots:
    /// The picture is made anew before the next frame.
    void onRenderInfosChanged();

signals:
    void propertyChanged();
    /// Apart from the others, since it follows the player's choice.
    void tileTypeChanged();
    void areaClicked(const velmo::cyclopedia::TAreaData& AreaData);

protected:
    void geometryChanged(const QRectF& newGeometry, const QRectF& oldGeometry) override;
    void updatePolish() override;

private:
    bool isOn(ESwitch which) const { return configuration && configuration->isOn(which); }
    void turn(ESwitch which, bool on);
    void applyConfiguration();
    void updateCaptions();

    minimap::TMinimapRenderInfoStorage renderInfos;
    TWorldMapCameraQmlType camera{renderInfos.getCamera()};
    minimap::TMinimapRendererScenegraphDrawCommandProvider drawCommands{renderInfos};
    std::shared_ptr<TConfiguration> configuration;
    shared::TQtConnectionManager sessionConnections;
    std::unique_ptr<QQmlComponent> captionTemplate;
    std::map<cyclopedia::TAreaData, std::unique_ptr<TAreaCaptionController>> captions;
    bool showAreaCaptions = true;
    bool needsRebuild = true;
};

}
