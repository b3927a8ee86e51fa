#pragma once

#include <map>
#include <memory>
#include <QObject>

namespace velmo::cyclopedia {

class TProgressStorage;

/// How long the hunt has lasted and what was killed. It begins with the first frame, and anew with a reset.
class THuntingSessionStorage : public QObject {
    Q_OBJECT

public:
    explicit THuntingSessionStorage(std::shared_ptr<TProgressStorage> progress);

    /// In milliseconds of the session's clock.
    void onTimeTick(qint64 now);
    /// The gained experience begins anew, too.
    void reset();

    /// In milliseconds.
    qint64 sessionLength() const { return nextEmission - sessionStart; }

    void addKill(const QString& monster);
    const std::map<QString, int>& getKilledMonsters() const { return killedMonsters; }

signals:
    // These two once a second, and with a reset.
    void sessionLengthChanged();
    void experienceChanged();
    void killedMonstersChanged();

private:
    const std::shared_ptr<TProgressStorage> experience;
    qint64 sessionStart = 0;
    qint64 nextEmission = 0;
    std::map<QString, int> killedMonsters;
};

}
