#pragma once

#include "renderer/spritetexturecache.h"

#include <mutex>
#include <QObject>
#include <QPointer>
#include <vector>

class QQuickItem;
class QQuickWindow;

namespace velmo::input {
class IGameAction;
}
namespace velmo::sprites {
class TSpriteResolver;
}

namespace velmo::renderer {

/// Makes one texture for each sprite that is drawn in a window. Items find it as a property of their root context and
/// ask it while they update their paint node.
class TSpriteTextureProvider : public QObject {
    Q_OBJECT

public:
    static constexpr char ContextProperty[] = "SpriteTextureProvider";

    /// Null when the item's engine has none.
    static TSpriteTextureProvider* of(const QQuickItem& item);

    TSpriteTextureProvider(QQuickWindow* window, std::shared_ptr<sprites::TSpriteResolver> spriteResolver);
    ~TSpriteTextureProvider() override;

    bool isSoftwareRenderer() const { return softwareRenderer; }

    /// Empty while the sprite's sheet isn't decoded: ask again in a later frame.
    TSpriteTexturePointer getOrCreateTexture(const sprites::ISpriteIdentifier& identifier);
    /// Made anew at every call, past the cache. The enlargement counts into its rectangles' sizes, not their places.
    TSpriteTexturePointer createTexture(const sprites::ISpriteIdentifier& identifier, int enlargement = 1,
                                        Qt::TransformationMode mode = Qt::FastTransformation);

public slots:
    void onBeforeRenderNewFrame();
    /// Forgets the texture of a picture that has changed.
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void removeOutdatedTextures();

    QPointer<QQuickWindow> window;
    std::shared_ptr<sprites::TSpriteResolver> spriteResolver;
    const bool softwareRenderer;
    TSpriteTextureCache cache;
    /// They wait for the thread that renders, which alone may touch the cache.
    std::vector<std::unique_ptr<sprites::ISpriteIdentifier>> outdated;
    std::mutex outdatedMutex;
};

}
