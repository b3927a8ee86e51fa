#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <QtGlobal>
#include <vector>

/// How the analysers turn what happened lately into rates: as averages over a window in which the newest value weighs
/// most.
namespace velmo::cyclopedia {

/// Weights that add up to 1 and rise evenly, the heaviest last.
std::vector<double> makeLinearWeights(int count);

/// For the last 15 seconds, or for the last 15 minutes by the minute.
extern const std::vector<double> ShortWindowWeights;
/// For the last 15 minutes by the second.
extern const std::vector<double> LongWindowWeights;

/// The average of the first values of a run, oldest first; 0 when there are fewer values than weights.
template <typename Iterator, typename Projection = std::identity>
double weightedSum(const std::vector<double>& weights, Iterator first, Iterator last, Projection projection = {})
{
    if (last - first < std::ssize(weights))
        return 0;
    double sum = 0;
    for (const double weight : weights)
        sum += weight * std::invoke(projection, *first++);
    return sum;
}

/// A frame's time is that at which it will be seen, so what happens next may be a little earlier: that is no step back.
inline bool hasTimeMoved(qint64 before, qint64 now)
{
    return now > before || before - now >= 1000;
}

/// A target by the second from a file, brought within its limits; 0 stays 0.
inline double readRateTarget(double written, double lowest)
{
    return written == 0 ? 0 : std::clamp(written, lowest, 999'999'999.9);
}

/// Something that is counted by the second. The oldest second comes first, the current one last.
template <typename Value>
class TSecondsHistory {
public:
    explicit TSecondsHistory(int length) : seconds(length) {}

    Value& current() { return seconds.back(); }
    auto begin() const { return seconds.begin(); }
    auto end() const { return seconds.end(); }

    void clear() { std::ranges::fill(seconds, Value()); }
    /// That many seconds have passed; less than none counts as none.
    void moveOn(qint64 elapsed)
    {
        if (elapsed >= std::ssize(seconds))
            return clear();
        if (elapsed > 0)
            std::fill(std::move(seconds.begin() + elapsed, seconds.end(), seconds.begin()), seconds.end(), Value());
    }

    /// The average by the second over the window that ended some seconds ago.
    template <typename Projection = std::identity>
    double average(const std::vector<double>& weights, int secondsAgo = 0, Projection projection = {}) const
    {
        const auto last = seconds.end() - secondsAgo;
        return weightedSum(weights, last - std::ssize(weights), last, projection);
    }

private:
    std::vector<Value> seconds;
};

inline constexpr int GraphPoints = 60;
using TGraphValues = std::array<double, GraphPoints>;

/// What a graph looks back on: the last hour, minute by minute, or the last four minutes in steps of four seconds.
struct TGraphRange {
    int secondsPerPoint;
    const std::vector<double>& weights;
    /// In milliseconds.
    qint64 updateInterval;

    static const TGraphRange& of(bool session);
    /// Long enough for the first point's window.
    static constexpr int HistorySeconds = (GraphPoints + 15) * 60;

    template <typename Value, typename Projection = std::identity>
    TGraphValues valuesOf(const TSecondsHistory<Value>& history, Projection projection = {}) const
    {
        TGraphValues values;
        for (int i = 0; i < GraphPoints; ++i)
            values[i] = history.average(weights, (GraphPoints - 1 - i) * secondsPerPoint, projection);
        return values;
    }
};

}
