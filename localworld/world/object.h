#pragma once

#include "world/position.h"
#include "world/scenery.h"

#include <memory>
#include <optional>

namespace localworld {

struct TPlayer;
struct TObject;
using TObjectPointer = std::shared_ptr<TObject>;
using TObjects = std::vector<TObjectPointer>;

/// Something that lies on a field, is worn or is in a container; that place owns it.
struct TObject : std::enable_shared_from_this<TObject> {
    static constexpr int LargestPile = 100;

    static TObjectPointer make(const TObjectType& type, int amount = 1);

    const TObjectType* type = nullptr;
    /// Pieces, or the number of the liquid.
    int amount = 1;
    /// The newest first.
    TObjects content;
    /// In place of the type's, for the parts of a depot.
    QString name;
    /// It can't be moved, whatever its type says.
    bool isFixed = false;
    /// It has pages, and is never full.
    bool isEndless = false;

    /// What is written on it, by whom and when.
    QString text, author, date;
    /// The categories of loot that go into this container, a bit for each.
    quint32 lootCategories = 0;

    /// Where it is: at most one of the three is set.
    TObject* container = nullptr;
    TPlayer* wearer = nullptr;
    std::optional<TPosition> field;

    int pieces() const { return type->isCumulative ? amount : 1; }
    /// Of one page.
    int capacity() const;
    bool isFull() const { return !isEndless && int(content.size()) >= capacity(); }
    /// With its content.
    int weight() const;

    /// The container that all others around it are in, or the object itself.
    const TObject& outermost() const;
    /// Also true for the object itself.
    bool isInside(const TObject& other) const;
    /// All that is in it, at any depth, the shallow first.
    TObjects everythingInside() const;

    void put(const TObjectPointer& object);

    /// As messages tell it: the type and its details.
    QByteArray record() const;
};

/// Pieces by type.
std::map<int, int> countByType(const TObjects& objects);

}
