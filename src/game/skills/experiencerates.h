#pragma once

#include <optional>
#include <QtGlobal>
#include <utility>

namespace velmo::cyclopedia {

/// How fast the character has gained experience of late.
class IExperiencePerHourProvider {
public:
    virtual ~IExperiencePerHourProvider() = default;

    virtual double getExperiencePerHour() const = 0;
    virtual double getExperiencePerMinute() const = 0;
};

}

namespace velmo::shared {

/// Notices when the percentage of the usual experience that the character gains has changed.
class TExperienceGainChangeTracker {
public:
    /// True when the rate differs from the last one. The first is no change.
    bool update(quint16 rate) { return std::exchange(lastRate, rate).value_or(rate) != rate; }

private:
    std::optional<quint16> lastRate;
};

}
