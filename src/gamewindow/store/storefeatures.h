#pragma once

#include <memory>
#include <QObject>
#include <QStringList>

namespace velmo::store {
class TDynamicallyLoadedImageManager;
class TStoreProtocolMessageHandler;
class TStoreStorage;
}

namespace velmo::gamewindow {

/// The large pictures on the store's start page: one at a time, each leading to what it praises.
class TStoreFeatures : public QObject {
    Q_OBJECT
    /// Their addresses.
    Q_PROPERTY(QStringList featuredOffers MEMBER pictures NOTIFY featuredOffersChanged)
    /// -1 for none.
    Q_PROPERTY(int featuredOfferIndex MEMBER shown NOTIFY featuredOfferIndexChanged)
    /// In milliseconds.
    Q_PROPERTY(int displayTimePerFeature MEMBER displayTime NOTIFY displayTimePerFeatureChanged)

public:
    explicit TStoreFeatures(std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager);

    /// Both are empty between sessions.
    void setStore(std::shared_ptr<store::TStoreStorage> newStorage,
                  std::shared_ptr<store::TStoreProtocolMessageHandler> newHandler);
    /// Takes those of the start page that has just arrived, and begins with any.
    void takeFromHomePage();

public slots:
    void getNextFeaturedOffer() { turn(+1); }
    void getPreviousFeaturedOffer() { turn(-1); }
    void onFeaturedOfferClicked();

signals:
    void featuredOffersChanged();
    void featuredOfferIndexChanged();
    void displayTimePerFeatureChanged();

private:
    void turn(int step);

    const std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager;
    std::shared_ptr<store::TStoreStorage> storage;
    std::shared_ptr<store::TStoreProtocolMessageHandler> handler;
    QStringList pictures;
    int shown = -1;
    int displayTime = 0;
};

}
