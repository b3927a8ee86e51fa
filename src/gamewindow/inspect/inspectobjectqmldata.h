#pragma once

#include "game/inspectobjectdata.h"
#include "qmlcomponents/objectlook.h"

#include <QColor>
#include <QObject>

namespace velmo::gamewindow {

/// An inspected object, or the look of an inspected player, as documents read it. Its name is the objectName.
class TInspectObjectQMLData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString objectInformation MEMBER objectInformation CONSTANT)
    Q_PROPERTY(QString textOnSprite MEMBER textOnSprite CONSTANT)
    Q_PROPERTY(QStringList imbumentIcons MEMBER imbumentIcons CONSTANT)
    Q_PROPERTY(QString backgroundImageUrl MEMBER backgroundImageUrl CONSTANT)
    Q_PROPERTY(QString clipboardReadyText READ getClipboardReadyText CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look MEMBER look CONSTANT)
    Q_PROPERTY(QColor headColor MEMBER headColor CONSTANT)
    Q_PROPERTY(QColor torsoColor MEMBER torsoColor CONSTANT)
    Q_PROPERTY(QColor legsColor MEMBER legsColor CONSTANT)
    Q_PROPERTY(QColor detailColor MEMBER detailColor CONSTANT)
    Q_PROPERTY(bool firstAddOn MEMBER firstAddOn CONSTANT)
    Q_PROPERTY(bool secondAddOn MEMBER secondAddOn CONSTANT)

public:
    /// An entry without an object.
    explicit TInspectObjectQMLData(int inventorySlot);
    explicit TInspectObjectQMLData(const game::TInspectObjectData& object);

    QString getClipboardReadyText() const { return clipboardReadyText; }

private:
    void describeLook(const std::shared_ptr<const appearances::TAppearanceInstance>& instance);

    /// The details as a table in rich text.
    QString objectInformation;
    QString textOnSprite;
    QStringList imbumentIcons;
    QString backgroundImageUrl;
    QString clipboardReadyText;

    qmlcomponents::TObjectLook look;

    // Only of an outfit that can be coloured.
    QColor headColor;
    QColor torsoColor;
    QColor legsColor;
    QColor detailColor;
    bool firstAddOn = false;
    bool secondAddOn = false;
};

/// An entry for each slot in which something can be worn, then the character itself. Nothing for no objects.
std::vector<std::unique_ptr<TInspectObjectQMLData>>
makeCharacterEntries(const std::vector<game::TInspectObjectData>& objects);

}
