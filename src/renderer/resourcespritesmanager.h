#pragma once

#include <map>
#include <memory>
#include <QObject>
#include <QRect>

namespace velmo::renderer {
class TSpriteScenegraphDrawCommand;
}

namespace velmo::sprites {

enum class EResourceSprite {
    MinimapMarkers = 2,
    Npc,
    PassageIdle,
    PassageSelected,
    PointOfInterest,
    Raid,
    Player,
    HouseStatus
};

/// The icons of the image bundle that maps draw among their sprites, and where they stand when centred on a point.
class TResourceSpritesManager : public QObject {
    Q_OBJECT

public:
    static constexpr char ContextProperty[] = "ResourceSpritesManager";

    /// Registers all that EResourceSprite names; the image bundle must be loaded.
    explicit TResourceSpritesManager(QObject* parent = nullptr);

    /// The images of minimap markers and house states are rows of pictures, each as wide as it is high; any other is
    /// one picture. One that can't be read has no size.
    void registerResourceImage(const QString& path, EResourceSprite id);

    // These throw std::out_of_range for an id that isn't registered.
    const QString& getPath(EResourceSprite id) const;
    /// Of one picture.
    QRect getSpriteRectCenteredAt(EResourceSprite id, QPointF center) const;

    /// Draws a part of any image, registered or not.
    static std::unique_ptr<renderer::TSpriteScenegraphDrawCommand>
    createImageResourceSpriteDrawCommand(const QString& path, const QRect& source, QPointF center);

private:
    struct TImage {
        QString path;
        QSize size;
    };

    std::map<EResourceSprite, TImage> images;
};

}
