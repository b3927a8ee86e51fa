#pragma once

#include "world/position.h"
#include "world/scenery.h"

#include <array>
#include <memory>
#include <optional>

namespace localworld {

struct TPlayer;
struct TObject;
using TObjectPointer = std::shared_ptr<TObject>;
using TObjects = std::vector<TObjectPointer>;

/// An imbuement that is bound to an object until a time of the world.
struct TBinding {
    const TThing* imbuement = nullptr;
    qint64 end = 0;

    bool lastsAt(qint64 time) const { return imbuement && time < end; }
};

/// Something that lies on a field, is worn or is in a container; that place owns it.
struct TObject : std::enable_shared_from_this<TObject> {
    static constexpr int LargestPile = 100;

    static TObjectPointer make(const TObjectType& type, int amount = 1);
    /// A container with pages that is a fixed part of something, such as a depot's inbox.
    static TObjectPointer makeCompartment(const TObjectType& type, const QString& name);

    const TObjectType* type = nullptr;
    /// Pieces, or the number of the liquid.
    int amount = 1;
    /// The newest first.
    TObjects content;
    /// In place of the type's, for a locker, its compartments and the like.
    QString name;
    /// It can't be moved, whatever its type says.
    bool isFixed = false;
    /// It has pages, and is never full.
    bool isEndless = false;

    /// What is written on it, by whom and when.
    QString text, author, date;
    /// The categories of loot that go into this container, a bit for each.
    quint32 lootCategories = 0;
    /// By slot; a thing has as many as the table of goods tells.
    std::array<TBinding, 3> bindings;

    /// Where it is: at most one of the three is set.
    TObject* container = nullptr;
    TPlayer* wearer = nullptr;
    std::optional<TPosition> field;

    const QString& shownName() const { return name.isEmpty() ? type->name : name; }
    int pieces() const { return type->isCumulative ? amount : 1; }
    /// Of one page.
    int capacity() const;
    bool isFull() const { return !isEndless && int(content.size()) >= capacity(); }
    /// Whether the pieces fit in, be it onto a pile.
    bool hasRoomFor(const TObjectType& other, int pieces) const;
    /// With its content.
    int weight() const;

    /// The container that all others around it are in, or the object itself.
    const TObject& outermost() const;
    /// Also true for the object itself.
    bool isInside(const TObject& other) const;
    /// All that is in it, at any depth, the shallow first.
    TObjects everythingInside() const;

    /// The object, followed by everythingInside.
    TObjects withContent();

    void put(const TObjectPointer& object);

    /// As messages tell it: the type and its details.
    QByteArray record() const;
};

/// Null when there is none.
TObjectPointer firstOfType(const TObjects& objects, int typeId);
/// Pieces by type.
std::map<int, int> countByType(const TObjects& objects);

}
