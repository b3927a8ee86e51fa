#pragma once

#include "world/world.h"

namespace localworld {

/// The map as one client holds it: 18 x 14 fields around its player, on the floors that can be seen from there. It
/// tells the client of changes that have just happened, as far as the client sees them.
class TView {
public:
    /// In place of an object's type these tell how much of a creature follows.
    enum ECreatureMarker : quint16 { NewCreature = 97, KnownCreature = 98, TurnedCreature = 99 };

    TView(TWorld& world, TPlayer& player) : world(world), player(player), centre(player.client.centre) {}

    bool sees(const TPosition& field) const;

    void showAll();
    void showAdded(const TObject& object);
    void showAdded(const TCreature& creature);
    void showChanged(const TObject& object);
    void showRemoved(const TPosition& field, int stackPosition);
    void showTurned(const TCreature& creature);
    /// The map of the one who has moved follows him.
    void showMoved(const TCreature& creature, const TPosition& from, int stackPosition);
    /// After a change of the signs that only this player sees.
    void showMarks(const TCreature& creature);
    /// Tells of a creature wherever it is, unless the client knows it.
    void introduce(const TCreature& creature);

private:
    bool showCrowded(const TPosition& field, int stackSize);
    void follow();
    void scroll(QPoint step);
    void changeFloor(int floors);

    QByteArray area(const QRect& part, const std::vector<int>& floors);
    QByteArray fields(const std::vector<TPosition>& positions);
    QByteArray stack(const TField& field);
    QByteArray record(const TCreature& creature);
    QByteArray introduction(const TCreature& creature);
    QByteArray description(const TCreature& creature, bool isNew) const;

    TWorld& world;
    TPlayer& player;
    TPosition& centre;
};

}
