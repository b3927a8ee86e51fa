#include "analysers/huntingsessionstorage.h"

#include "analysers/progressstorage.h"

namespace velmo::cyclopedia {

THuntingSessionStorage::THuntingSessionStorage(std::shared_ptr<TProgressStorage> progress)
    : experience(std::move(progress))
{
    connect(experience.get(), &TProgressStorage::experienceDataReset, this, &THuntingSessionStorage::experienceChanged);
}

void THuntingSessionStorage::onTimeTick(qint64 now)
{
    constexpr qint64 interval = 1000;
    if (sessionStart == 0)
        sessionStart = now;

    if (const qint64 setBack = nextEmission - interval - now; setBack > interval) {
        // The clock was set back: the session keeps its length.
        sessionStart -= setBack;
        nextEmission -= setBack;
    }
    if (now <= nextEmission)
        return;
    nextEmission = now + interval;
    emit sessionLengthChanged();
    emit experienceChanged();
}

void THuntingSessionStorage::reset()
{
    sessionStart = nextEmission;
    experience->reset();
    killedMonsters.clear();
    emit sessionLengthChanged();
    emit killedMonstersChanged();
}

void THuntingSessionStorage::addKill(const QString& monster)
{
    ++killedMonsters[monster];
    emit killedMonstersChanged();
}

}
