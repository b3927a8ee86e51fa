#pragma once

#include "renderer/drawcommandsrendererquickitem.h"

#include <memory>
#include <vector>

namespace velmo::appearances {
class TAppearanceInstance;
class TAppearanceInstanceGenericStorage;
struct TAppearanceInstanceSpriteDrawCommandInfo;
}

namespace velmo::qmlcomponents {

class TAppearanceInstanceInfoQmlType;

/// What the items have in common that draw objects and outfits by their descriptions: they make instances of these and
/// draw them by the rules of the map. However many of their properties change in a frame, they do so once.
class TAppearanceInstanceRendererBase : public TScenegraphDrawCommandsRendererQuickItem {
    Q_OBJECT
    Q_PROPERTY(QRect completeBoundingRect READ completeBoundingRect NOTIFY completeBoundingRectChanged)
    Q_PROPERTY(
        bool smoothTextureFiltering READ smoothTextureFiltering WRITE setSmoothTextureFiltering NOTIFY rendererChanged)
    Q_PROPERTY(bool animated READ animated WRITE setAnimated NOTIFY rendererChanged)
    Q_PROPERTY(float scaleFactor READ scaleFactor WRITE setScaleFactor NOTIFY rendererChanged)
    Q_PROPERTY(bool rendererSupportsGraphicEffects READ rendererSupportsGraphicEffects CONSTANT)

public:
    explicit TAppearanceInstanceRendererBase(QQuickItem* parent = nullptr);
    ~TAppearanceInstanceRendererBase() override;

    /// Around all that is drawn, in pixels of the item's little world.
    QRect completeBoundingRect() const { return boundingRect; }
    bool smoothTextureFiltering() const { return smoothFiltering; }
    void setSmoothTextureFiltering(bool smooth) { changeLayout(smoothFiltering, smooth); }
    bool animated() const { return isAnimated; }
    void setAnimated(bool animated);
    float scaleFactor() const { return scale; }
    void setScaleFactor(float factor) { changeLayout(scale, factor); }
    static bool rendererSupportsGraphicEffects();

    /// After a change of a description that the item doesn't notice: a type, a place, anything of an outfit.
    Q_INVOKABLE void refreshAppearanceInstances() { rebuildAppearanceInstances(); }

    const renderer::IScenegraphDrawCommand* getDrawCommands() override { return rootCommand.get(); }

signals:
    void rendererChanged();
    void completeBoundingRectChanged();

protected:
    using TDrawEntries = std::vector<appearances::TAppearanceInstanceSpriteDrawCommandInfo>;

    virtual QList<TAppearanceInstanceInfoQmlType*> getAppearanceInstanceInfos() = 0;
    /// Ends with showEntries, unless there is nothing to draw.
    virtual void layoutAppearanceInstances() = 0;

    void scheduleLayout();
    void scheduleRebuild();
    template <typename T>
    void changeLayout(T& member, T value)
    {
        if (member == value)
            return;
        member = value;
        scheduleLayout();
        emit rendererChanged();
    }

    /// Null before the item is complete, and in an engine without a manager of storages.
    const appearances::TAppearanceInstanceGenericStorage* getStorage() const { return storage.get(); }
    /// Nothing for a description of an unknown type.
    void appendDrawEntries(const TAppearanceInstanceInfoQmlType& info, TDrawEntries& entries) const;
    static QRect boundsOf(const TDrawEntries& entries);
    /// The point of the little world that must lie in the item's corner for the rectangle to be in its middle.
    QPoint cornerToCenter(const QRect& rect, float factor) const;
    void showEntries(const TDrawEntries& entries, const QRect& bounds, QPoint corner, float factor);

    void componentComplete() override;
    void geometryChanged(const QRectF& newGeometry, const QRectF& oldGeometry) override;
    void updatePolish() override;

private:
    void rebuildAppearanceInstances();

    std::unique_ptr<renderer::IScenegraphDrawCommand> rootCommand;
    std::shared_ptr<appearances::TAppearanceInstanceGenericStorage> storage;
    QRect boundingRect;
    bool smoothFiltering = false;
    bool isAnimated = false;
    float scale = 1;
    bool rebuildRequested = false;
    bool layoutRequested = false;
};

}
