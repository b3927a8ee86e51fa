#pragma once

#include "server/bytes.h"
#include "world/scenery.h"

namespace localworld {

/// What one purchase brings, and for how much.
struct TStoreAmount {
    int offerId = 0;
    int pieces = 1;
    int price = 0;
    /// That of the time before the sale; 0 outside of one.
    int priceBefore = 0;
};

/// A line of tables/store.txt.
struct TStoreOffer {
    const TThing* thing = nullptr;
    QString shelf;
    std::vector<TStoreAmount> amounts;
    /// "image", "object", "mount" or "outfit", and the name of what is shown.
    QString appearance;
    QString picture;
    /// What lies in the store inbox afterwards, for each piece.
    std::vector<TPortion> contents;

    const QString& name() const { return thing->name; }
    bool has(const char* property) const { return thing->has(property); }
    int number(const char* property) const { return thing->value(property).toInt(); }
    bool costsTournamentCoins() const { return has("tournamentcoins"); }
    /// Whether a button of the client leads here by this number.
    bool isOpenedBy(const char* property, int number) const;
    /// The number of the mount or outfit that is sold, or 0.
    int look(const TScenery& scenery) const;
};

/// All shelves and offers of the store, read once.
class TStoreCatalog {
public:
    static const TStoreCatalog& instance();

    const std::vector<TThing>& shelves() const { return scenery.rules.all("shelf"); }
    /// The first that fits, or null.
    const TStoreOffer* find(const std::function<bool(const TStoreOffer&)>& fits) const;
    /// By the id of any of its amounts; null for an unknown one.
    const TStoreOffer* findById(int offerId) const;
    /// With the offers of the shelves in it.
    std::vector<const TStoreOffer*> onShelf(const QString& name) const;
    std::vector<const TStoreOffer*> newest(int count) const;
    std::vector<const TStoreOffer*> named(const QString& text) const;

private:
    TStoreCatalog();

    const TScenery& scenery = TScenery::instance();
    std::vector<TStoreOffer> offers;
};

}
