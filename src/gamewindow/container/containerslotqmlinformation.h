#pragma once

#include "container/containerrenderprovider.h"
#include "qmlcomponents/objectlook.h"

#include <QObject>

namespace velmo::gamewindow {

/// One slot as a document reads it. It announces only what has changed.
class TContainerSlotQmlInformation : public QObject {
    Q_OBJECT
    Q_PROPERTY(int slotID READ slotID NOTIFY slotIDChanged)
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look READ look NOTIFY appearanceChanged)
    Q_PROPERTY(QString text READ text NOTIFY textChanged)
    Q_PROPERTY(bool acceptsDrop READ acceptsDrop NOTIFY acceptsDropChanged)
    Q_PROPERTY(bool isUpdatable READ isUpdatable NOTIFY isUpdatableChanged)
    Q_PROPERTY(QString backgroundImage MEMBER backgroundImage CONSTANT)
    Q_PROPERTY(int tutorialMarkerID READ tutorialMarkerID NOTIFY tutorialMarkerIDChanged)
    Q_PROPERTY(QString lootContainerTooltip READ lootContainerTooltip NOTIFY lootContainerTooltipChanged)

public:
    /// The background image is what the slot shows while it is free.
    explicit TContainerSlotQmlInformation(const QString& backgroundImage = {}, QObject* parent = nullptr);

    void setSlotData(const container::TContainerSlotData& newData);

    int slotID() const { return data.slotId; }
    qmlcomponents::TObjectLook look() const { return qmlcomponents::TObjectLook(data.object); }
    QString text() const { return data.text; }
    bool acceptsDrop() const { return data.acceptsDrop; }
    bool isUpdatable() const { return data.isUpdatable; }
    int tutorialMarkerID() const { return data.tutorialMarkerId; }
    QString lootContainerTooltip() const { return data.lootContainerTooltip; }

signals:
    void slotIDChanged();
    void textChanged();
    void appearanceChanged();
    void acceptsDropChanged();
    void isUpdatableChanged();
    void tutorialMarkerIDChanged();
    void lootContainerTooltipChanged();

private:
    container::TContainerSlotData data;
    QString backgroundImage;
};

}
