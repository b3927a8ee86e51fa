#pragma once

#include "shared/colors.h"

#include <array>
#include <QObject>

namespace velmo::qmlcomponents {

/// The four colours of a character's outfit, as indices into the outfit palette and as colours.
class TOutfitColorQmlType : public QObject {
    Q_OBJECT
    Q_PROPERTY(QColor headColor READ headColor WRITE setHeadColor NOTIFY colorChanged)
    Q_PROPERTY(QColor torsoColor READ torsoColor WRITE setTorsoColor NOTIFY colorChanged)
    Q_PROPERTY(QColor legsColor READ legsColor WRITE setLegsColor NOTIFY colorChanged)
    Q_PROPERTY(QColor detailColor READ detailColor WRITE setDetailColor NOTIFY colorChanged)
    Q_PROPERTY(int headColorIndex READ headColorIndex WRITE setHeadColorIndex NOTIFY colorChanged)
    Q_PROPERTY(int torsoColorIndex READ torsoColorIndex WRITE setTorsoColorIndex NOTIFY colorChanged)
    Q_PROPERTY(int legsColorIndex READ legsColorIndex WRITE setLegsColorIndex NOTIFY colorChanged)
    Q_PROPERTY(int detailColorIndex READ detailColorIndex WRITE setDetailColorIndex NOTIFY colorChanged)

public:
    using QObject::QObject;

    QColor headColor() const { return color(Head); }
    void setHeadColor(const QColor& color) { setColor(Head, color); }
    QColor torsoColor() const { return color(Torso); }
    void setTorsoColor(const QColor& color) { setColor(Torso, color); }
    QColor legsColor() const { return color(Legs); }
    void setLegsColor(const QColor& color) { setColor(Legs, color); }
    QColor detailColor() const { return color(Detail); }
    void setDetailColor(const QColor& color) { setColor(Detail, color); }

    // Only the low 8 bits of an index count, and those above the palette mean its last colour.
    int headColorIndex() const { return indices[Head]; }
    void setHeadColorIndex(int index) { setIndex(Head, index); }
    int torsoColorIndex() const { return indices[Torso]; }
    void setTorsoColorIndex(int index) { setIndex(Torso, index); }
    int legsColorIndex() const { return indices[Legs]; }
    void setLegsColorIndex(int index) { setIndex(Legs, index); }
    int detailColorIndex() const { return indices[Detail]; }
    void setDetailColorIndex(int index) { setIndex(Detail, index); }

    Q_INVOKABLE void copyFrom(velmo::qmlcomponents::TOutfitColorQmlType* pOther);

signals:
    void colorChanged();

private:
    enum EPart { Head, Torso, Legs, Detail };

    QColor color(EPart part) const { return shared::outfitColorFromIndex(indices[part]); }
    void setColor(EPart part, const QColor& color) { setIndex(part, shared::outfitColorIndexOf(color)); }
    void setIndex(EPart part, int index);

    std::array<quint8, 4> indices = {};
};

/// Owned by the QML engine, which deletes it when no document holds it any more.
TOutfitColorQmlType* createOutfitColorQmlObject(int head, int torso, int legs, int detail);

}
