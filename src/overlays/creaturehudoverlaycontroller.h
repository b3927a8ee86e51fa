#pragma once

#include "overlays/creaturehudrenderprovider.h"
#include "overlays/overlayitem.h"

#include <unordered_map>

namespace velmo::game {
class IGameSession;
}
namespace velmo::renderer {
class TWorldMapCamera;
}

namespace velmo::worldmap {

/// One creature's record as CreatureHUD.qml reads it. It is set in every frame and tells of changes only.
class TCreatureHUDQmlRenderInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ name NOTIFY layoutChanged)
    Q_PROPERTY(bool isOwnCharacter READ isOwnCharacter NOTIFY layoutChanged)
    Q_PROPERTY(bool showCreatureName READ showCreatureName NOTIFY layoutChanged)
    Q_PROPERTY(bool showHealthBar READ showHealthBar NOTIFY layoutChanged)
    Q_PROPERTY(bool showManaBar READ showManaBar NOTIFY layoutChanged)
    Q_PROPERTY(bool showManaShieldBar READ showManaShieldBar NOTIFY layoutChanged)
    Q_PROPERTY(bool showAsArc READ showAsArc NOTIFY layoutChanged)
    Q_PROPERTY(float scaleFactor MEMBER scaleFactor NOTIFY layoutChanged)
    /// From 0 to 1.
    Q_PROPERTY(double healthPercent READ healthPercent NOTIFY barsChanged)
    Q_PROPERTY(double manaPercent READ manaPercent NOTIFY barsChanged)
    Q_PROPERTY(double manaShieldPercent READ manaShieldPercent NOTIFY barsChanged)
    Q_PROPERTY(QColor healthColor MEMBER healthColor NOTIFY healthColorChanged)
    Q_PROPERTY(QStringList horizontalCreatureIcons READ horizontalCreatureIcons NOTIFY iconsChanged)
    Q_PROPERTY(QStringList verticalCreatureIcons READ verticalCreatureIcons NOTIFY iconsChanged)
    /// Each with an image, a value and showValue.
    Q_PROPERTY(QVariantList creatureOtherIcons READ creatureOtherIcons NOTIFY iconsChanged)

public:
    void setData(const TCreatureHUDData& newData, float newScaleFactor);

signals:
    void layoutChanged();
    void barsChanged();
    void healthColorChanged();
    void iconsChanged();

private:
    QString name() const { return data.name; }
    bool isOwnCharacter() const { return data.isOwnCharacter; }
    bool showCreatureName() const { return data.showName; }
    bool showHealthBar() const { return data.showHealthBar; }
    bool showManaBar() const { return data.showManaBar; }
    bool showManaShieldBar() const { return data.showManaShieldBar; }
    bool showAsArc() const { return data.showAsArc; }
    double healthPercent() const { return data.healthPercent / 100.0; }
    double manaPercent() const { return data.manaPercent / 100.0; }
    double manaShieldPercent() const { return data.manaShieldPercent / 100.0; }
    QStringList horizontalCreatureIcons() const { return data.icons.horizontalImageSources(); }
    QStringList verticalCreatureIcons() const { return data.icons.verticalImageSources(); }
    QVariantList creatureOtherIcons() const;

    TCreatureHUDData data;
    float scaleFactor = 1;
    QColor healthColor;
};

/// Keeps an item over the map for each creature that shall have a HUD, and moves it along with the creature.
class TCreatureHUDOverlayController {
public:
    /// The parent item covers the map. Throws std::runtime_error when the document has errors.
    explicit TCreatureHUDOverlayController(QQuickItem* parentItem);

    /// Removes the items of the last session.
    void initialize(const std::shared_ptr<game::IGameSession>& session);
    /// Once per frame.
    void refreshCreatureHUDs();

private:
    struct TCreatureHUDController {
        TCreatureHUDQmlRenderInfo info;
        std::optional<TOverlayItem> item;
        bool isInView = false;
    };

    const QPointer<QQuickItem> parentItem;
    const std::unique_ptr<QQmlComponent> document;
    std::shared_ptr<TCreatureHUDRenderProvider> provider;
    std::shared_ptr<renderer::TWorldMapCamera> camera;
    /// By creature.
    std::unordered_map<quint32, TCreatureHUDController> huds;
};

}
