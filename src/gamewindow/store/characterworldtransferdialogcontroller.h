#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "store/storerecords.h"

namespace velmo::gamewindow {

/// Something that a character must not have or be to move, for documents.
class TQmlWorldTransferCondition : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool meetsCondition MEMBER meetsCondition CONSTANT)
    Q_PROPERTY(QString conditionText MEMBER conditionText CONSTANT)

public:
    TQmlWorldTransferCondition(bool meetsCondition, const QString& text, QObject* parent)
        : QObject(parent), meetsCondition(meetsCondition), conditionText(text)
    {
    }

private:
    const bool meetsCondition;
    const QString conditionText;
};

/// A world to move to, for documents.
class TQmlTargetWorld : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString worldName READ worldName CONSTANT)
    /// With its kind of PvP, and what keeps the character out of it.
    Q_PROPERTY(QString detailedWorldName READ detailedWorldName CONSTANT)
    Q_PROPERTY(bool premiumOnly READ premiumOnly CONSTANT)
    Q_PROPERTY(bool lockedForTransfer READ lockedForTransfer CONSTANT)

public:
    TQmlTargetWorld(store::TWorldTransferInformation::TTargetWorld world, QObject* parent)
        : QObject(parent), world(std::move(world))
    {
    }

    const QString& worldName() const { return world.worldName; }
    QString detailedWorldName() const;
    bool premiumOnly() const { return world.premiumOnly; }
    bool lockedForTransfer() const { return world.lockedForTransfer; }

private:
    const store::TWorldTransferInformation::TTargetWorld world;
};

/// Tells whether the character can move to another world, and asks to which one.
class TCharacterWorldTransferDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString characterName MEMBER characterName CONSTANT)
    Q_PROPERTY(bool isExpressWorldTransfer READ isExpressWorldTransfer CONSTANT)
    Q_PROPERTY(QList<QObject*> conditions MEMBER conditions CONSTANT)
    Q_PROPERTY(QList<QObject*> worlds MEMBER worlds CONSTANT)
    Q_PROPERTY(bool canTransfer READ canTransfer CONSTANT)

public:
    using TDialogControllerBase::TDialogControllerBase;
    ~TCharacterWorldTransferDialogController() override { destroyItems(); }

    void showDialog(store::TOfferID offerId, const QString& character,
                    const store::TWorldTransferInformation& information);
    void close() override;
    void ensureItemCreated() override { createItems("qrc:/qml/CharacterWorldTransferDialog.qml"); }

    bool isExpressWorldTransfer() const { return information.isExpressWorldTransfer; }
    bool canTransfer() const;

public slots:
    void requestClose() { close(); }
    /// Does nothing without a world.
    void requestWorldTransfer(const QString& TargetWorld);

signals:
    void targetWorldConfirmed(velmo::store::TOfferID OfferIDForWorldChange, const QString& WorldName);

private:
    store::TOfferID offerId = 0;
    store::TWorldTransferInformation information;
    QString characterName;
    QList<QObject*> conditions;
    QList<QObject*> worlds;
};

}
