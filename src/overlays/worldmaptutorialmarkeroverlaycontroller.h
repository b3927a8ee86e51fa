#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <map>
#include <QObject>
#include <QPointer>
#include <QQuickItem>

namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class IGameAction;
}
namespace velmo::renderer {
class TWorldMapCamera;
}

namespace velmo::worldmap {

/// Keeps an empty item over each field of the map that the tutorial has marked, for the tutorial's overlay to find.
class TWorldMapTutorialMarkerOverlayController : public QObject {
    Q_OBJECT

public:
    /// The item covers the map.
    explicit TWorldMapTutorialMarkerOverlayController(QQuickItem* overlayItem);

    /// The markers stay. Without a session they keep their places.
    void setSession(const std::shared_ptr<game::IGameSession>& session);

public slots:
    /// Once per frame.
    void update();
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    struct TMarker {
        TWorldMapCoordinate field;
        /// Null until there is a camera. The overlay item owns it.
        QPointer<QQuickItem> item;
    };

    QQuickItem* createItem(int markerId) const;
    void removeAllMarkers();

    const QPointer<QQuickItem> overlayItem;
    std::shared_ptr<renderer::TWorldMapCamera> camera;
    /// By the marker's number.
    std::map<int, TMarker> markers;
};

}
