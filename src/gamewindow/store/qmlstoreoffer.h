#pragma once

#include "shared/numbers.h"
#include "store/storerecords.h"

#include <QColor>
#include <QObject>

namespace velmo::store {

class TStoreDescriptionManager;

/// What an offer or a part of a bundle looks like, for documents.
class TQmlStoreVisualisation : public QObject {
    Q_OBJECT
    Q_PROPERTY(EQmlVisualisationType visualisationType READ visualisationType CONSTANT)
    Q_PROPERTY(QString imageIdentifier READ imageIdentifier CONSTANT)
    Q_PROPERTY(int appearanceTypeID READ appearanceTypeID CONSTANT)
    Q_PROPERTY(QColor headColor READ headColor CONSTANT)
    Q_PROPERTY(QColor torsoColor READ torsoColor CONSTANT)
    Q_PROPERTY(QColor legsColor READ legsColor CONSTANT)
    Q_PROPERTY(QColor detailColor READ detailColor CONSTANT)
    Q_PROPERTY(bool hasAddon1 READ hasAddon1 CONSTANT)
    Q_PROPERTY(bool hasAddon2 READ hasAddon2 CONSTANT)
    Q_PROPERTY(int femaleAppearanceTypeID READ femaleAppearanceTypeID CONSTANT)
    Q_PROPERTY(int maleAppearanceTypeID READ maleAppearanceTypeID CONSTANT)
    Q_PROPERTY(EQmlGender genderToShow READ genderToShow WRITE setGenderToShow NOTIFY genderToShowChanged)
    Q_PROPERTY(int appearanceTypeForGenderToShow READ appearanceTypeForGenderToShow NOTIFY genderToShowChanged)

public:
    /// As TStoreVisualisation::EKind.
    enum EQmlVisualisationType {
        VISUALISATION_IMAGE_IDENTIFIER,
        VISUALISATION_MOUNT,
        VISUALISATION_OUTFIT,
        VISUALISATION_OBJECT,
        VISUALISATION_BOTH_GENDER_OUTFITS,
    };
    Q_ENUM(EQmlVisualisationType)

    enum EQmlGender { MALE, FEMALE };
    Q_ENUM(EQmlGender)

    TQmlStoreVisualisation(TStoreVisualisation visualisation, QObject* parent)
        : QObject(parent), visualisation(std::move(visualisation))
    {
    }

    EQmlVisualisationType visualisationType() const { return EQmlVisualisationType(visualisation.kind); }
    const QString& imageIdentifier() const { return visualisation.imageIdentifier; }
    int appearanceTypeID() const { return visualisation.appearanceType; }
    QColor headColor() const;
    QColor torsoColor() const;
    QColor legsColor() const;
    QColor detailColor() const;
    bool hasAddon1() const { return visualisation.hasAddon1; }
    bool hasAddon2() const { return visualisation.hasAddon2; }
    int femaleAppearanceTypeID() const { return visualisation.femaleAppearanceType; }
    int maleAppearanceTypeID() const { return visualisation.maleAppearanceType; }
    EQmlGender genderToShow() const;
    int appearanceTypeForGenderToShow() const;

public slots:
    void setGenderToShow(velmo::store::TQmlStoreVisualisation::EQmlGender Gender);

signals:
    void genderToShowChanged();

private:
    TStoreVisualisation visualisation;
};

/// A part of a bundle, for documents.
class TQmlStoreProduct : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ getName CONSTANT)
    Q_PROPERTY(QObject* visualisation READ getVisualisation CONSTANT)

public:
    TQmlStoreProduct(const TStoreProduct& product, QObject* parent)
        : QObject(parent), name(product.name), visualisation(new TQmlStoreVisualisation(product.visualisation, this))
    {
    }

    const QString& getName() const { return name; }
    QObject* getVisualisation() const { return visualisation; }

private:
    const QString name;
    TQmlStoreVisualisation* const visualisation;
};

/// An amount in which an offer can be bought, for documents.
class TQmlStoreOfferQuantityConfiguration : public QObject {
    Q_OBJECT
    Q_PROPERTY(int offerID READ offerID CONSTANT)
    Q_PROPERTY(int quantity READ getQuantity CONSTANT)
    Q_PROPERTY(int price READ price CONSTANT)
    Q_PROPERTY(QString priceString READ priceString CONSTANT)
    Q_PROPERTY(EQmlHighlightState highlightState READ highlightState CONSTANT)
    Q_PROPERTY(bool canBeBought READ canBeBought CONSTANT)
    Q_PROPERTY(QStringList disabledReasons READ disabledReasons CONSTANT)
    Q_PROPERTY(QString saleStringShort READ saleStringShort CONSTANT)
    Q_PROPERTY(int basePrice READ basePrice CONSTANT)
    Q_PROPERTY(QString basePriceString READ basePriceString CONSTANT)
    Q_PROPERTY(bool isOnSale READ isOnSale CONSTANT)
    Q_PROPERTY(EQmlStoreCurrency currencyType READ currencyType CONSTANT)

public:
    /// As EStoreHighlight.
    enum EQmlHighlightState { STATE_NONE, STATE_NEW, STATE_SALE, STATE_TIMED };
    Q_ENUM(EQmlHighlightState)

    /// As EStoreCurrency.
    enum EQmlStoreCurrency { VELMO_COINS, TRUSTED_VELMO_COINS, TOURNAMENT_COINS };
    Q_ENUM(EQmlStoreCurrency)

    TQmlStoreOfferQuantityConfiguration(TStoreOfferQuantity quantity, QObject* parent)
        : QObject(parent), quantity(std::move(quantity))
    {
    }

    int offerID() const { return int(quantity.offerId); }
    int getQuantity() const { return shared::withinInt(quantity.quantity); }
    int price() const { return shared::withinInt(quantity.price); }
    QString priceString() const;
    EQmlHighlightState highlightState() const { return EQmlHighlightState(quantity.highlight); }
    bool canBeBought() const { return quantity.canBeBought; }
    /// As plain text.
    const QStringList& disabledReasons() const { return quantity.disabledReasons; }
    int basePrice() const { return shared::withinInt(quantity.basePrice); }
    QString basePriceString() const;
    EQmlStoreCurrency currencyType() const { return EQmlStoreCurrency(quantity.currency); }

    bool isOnSale() const;
    /// By how much and for how long; empty without a sale, and when it has ended meanwhile.
    QString saleStringShort() const;
    /// The same in a sentence for the description of the offer, as rich text.
    QString saleDescription(const QString& offerName) const;

private:
    int discountPercent() const;
    bool isSaleRunning() const;

    const TStoreOfferQuantity quantity;
};

/// An offer of the store, for documents. It owns all that its properties hand out.
class TQmlStoreOffer : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ getName CONSTANT)
    /// Rich text.
    Q_PROPERTY(QString description READ description NOTIFY descriptionChanged)
    Q_PROPERTY(QObject* visualisation READ getVisualisation NOTIFY visualisationChanged)
    Q_PROPERTY(bool needsUserConfiguration READ needsUserConfiguration CONSTANT)
    Q_PROPERTY(QList<QObject*> products READ getProducts CONSTANT)
    Q_PROPERTY(QList<QObject*> quantities READ getQuantities CONSTANT)
    Q_PROPERTY(bool canBeBought READ canBeBought CONSTANT)
    Q_PROPERTY(bool canTryOn READ canTryOn CONSTANT)
    Q_PROPERTY(bool oneOrMoreQuantitiesDisabled READ oneOrMoreQuantitiesDisabled CONSTANT)

public:
    /// Without a description manager the description tells of sales only.
    TQmlStoreOffer(const TStoreOffer& offer, std::shared_ptr<TStoreDescriptionManager> descriptionManager);
    ~TQmlStoreOffer() override;

    const TStoreOffer& getOffer() const { return offer; }
    const QString& getName() const { return offer.name; }
    /// Asks the server for it when it isn't known yet.
    QString description() const;
    TQmlStoreVisualisation* getVisualisation() const { return visualisation; }
    bool needsUserConfiguration() const { return offer.needsUserConfiguration; }
    const QList<QObject*>& getProducts() const { return products; }
    const QList<QObject*>& getQuantities() const { return quantities; }
    bool canBeBought() const;
    bool canTryOn() const { return offer.tryOn != TStoreOffer::ETryOn::No; }
    bool oneOrMoreQuantitiesDisabled() const;

signals:
    void descriptionChanged();
    void visualisationChanged();

private:
    void onOfferDescriptionLoaded(TOfferID offerId);

    const TStoreOffer offer;
    const std::shared_ptr<TStoreDescriptionManager> descriptionManager;
    TQmlStoreVisualisation* const visualisation;
    QList<QObject*> products;
    QList<QObject*> quantities;
};

}
