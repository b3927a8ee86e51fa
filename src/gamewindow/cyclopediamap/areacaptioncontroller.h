#pragma once

#include "cyclopedia/mapitems.h"
#include "qmlcomponents/quickitems.h"

#include <QPointer>
#include <QQuickItem>

class QQmlComponent;

namespace velmo::cyclopedia {

/// Names an area or a sub-area of the encyclopedia's map.
struct TAreaData {
    bool isArea = false;
    quint16 id = 0;

    auto operator<=>(const TAreaData&) const = default;
};

}

namespace velmo::qmlcomponents {

/// The name of an area or a sub-area on the map. Its item is made over several frames and goes with it.
class TAreaCaptionController : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString caption MEMBER caption NOTIFY propertyChanged)
    Q_PROPERTY(int numberOfImminentRaids READ getNumberOfImminentRaids NOTIFY propertyChanged)
    Q_PROPERTY(QString captionColor READ getCaptionColor NOTIFY propertyChanged)
    Q_PROPERTY(bool isImprovedRespawnActive READ isImprovedRespawnActive NOTIFY propertyChanged)

public:
    TAreaCaptionController(const cyclopedia::TAreaData& area, QQmlComponent& component, QQuickItem* mapItem);
    ~TAreaCaptionController() override;

    void show(const QString& name, const worldmap::TAreaCaptionLook& newLook, const QRect& place, qreal opacity);

    int getNumberOfImminentRaids() const { return look.imminentRaids; }
    QString getCaptionColor() const { return look.color.name(); }
    bool isImprovedRespawnActive() const { return look.hasImprovedRespawn; }

    Q_INVOKABLE void onHovered() {}
    Q_INVOKABLE void onClicked() { emit clicked(area); }

signals:
    void propertyChanged();
    void clicked(const velmo::cyclopedia::TAreaData& AreaData);

private:
    void updateItem();

    const cyclopedia::TAreaData area;
    QQuickItem* const mapItem;
    TQmlIncubatorWithCallbackOnReady incubator;
    QPointer<QQuickItem> item;
    QString caption;
    worldmap::TAreaCaptionLook look;
    QRect place;
    qreal opacity = 0;
};

}
