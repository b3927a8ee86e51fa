#pragma once

#include <QObject>

namespace velmo::container {

/// A slot that shows a type of objects with the amount that the player is choosing.
class TQMLItemSlotData : public QObject {
    Q_OBJECT
    Q_PROPERTY(int typeID READ getTypeID NOTIFY typeIDchanged)
    Q_PROPERTY(int displayTypeID READ getDisplayTypeID NOTIFY typeIDchanged)
    Q_PROPERTY(int cumulativeCount READ getCumulativeCount NOTIFY countChanged)
    Q_PROPERTY(QString countString READ getCountString NOTIFY countChanged)
    Q_PROPERTY(QString tooltipString READ getTooltipString NOTIFY countChanged)
    Q_PROPERTY(QString lootvalueImageSourceUnderItem READ getImageUnderItem NOTIFY lootvalueCategoryChanged)
    Q_PROPERTY(QString lootvalueImageSourceOverItem READ getImageOverItem NOTIFY lootvalueCategoryChanged)

public:
    TQMLItemSlotData(quint16 typeId, quint32 count, const QString& name = {}, QObject* parent = nullptr);

    quint16 getTypeID() const { return typeId; }
    /// The type whose picture stands for it; its own at first.
    quint16 getDisplayTypeID() const { return displayTypeId; }
    void setDisplayTypeID(quint16 id);
    QString getName() const { return name; }

    quint32 getCount() const { return count; }
    void setCount(quint32 newCount);
    /// For the picture of a stack: at most 255.
    int getCumulativeCount() const;
    QString getCountString() const;
    QString getTooltipString() const;

    // They tell what the object is worth.
    QString getImageUnderItem() const { return imageUnderItem; }
    QString getImageOverItem() const { return imageOverItem; }
    void setLootvalueImages(const QString& underItem, const QString& overItem);

signals:
    void typeIDchanged();
    void countChanged();
    void lootvalueCategoryChanged();

private:
    const quint16 typeId;
    quint16 displayTypeId;
    quint32 count;
    const QString name;
    QString imageUnderItem;
    QString imageOverItem;
};

}
