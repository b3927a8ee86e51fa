#include "world/storecatalog.h"

#include "things/spaced.h"

namespace localworld {

namespace {

std::vector<TStoreAmount> readAmounts(const TThing& thing)
{
    std::vector<TStoreAmount> amounts;
    for (const QString& amount : thing.value("costs").split(',')) {
        const QString price = amount.section(':', 1);
        amounts.push_back({thing.id + int(amounts.size()), amount.section(':', 0, 0).toInt(),
                           price.section('/', 0, 0).toInt(), price.section('/', 1).toInt()});
    }
    return amounts;
}

std::vector<TPortion> readContents(const TThing& thing, const TScenery& scenery)
{
    if (thing.has("shows=object"))
        return {{&scenery.type(thing.name.toLower())}};
    std::vector<TPortion> contents;
    for (const QString& portion : thing.value("contains").split(',', Qt::SkipEmptyParts))
        contents.push_back({&scenery.type(spaced(portion.section(':', 1))), portion.section(':', 0, 0).toInt()});
    return contents;
}

std::vector<const TStoreOffer*> firstBy(std::vector<const TStoreOffer*> offers, const char* property, size_t count)
{
    std::ranges::stable_sort(offers, std::greater(), [&](const auto* offer) { return offer->number(property); });
    offers.resize(std::min(offers.size(), count));
    return offers;
}

}

bool TStoreOffer::isOpenedBy(const char* property, int number) const
{
    return thing->value(property).split(',').contains(QString::number(number));
}

int TStoreOffer::look(const TScenery& scenery) const
{
    return appearance == "mount" || appearance == "outfit" ? scenery.things.find("outfit", picture).id : 0;
}

const TStoreCatalog& TStoreCatalog::instance()
{
    static const TStoreCatalog catalog;
    return catalog;
}

TStoreCatalog::TStoreCatalog()
{
    for (const TThing& thing : scenery.rules.all("offer")) {
        const QString shows = thing.value("shows");
        const QString picture = spaced(shows.section(':', 1));
        offers.push_back({.thing = &thing,
                          .shelf = spaced(thing.value("in")),
                          .amounts = readAmounts(thing),
                          .appearance = shows.section(':', 0, 0),
                          .picture = picture.isEmpty() ? thing.name : picture,
                          .contents = readContents(thing, scenery)});
    }
}

const TStoreOffer* TStoreCatalog::find(const std::function<bool(const TStoreOffer&)>& fits) const
{
    const auto found = std::ranges::find_if(offers, fits);
    return found == offers.end() ? nullptr : &*found;
}

const TStoreOffer* TStoreCatalog::findById(int offerId) const
{
    return find([&](const TStoreOffer& offer) {
        return std::ranges::find(offer.amounts, offerId, &TStoreAmount::offerId) != offer.amounts.end();
    });
}

std::vector<const TStoreOffer*> TStoreCatalog::onShelf(const QString& name) const
{
    std::vector<const TStoreOffer*> found;
    for (const TStoreOffer& offer : offers)
        if (offer.shelf == name || scenery.rules.find("shelf", offer.shelf).content == name)
            found.push_back(&offer);
    return found;
}

std::vector<const TStoreOffer*> TStoreCatalog::newest(int count) const
{
    std::vector<const TStoreOffer*> all;
    for (const TStoreOffer& offer : offers)
        all.push_back(&offer);
    return firstBy(all, "newness", count);
}

std::vector<const TStoreOffer*> TStoreCatalog::named(const QString& text) const
{
    std::vector<const TStoreOffer*> found;
    for (const TStoreOffer& offer : offers)
        if (offer.name().contains(text, Qt::CaseInsensitive))
            found.push_back(&offer);
    return found;
}

}
