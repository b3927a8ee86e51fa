#pragma once

#include <memory>
#include <QQuickItem>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
}

namespace velmo::qmlcomponents {

/// Shows one picture of an instance that lives elsewhere, such as a creature in the battle list: centred, and made
/// smaller when it doesn't fit. To show something by its type there is TAppearanceInstanceRenderer.
class TAppearanceInstanceSpriteViewerQuickItem : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool filled READ filled NOTIFY filledChanged)
    Q_PROPERTY(bool smoothTextureFiltering READ smoothTextureFiltering WRITE setSmoothTextureFiltering NOTIFY
                   smoothTextureFilteringChanged)
    Q_PROPERTY(QVariant appearanceInstanceSpriteInfo READ appearanceInstanceSpriteInfo WRITE
                   setAppearanceInstanceSpriteInfo NOTIFY appearanceInstanceSpriteInfoQObjectWrapperChanged)
    Q_PROPERTY(int fixedScaleFactor MEMBER fixedScaleFactor NOTIFY fixedScaleFactorChanged)
    Q_PROPERTY(bool autoCenter MEMBER autoCenter NOTIFY autoCenterChanged)
    Q_PROPERTY(bool synchronousUpdate MEMBER synchronousUpdate NOTIFY synchronousUpdateChanged)

public:
    explicit TAppearanceInstanceSpriteViewerQuickItem(QQuickItem* parent = nullptr);

    bool filled() const { return spriteInfo != nullptr; }
    bool smoothTextureFiltering() const { return smoothFiltering; }
    void setSmoothTextureFiltering(bool smooth);
    /// Documents only pass the picture on; they can't read it back.
    static QVariant appearanceInstanceSpriteInfo() { return 0; }
    /// A shared pointer to a TAppearanceInstanceSpriteInfoWrapper; anything else shows nothing.
    void setAppearanceInstanceSpriteInfo(const QVariant& wrapper);

signals:
    void filledChanged();
    void appearanceInstanceSpriteInfoQObjectWrapperChanged();
    void smoothTextureFilteringChanged();
    void fixedScaleFactorChanged();
    void autoCenterChanged();
    void synchronousUpdateChanged();

protected:
    QSGNode* updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*) override;

private:
    /// 0 when none is asked for or none fits.
    int fittingScaleFactor(QSize source) const;
    /// Where the texture goes when the source, a part of its picture, is fitted into the item.
    QRect placeTexture(const QRect& texture, const QRect& source) const;

    std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo> spriteInfo;
    bool smoothFiltering = false;
    /// From 1 on: enlarges by this number, or by the largest below it that fits.
    int fixedScaleFactor = -1;
    /// Centres the sprite's body instead of its whole picture.
    bool autoCenter = true;
    /// Shows a new picture in the frame that is being prepared instead of in the next one.
    bool synchronousUpdate = false;
};

}
