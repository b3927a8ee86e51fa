#pragma once

#include "overlays/numericaleffectrenderprovider.h"
#include "overlays/overlayitem.h"

#include <map>

namespace velmo::game {
class IGameSession;
}

namespace velmo::worldmap {

/// The numbers of one field as NumericalEffectsTemplate.qml reads them, the newest first. An index past the end has an
/// empty text.
class TNumericEffecstItemController : public QObject {
    Q_OBJECT
    Q_PROPERTY(int itemCount READ itemCount NOTIFY itemsChanged)

public:
    TNumericEffecstItemController(QQmlComponent& document, QQuickItem& overlay);

    void show(QPoint position, std::vector<effects::TNumericalEffectDisplayItem> newItems);
    void hide() { item.setVisible(false); }

    int itemCount() const { return int(items.size()); }
    Q_INVOKABLE QString getTextForIndex(uint index) const
    {
        return index < items.size() ? QString::number(items[index].value) : QString();
    }
    Q_INVOKABLE QColor getColorForIndex(uint index) const
    {
        return index < items.size() ? items[index].color : QColor();
    }
    Q_INVOKABLE double getEffectPercentForIndex(uint index) const
    {
        return index < items.size() ? items[index].progress : 0;
    }

signals:
    /// A number came, went or grew.
    void itemsChanged();
    /// In every frame that shows the numbers.
    void moved();

private:
    std::vector<effects::TNumericalEffectDisplayItem> items;
    TOverlayItem item;
};

/// Lies over the map and shows the numbers that rise from its fields, such as damage and healing.
class TNumericalEffectOverlayQuickItem : public QQuickItem {
    Q_OBJECT

public:
    using QQuickItem::QQuickItem;

    /// Removes the numbers of the last session. Throws std::runtime_error when the document has errors.
    void initialize(std::shared_ptr<game::IGameSession> newSession);
    /// Once per frame.
    void updateEffectItems();

private:
    using TFieldItems = std::map<TWorldMapCoordinate, TNumericEffecstItemController>;

    TNumericEffecstItemController& itemFor(const TWorldMapCoordinate& field);

    std::shared_ptr<game::IGameSession> session;
    std::unique_ptr<QQmlComponent> document;
    TFieldItems fieldItems;
    /// Hidden until numbers rise from some field again: to make new ones takes long.
    std::vector<TFieldItems::node_type> spareItems;
};

}
