#pragma once

#include "server/sessionrecording.h"
#include "tutorial/hintswriter.h"
#include "world/world.h"

namespace localworld {

/// What people call the player of the tutorial, whoever that is.
constexpr const char* NameInTutorial = "newcomer";

/// The tutorial, as clients load it.
struct TTutorial {
    /// A session of a newcomer.
    QByteArray recording;
    /// What is asked of the player while it is replayed.
    QByteArray hints;
};

/// Plays the tutorial in a world of its own, with Newt as the newcomer: he lands at the pier, meets Tam, beats a rat,
/// buys a loaf, falls into a hole and climbs out again. Nobody else moves by himself. What the player is to do in his
/// place is written into the hints just before he does it: with the clicks that the client begins with.
class TTutorialPlay {
public:
    /// Tests take only a share of the pauses, and let the newcomer run.
    explicit TTutorialPlay(double shareOfPauses = 1);

    TTutorial play();

private:
    void land();
    void meetTam();
    void beatTheRat();
    void lootTheRat();
    void buyABread();
    void followPip();
    void climbOut();

    /// A field of the map's plan.
    TPosition at(int x, int y, int floor = 7) const;
    qint64 now() const { return world.now() - beginning; }
    void pass(qint64 milliseconds);
    /// Lets the player read and look.
    void rest(qint64 milliseconds);
    /// The moment at which the recording waits for the player: all that has happened comes before it. He reads while it
    /// waits. Were there a rest before, it would swallow the clicks of the quick.
    qint64 pause();

    /// Who stands at the goal is greeted.
    void walk(const TPosition& goal);
    void talk(const char* word);
    TObject& bag() const;
    TObjectPointer thingInBag(const char* name) const;
    QJsonObject placeOf(const TObject& thing);
    QJsonObject freePlaceInBag() const;

    const double shareOfPauses;
    TWorld world;
    TPlayer& newt;
    TCreature& tam;
    TCreature& brunhild;
    TCreature& pip;
    /// Of the rat.
    TObjectPointer corpse;
    const qint64 beginning;
    TSessionRecording recording;
    THintsWriter hints;
};

/// Played when it is first asked for.
const TTutorial& tutorial();

}
