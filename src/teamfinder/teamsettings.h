#pragma once

#include "teamfinder/teamfinderdata.h"

#include <QObject>
#include <QStringList>

namespace velmo::teamfinder {

/// When a team starts, as the player chooses it: an hour and a minute of the next 24 hours, or at once.
class TTeamStartTimeManager : public QObject {
    Q_OBJECT
    // A hint while no time is chosen.
    Q_PROPERTY(QString localDateString READ localDateString NOTIFY timeChanged)
    Q_PROPERTY(QString localTimeString READ localTimeString NOTIFY timeChanged)
    Q_PROPERTY(QString serverTimeString READ serverTimeString NOTIFY timeChanged)
    // -1 while no time is chosen.
    Q_PROPERTY(int hour READ hour NOTIFY timeChanged)
    Q_PROPERTY(int minute READ minute NOTIFY timeChanged)
    Q_PROPERTY(bool startImmediately READ getStartImmediately WRITE setStartImmediately NOTIFY timeChanged)

public:
    explicit TTeamStartTimeManager(bool startImmediately) : startImmediately(startImmediately) {}

    /// As TTeamParameters has it.
    quint32 getStartTime() const { return startImmediately ? TTeamParameters::StartsAtOnce : time; }
    void setStartTime(quint32 startTime);
    bool getStartImmediately() const { return startImmediately; }
    void setStartImmediately(bool immediately);

    QString localDateString() const;
    QString localTimeString() const;
    QString serverTimeString() const;
    int hour() const;
    int minute() const;

    /// A negative number takes the time away.
    Q_INVOKABLE void setTime(int Hour, int Minute);

signals:
    void timeChanged();

private:
    /// In seconds since 1970; 0 while none is chosen.
    quint32 time = 0;
    bool startImmediately;
};

/// What the player enters for his own team. Numbers are texts, empty for none.
class TTeamSettings : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString minLevel READ getMinLevel WRITE setMinLevel NOTIFY changed)
    Q_PROPERTY(QString maxLevel READ getMaxLevel WRITE setMaxLevel NOTIFY changed)
    Q_PROPERTY(QString teamSize READ getTeamSize WRITE setTeamSize NOTIFY changed)
    Q_PROPERTY(QString freeSlots READ getFreeSlots WRITE setFreeSlots NOTIFY changed)
    Q_PROPERTY(bool druidNeeded READ isDruidNeeded WRITE setDruidNeeded NOTIFY changed)
    Q_PROPERTY(bool knightNeeded READ isKnightNeeded WRITE setKnightNeeded NOTIFY changed)
    Q_PROPERTY(bool paladinNeeded READ isPaladinNeeded WRITE setPaladinNeeded NOTIFY changed)
    Q_PROPERTY(bool sorcererNeeded READ isSorcererNeeded WRITE setSorcererNeeded NOTIFY changed)
    Q_PROPERTY(bool includeParty READ getIncludeParty WRITE setIncludeParty NOTIFY changed)
    Q_PROPERTY(QObject* startTimeManager READ startTimeManager CONSTANT)

public:
    QString getMinLevel() const { return levelText(parameters.minLevel); }
    void setMinLevel(const QString& text) { set(&TTeamParameters::minLevel, text.toUShort()); }
    QString getMaxLevel() const { return levelText(parameters.maxLevel); }
    void setMaxLevel(const QString& text) { set(&TTeamParameters::maxLevel, text.toUShort()); }
    QString getTeamSize() const { return countText(parameters.teamSize); }
    void setTeamSize(const QString& text) { set(&TTeamParameters::teamSize, countOf(text)); }
    QString getFreeSlots() const { return countText(parameters.freeSlots); }
    void setFreeSlots(const QString& text) { setFreeSlots(countOf(text)); }
    void setFreeSlots(quint16 count) { set(&TTeamParameters::freeSlots, count); }
    bool isDruidNeeded() const { return parameters.vocationMask & Druids; }
    void setDruidNeeded(bool needed) { setVocationNeeded(Druids, needed); }
    bool isKnightNeeded() const { return parameters.vocationMask & Knights; }
    void setKnightNeeded(bool needed) { setVocationNeeded(Knights, needed); }
    bool isPaladinNeeded() const { return parameters.vocationMask & Paladins; }
    void setPaladinNeeded(bool needed) { setVocationNeeded(Paladins, needed); }
    bool isSorcererNeeded() const { return parameters.vocationMask & Sorcerers; }
    void setSorcererNeeded(bool needed) { setVocationNeeded(Sorcerers, needed); }
    bool getIncludeParty() const { return parameters.includeParty; }
    void setIncludeParty(bool include) { set(&TTeamParameters::includeParty, include); }
    QObject* startTimeManager() { return &startTime; }

    /// Forgets all that was entered.
    void reset();
    void loadFromParameters(const TTeamParameters& newParameters);
    /// Everything but the activity.
    void toParameters(TTeamParameters& result) const;
    /// What is wrong, as texts. Accepted members need a place.
    QStringList validate(int acceptedCount) const;

signals:
    void changed();

private:
    static QString levelText(quint16 level) { return level == 0 ? QString() : QString::number(level); }
    static QString countText(quint16 count)
    {
        return count == TTeamParameters::NotGiven ? QString() : QString::number(count);
    }
    static quint16 countOf(const QString& text) { return text.isEmpty() ? TTeamParameters::NotGiven : text.toUShort(); }

    template <typename Value>
    void set(Value TTeamParameters::*member, Value value)
    {
        if (std::exchange(parameters.*member, value) != value)
            emit changed();
    }
    void setVocationNeeded(EVocationBit vocation, bool needed);

    static TTeamParameters initialParameters() { return {.vocationMask = AllVocations, .includeParty = true}; }

    /// Its activity and its start time don't count.
    TTeamParameters parameters = initialParameters();
    TTeamStartTimeManager startTime{true};
};

}
