#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontext.h"

#include <QPointer>

namespace velmo::cyclopedia {
struct TStaticHouseInformation;
}
namespace velmo::game {
class IGameSession;
class TGameWorldVolumeStorage;
}
namespace velmo::qmlcomponents {
class TWorldMapCameraViewportQmlType;
}
namespace velmo::worldmap {
class TWorldMapQuickItem;
}

namespace velmo::gamewindow {

/// A look at a house from afar: its fields as the client's own data has them, without whoever is there. The document
/// brings the map that draws them and the camera that the player moves.
class THousePreview : public QObject {
    Q_OBJECT
    Q_PROPERTY(int maximumHouseLayer MEMBER lowestFloor NOTIFY restrictingLayersChanged)
    Q_PROPERTY(int minimumHouseLayer MEMBER highestFloor NOTIFY restrictingLayersChanged)

public:
    THousePreview();
    ~THousePreview() override;

    /// Shows nothing until a house is chosen.
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    /// As it is seen from centreOf.
    void showHouse(cyclopedia::THouseID house);
    static worldmap::TWorldMapSubfieldCoordinate centreOf(const cyclopedia::TStaticHouseInformation& house);

    // Where the camera looks. Without a document nothing happens.
    void readView(THousesInfoCyclopediaContext& context) const;
    void restoreView(const THousesInfoCyclopediaContext& context);

public slots:
    void setHouseWorldMapQuickItem(QObject* pWorldMap);
    void setHouseCameraViewport(QObject* pViewport);

signals:
    void restrictingLayersChanged();

private:
    void onHouseViewportChanged();

    std::unique_ptr<game::TGameWorldVolumeStorage> fields;
    QPointer<worldmap::TWorldMapQuickItem> worldMap;
    QPointer<qmlcomponents::TWorldMapCameraViewportQmlType> viewport;
    int highestFloor = 0;
    int lowestFloor = 0;
};

}
