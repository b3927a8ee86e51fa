#pragma once

#include "qmlcomponents/appearanceinstanceqmltypes.h"
#include "qmlcomponents/appearanceinstancerendererbase.h"

#include <QQmlListProperty>

namespace velmo::qmlcomponents {

/// Draws objects and outfits at places of a little world of its own, a later one over an earlier one.
class TAppearanceInstanceRenderer : public TAppearanceInstanceRendererBase {
    Q_OBJECT
    Q_PROPERTY(QQmlListProperty<velmo::qmlcomponents::TAppearanceInstanceInfoQmlType> appearanceInstances READ
                   appearanceInstances)
    Q_PROPERTY(QPoint cameraPosition READ cameraPosition WRITE setCameraPosition NOTIFY rendererChanged)
    Q_PROPERTY(bool center READ center WRITE setCenter NOTIFY rendererChanged)

public:
    using TAppearanceInstanceRendererBase::TAppearanceInstanceRendererBase;

    /// The list owns none of them; one that is destroyed leaves it.
    QQmlListProperty<TAppearanceInstanceInfoQmlType> appearanceInstances();
    /// What lies in the item's top-left corner, unless the picture is centred.
    QPoint cameraPosition() const { return corner; }
    void setCameraPosition(QPoint position) { changeLayout(corner, position); }
    bool center() const { return centered; }
    void setCenter(bool center) { changeLayout(centered, center); }

    /// A description for appearanceInstances, and a child of the item; null for an unknown race and before completion.
    Q_INVOKABLE velmo::qmlcomponents::TAppearanceInstanceInfoQmlType* createAppearanceInstanceByRaceID(int RaceID);
    Q_INVOKABLE QString getRaceName(int RaceID) const;

signals:
    void appearancesChanged(velmo::qmlcomponents::TAppearanceInstanceRenderer* pAppearanceInstanceRenderer);

protected:
    QList<TAppearanceInstanceInfoQmlType*> getAppearanceInstanceInfos() override { return infos; }
    void layoutAppearanceInstances() override;

private:
    void appendInfo(TAppearanceInstanceInfoQmlType* info);
    void clearInfos();
    void onInfosChanged();

    QList<TAppearanceInstanceInfoQmlType*> infos;
    QPoint corner;
    bool centered = false;
};

/// Draws one object as it looks in a slot: without its shift, and made smaller when it doesn't fit.
class TSingleObjectAppearanceInstanceRenderer : public TAppearanceInstanceRendererBase {
    Q_OBJECT
    Q_PROPERTY(int typeid READ typeID WRITE setTypeID NOTIFY typeIDChanged)
    Q_PROPERTY(int cumulativeCount READ cumulativeCount WRITE setCumulativeCount NOTIFY propertyChanged)
    Q_PROPERTY(int liquidType READ liquidType WRITE setLiquidType NOTIFY propertyChanged)
    Q_PROPERTY(int hookDirection READ hookDirection WRITE setHookDirection NOTIFY propertyChanged)

public:
    explicit TSingleObjectAppearanceInstanceRenderer(QQuickItem* parent = nullptr);

    int typeID() const { return info.typeID(); }
    void setTypeID(int typeID) { info.setTypeID(typeID); }
    int cumulativeCount() const { return info.cumulativeCount(); }
    void setCumulativeCount(int count) { info.setCumulativeCount(count); }
    /// These two are enumerators of ObjectAppearanceInstance.
    int liquidType() const { return int(info.liquidType()); }
    void setLiquidType(int liquid) { info.setLiquidType(TInfo::ELiquidType(liquid)); }
    int hookDirection() const { return int(info.hookDirection()); }
    void setHookDirection(int direction) { info.setHookDirection(TInfo::EHookDirection(direction)); }

signals:
    void typeIDChanged();
    void propertyChanged();

protected:
    QList<TAppearanceInstanceInfoQmlType*> getAppearanceInstanceInfos() override { return {&info}; }
    void layoutAppearanceInstances() override;

private:
    using TInfo = TObjectAppearanceInstanceInfoQmlType;

    TInfo info;
};

}
