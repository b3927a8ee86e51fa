#include "gamewindow/store/storefeatures.h"

#include "shared/randomnumbergenerator.h"
#include "store/dynamicallyloadedimagemanager.h"
#include "store/storeprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace store;

TStoreFeatures::TStoreFeatures(std::shared_ptr<TDynamicallyLoadedImageManager> imageManager)
    : imageManager(std::move(imageManager))
{
}

void TStoreFeatures::setStore(std::shared_ptr<TStoreStorage> newStorage,
                              std::shared_ptr<TStoreProtocolMessageHandler> newHandler)
{
    storage = std::move(newStorage);
    handler = std::move(newHandler);
}

void TStoreFeatures::takeFromHomePage()
{
    pictures.clear();
    for (const TStoreFeaturedOffer& offer : storage->getHomePage())
        pictures += imageManager->getBaseUrl().toString() + '/' + offer.imageName;
    emit featuredOffersChanged();
    displayTime = int(storage->getFeaturedOfferDisplaySeconds() * 1000);
    emit displayTimePerFeatureChanged();
    shown = pictures.isEmpty()
                ? -1
                : int(shared::TRandomNumberGenerator::instance()->getNumber(0, quint32(pictures.size() - 1)));
    emit featuredOfferIndexChanged();
}

void TStoreFeatures::turn(int step)
{
    if (shown < 0)
        return;
    shown = (shown + step + pictures.size()) % pictures.size();
    emit featuredOfferIndexChanged();
}

void TStoreFeatures::onFeaturedOfferClicked()
{
    if (storage && shown >= 0 && shown < int(storage->getHomePage().size()))
        handler->requestStoreOffers(storage->getHomePage()[shown].target);
}

}
