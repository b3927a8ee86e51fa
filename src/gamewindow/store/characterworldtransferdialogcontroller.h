#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/qmlrows.h"
#include "store/storerecords.h"

namespace velmo::gamewindow {

/// Something that a character must not have or be to move, for documents.
class TQmlWorldTransferCondition : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool meetsCondition MEMBER meetsCondition CONSTANT)
    Q_PROPERTY(QString conditionText MEMBER conditionText CONSTANT)

public:
    TQmlWorldTransferCondition(bool meetsCondition, const QString& text)
        : meetsCondition(meetsCondition), conditionText(text)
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
    explicit TQmlTargetWorld(store::TWorldTransferInformation::TTargetWorld world) : world(std::move(world)) {}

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
    Q_PROPERTY(QList<QObject*> conditions READ getConditions CONSTANT)
    Q_PROPERTY(QList<QObject*> worlds READ getWorlds CONSTANT)
    Q_PROPERTY(bool canTransfer READ canTransfer CONSTANT)

public:
    using TDialogControllerBase::TDialogControllerBase;
    ~TCharacterWorldTransferDialogController() override { destroyItems(); }

    void showDialog(store::TOfferID offerId, const QString& character,
                    const store::TWorldTransferInformation& information);
    void close() override;
    void ensureItemCreated() override { createItems("qrc:/qml/CharacterWorldTransferDialog.qml"); }

    QList<QObject*> getConditions() const { return listOf(conditions); }
    QList<QObject*> getWorlds() const { return listOf(worlds); }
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
    TQmlRows<TQmlWorldTransferCondition> conditions;
    TQmlRows<TQmlTargetWorld> worlds;
};

}
