#pragma once

#include "appearances/outfitconfiguration.h"
#include "shared/colors.h"

#include <memory>
#include <QColor>
#include <QObject>
#include <QPoint>
#include <QRect>
#include <QSize>

namespace velmo::appearances {
class TAppearanceInstance;
}

/// What QML documents ask a renderer item to draw outside the map: an object or an outfit. The renderer answers with
/// the size and the outlines of the picture.
namespace velmo::qmlcomponents {

/// What all descriptions have in common.
class TAppearanceInstanceInfoQmlType : public QObject {
    Q_OBJECT
    Q_PROPERTY(int typeid READ typeID WRITE setTypeID NOTIFY typeIDChanged)
    Q_PROPERTY(QPoint position READ position WRITE setPosition NOTIFY positionChanged)
    Q_PROPERTY(QPoint shift READ shift NOTIFY shiftChanged)
    Q_PROPERTY(QSize spriteSize READ spriteSize NOTIFY spriteSizeChanged)
    Q_PROPERTY(QRect boundingRect READ boundingRect NOTIFY spriteSizeChanged)
    Q_PROPERTY(float calculatedScaleFactorForZoom READ calculatedScaleFactorForZoom NOTIFY spriteSizeChanged)

public:
    enum EAppearanceInstanceKind { ObjectInstance = 0, OutfitInstance = 1 };

    using QObject::QObject;

    virtual int getAppearanceInstanceKind() const = 0;

    int typeID() const { return type; }
    void setTypeID(int typeID);

    /// In pixels of the renderer, 32 for a field.
    QPoint position() const { return place; }
    void setPosition(const QPoint& position);

    // Written by the renderer.
    QPoint shift() const { return pictureShift; }
    void setShift(const QPoint& shift);
    QSize spriteSize() const { return size; }
    QRect boundingRect() const { return outline; }
    void setSpriteSize(const QSize& spriteSize, const QRect& boundingRect);

    /// How far the visible part can be enlarged before it fills the picture; 0 while that is unknown.
    float calculatedScaleFactorForZoom() const;

    /// The key under which the renderer keeps the instance that it made for this description.
    quint32 instanceIdentifier = 0;

signals:
    void typeIDChanged();
    void spriteSizeChanged();
    void positionChanged();
    /// A renderer builds the instance anew.
    void appearanceInstancePropertyChanged();
    void drawOnlySilhouetteChanged();
    void shiftChanged();

private:
    int type = 0;
    QPoint place;
    QSize size;
    QRect outline;
    QPoint pictureShift;
};

class TObjectAppearanceInstanceInfoQmlType : public TAppearanceInstanceInfoQmlType {
    Q_OBJECT
    Q_PROPERTY(int cumulativeCount READ cumulativeCount WRITE setCumulativeCount NOTIFY propertyChanged)
    Q_PROPERTY(ELiquidType liquidType READ liquidType WRITE setLiquidType NOTIFY propertyChanged)
    Q_PROPERTY(EHookDirection hookDirection READ hookDirection WRITE setHookDirection NOTIFY propertyChanged)

public:
    enum class ELiquidType : quint8 {
        EMPTY,
        WATER,
        WINE,
        BEER,
        MUD,
        BLOOD,
        SLIME,
        OIL,
        URINE,
        MILK,
        MANAFLUID,
        LIFEFLUID,
        LEMONADE,
        RUM,
        FRUIT_JUICE,
        COCONUT_MILK,
        MEAD,
        TEA,
        INK,
        _ELiquidType_AfterLast
    };
    Q_ENUM(ELiquidType)

    enum class EHookDirection { NONE, SOUTH, EAST, _EHookDirection_AfterLast };
    Q_ENUM(EHookDirection)

    using TAppearanceInstanceInfoQmlType::TAppearanceInstanceInfoQmlType;

    int getAppearanceInstanceKind() const override { return ObjectInstance; }

    int cumulativeCount() const { return count; }
    void setCumulativeCount(int cumulativeCount) { change(count, cumulativeCount); }
    ELiquidType liquidType() const { return liquid; }
    void setLiquidType(ELiquidType liquidType) { change(liquid, liquidType); }
    EHookDirection hookDirection() const { return hook; }
    void setHookDirection(EHookDirection hookDirection) { change(hook, hookDirection); }

signals:
    void propertyChanged();

private:
    template <typename T>
    void change(T& member, T value)
    {
        if (member == value)
            return;
        member = value;
        emit propertyChanged();
        emit appearanceInstancePropertyChanged();
    }

    int count = 0;
    ELiquidType liquid = ELiquidType::EMPTY;
    EHookDirection hook = EHookDirection::NONE;
};

/// Colours are those of the outfit palette; any other colour becomes its first one.
class TOutfitAppearanceInstanceQmlType : public TAppearanceInstanceInfoQmlType {
    Q_OBJECT
    Q_PROPERTY(QColor headColor READ headColor WRITE setHeadColor NOTIFY outfitConfigurationChanged)
    Q_PROPERTY(QColor torsoColor READ torsoColor WRITE setTorsoColor NOTIFY outfitConfigurationChanged)
    Q_PROPERTY(QColor legsColor READ legsColor WRITE setLegsColor NOTIFY outfitConfigurationChanged)
    Q_PROPERTY(QColor detailColor READ detailColor WRITE setDetailColor NOTIFY outfitConfigurationChanged)
    Q_PROPERTY(bool firstAddOn READ firstAddOn WRITE setFirstAddOn NOTIFY outfitConfigurationChanged)
    Q_PROPERTY(bool secondAddOn READ secondAddOn WRITE setSecondAddOn NOTIFY outfitConfigurationChanged)
    Q_PROPERTY(ECreatureLookDirection lookDirection READ lookDirection WRITE setLookDirection NOTIFY
                   outfitConfigurationChanged)
    Q_PROPERTY(bool moving READ moving WRITE setMoving NOTIFY movingChanged)
    Q_PROPERTY(bool mounted READ mounted WRITE setMounted NOTIFY mountedChanged)
    Q_PROPERTY(int movementSpeedInMillisecondsPerField READ movementSpeedInMillisecondsPerField WRITE
                   setMovementSpeedInMillisecondsPerField NOTIFY movingChanged)

public:
    enum class ECreatureLookDirection : quint8 { NORTH, EAST, SOUTH, WEST, _ECreatureLookDirection_AfterLast };
    Q_ENUM(ECreatureLookDirection)

    using TAppearanceInstanceInfoQmlType::TAppearanceInstanceInfoQmlType;

    int getAppearanceInstanceKind() const override { return OutfitInstance; }

    QColor headColor() const { return shared::outfitColorFromIndex(head); }
    void setHeadColor(const QColor& color) { changeColor(head, color); }
    QColor torsoColor() const { return shared::outfitColorFromIndex(torso); }
    void setTorsoColor(const QColor& color) { changeColor(torso, color); }
    QColor legsColor() const { return shared::outfitColorFromIndex(legs); }
    void setLegsColor(const QColor& color) { changeColor(legs, color); }
    QColor detailColor() const { return shared::outfitColorFromIndex(detail); }
    void setDetailColor(const QColor& color) { changeColor(detail, color); }

    /// Colours and add-ons at once.
    appearances::TOutfitConfiguration outfitConfiguration() const
    {
        return {head, torso, legs, detail, hasFirstAddOn, hasSecondAddOn};
    }
    void setOutfitConfiguration(const appearances::TOutfitConfiguration& configuration);

    bool firstAddOn() const { return hasFirstAddOn; }
    void setFirstAddOn(bool worn)
    {
        change(hasFirstAddOn, worn, &TOutfitAppearanceInstanceQmlType::outfitConfigurationChanged);
    }
    bool secondAddOn() const { return hasSecondAddOn; }
    void setSecondAddOn(bool worn)
    {
        change(hasSecondAddOn, worn, &TOutfitAppearanceInstanceQmlType::outfitConfigurationChanged);
    }
    ECreatureLookDirection lookDirection() const { return direction; }
    void setLookDirection(ECreatureLookDirection lookDirection)
    {
        change(direction, lookDirection, &TOutfitAppearanceInstanceQmlType::outfitConfigurationChanged);
    }
    bool moving() const { return isMoving; }
    void setMoving(bool moving) { change(isMoving, moving, &TOutfitAppearanceInstanceQmlType::movingChanged); }
    bool mounted() const { return isMounted; }
    void setMounted(bool mounted) { change(isMounted, mounted, &TOutfitAppearanceInstanceQmlType::mountedChanged); }
    int movementSpeedInMillisecondsPerField() const { return millisecondsPerField; }
    void setMovementSpeedInMillisecondsPerField(int milliseconds)
    {
        change(millisecondsPerField, milliseconds, &TOutfitAppearanceInstanceQmlType::movingChanged);
    }

signals:
    void outfitConfigurationChanged();
    void movingChanged();
    void mountedChanged();

private:
    using TSignal = void (TOutfitAppearanceInstanceQmlType::*)();

    template <typename T>
    void change(T& member, T value, TSignal signal)
    {
        if (member == value)
            return;
        member = value;
        emit(this->*signal)();
    }
    void changeColor(quint8& index, const QColor& color);

    quint8 head = 0;
    quint8 torso = 0;
    quint8 legs = 0;
    quint8 detail = 0;
    bool hasFirstAddOn = false;
    bool hasSecondAddOn = false;
    ECreatureLookDirection direction = ECreatureLookDirection::SOUTH;
    bool isMoving = false;
    int millisecondsPerField = 1000;
    bool isMounted = false;
};

/// What an appearance instance, which may be missing, gives for the properties of an object description.
namespace ObjectAppearanceInstanceInfoQmlType {

/// 1 for anything but a stack.
int getQmlAmount(const std::shared_ptr<const appearances::TAppearanceInstance>& instance);
TObjectAppearanceInstanceInfoQmlType::ELiquidType
getQmlLiquidType(const std::shared_ptr<const appearances::TAppearanceInstance>& instance);
TObjectAppearanceInstanceInfoQmlType::EHookDirection
getQmlHookDirection(const std::shared_ptr<const appearances::TAppearanceInstance>& instance);

}

}
