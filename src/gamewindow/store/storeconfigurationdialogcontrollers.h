#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/qmlrows.h"
#include "store/storerecords.h"

/// Small dialogs that ask what the store has to know before a purchase or a gift. They send nothing themselves.
namespace velmo::gamewindow {

/// The name and sex of a hireling.
class THirelingConfigurationDialogController : public TDialogControllerBase {
    Q_OBJECT

public:
    using TDialogControllerBase::TDialogControllerBase;

    void showDialog(store::TOfferID offerId);
    void ensureItemCreated() override { createItems("qrc:/qml/HirelingConfigurationDialog.qml"); }

public slots:
    void requestClose() { close(); }
    /// The sex is a TStoreVisualisation::EGender. Does nothing without a name.
    void requestHireling(const QString& HirelingName, int Sex);

signals:
    void hirelingConfigurationDone(velmo::store::TOfferID OfferIDForHireling, const QString& ChosenName, int ChosenSex);

private:
    store::TOfferID offerId = 0;
};

/// A character that can become the account's main character, for documents.
class TQmlPossibleMainChar : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString characterName READ characterName CONSTANT)
    Q_PROPERTY(QString worldName READ worldName CONSTANT)
    Q_PROPERTY(QString profession READ profession CONSTANT)
    Q_PROPERTY(int level READ level CONSTANT)

public:
    explicit TQmlPossibleMainChar(store::TPossibleMainCharacterInformation character) : character(std::move(character))
    {
    }

    const QString& characterName() const { return character.characterName; }
    const QString& worldName() const { return character.worldName; }
    const QString& profession() const { return character.profession; }
    int level() const { return int(character.level); }

private:
    const store::TPossibleMainCharacterInformation character;
};

/// Which of the account's characters becomes its main character.
class TMainCharacterChangeDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> mainCharInfos READ getCandidates CONSTANT)

public:
    using TDialogControllerBase::TDialogControllerBase;
    ~TMainCharacterChangeDialogController() override { destroyItems(); }

    void showDialog(store::TOfferID offerId, const std::vector<store::TPossibleMainCharacterInformation>& characters);
    void close() override;
    void ensureItemCreated() override { createItems("qrc:/qml/MainCharacterChangeDialog.qml"); }

    QList<QObject*> getCandidates() const { return listOf(candidates); }

public slots:
    void requestClose() { close(); }
    /// Does nothing without a name.
    void requestMainCharChange(const QString& ChosenCharacter);

signals:
    void mainCharChangeConfirmed(velmo::store::TOfferID OfferIDForMainCharChange, const QString& ChosenMainChar);

private:
    store::TOfferID offerId = 0;
    TQmlRows<TQmlPossibleMainChar> candidates;
};

/// How many coins go to whom.
class TTransferCreditsDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(int transferableCredits MEMBER transferableCredits CONSTANT)
    /// The amount is a multiple of it.
    Q_PROPERTY(int creditPacketSize MEMBER creditPacketSize CONSTANT)
    Q_PROPERTY(int maximumNameLength READ getMaximumNameLength CONSTANT)

public:
    using TDialogControllerBase::TDialogControllerBase;

    void showDialog(store::TStoreCredits transferable, store::TStoreCredits packetSize);
    void ensureItemCreated() override { createItems("qrc:/qml/TransferCreditsDialog.qml"); }

    int getMaximumNameLength() const;

    Q_INVOKABLE void requestTransfer(const QString& Receipient, int TransferAmount);
    Q_INVOKABLE void requestCancel() { close(); }
    Q_INVOKABLE QString formatCreditNumber(int Value) const;

signals:
    void transferRequested(const QString& Receipient, velmo::store::TStoreCredits TransferAmount);

private:
    store::TStoreCredits transferableCredits = 0;
    store::TStoreCredits creditPacketSize = 1;
};

}
