#include "shared/text/timetexts.h"
#include "shared/time/serverclock.h"

#include <gtest/gtest.h>
#include <map>
#include <QCoreApplication>
#include <QTranslator>

using namespace velmo::shared;

namespace {

class TUnitsTranslator : public QTranslator {
public:
    QString translate(const char*, const char* textKey, const char*, int) const override
    {
        static const std::map<std::string, QString> texts = {
            {"time_second", "%1 second"},
            {"time_seconds_plural", "%1 seconds"},
            {"time_minutes", "%1 minutes"},
            {"time_hours_and_minutes", "%1 hours %2 minutes"},
            {"time_second_short", "%1s"},
            {"time_minutes_and_seconds_short", "%1min %2s"},
            {"time_minutes_short", "%1min"},
            {"time_hours_and_minutes_short", "%1h %2min"},
            {"time_days_hours_and_minutes_short", "%1d %2h %3min"},
        };
        const auto found = texts.find(textKey);
        return found == texts.end() ? QString() : found->second;
    }

    bool isEmpty() const override { return false; }
};

class TimeTexts : public testing::Test {
    void SetUp() override { QCoreApplication::installTranslator(&translator); }
    void TearDown() override { QCoreApplication::removeTranslator(&translator); }

    TUnitsTranslator translator;
};

QDateTime utc(int month, int day, int hour, int minute, int second = 0)
{
    return {QDate(2026, month, day), QTime(hour, minute, second), Qt::UTC};
}

}

TEST_F(TimeTexts, WordDurationsByTheirLength)
{
    const struct {
        QString text, expected;
    } cases[] = {
        {formatDurationShort(59), "59s"},
        {formatDurationShort(3600), "60min 0s"},
        {formatDurationShort(3601), "1h 0min"},
        {formatDurationShort(86'400 + 29), "24h 0min"},
        {formatDurationShort(86'430), "1d 0h 1min"},
        {formatMinutesShort(59), "59min"},
        {formatHoursAndMinutes(150), "2 hours 30 minutes"},
        {formatHoursAndMinutes(6'000'000'001), "100000000 hours 1 minutes"},
        {formatMillisecondsShort(60'999), "1min 0s"},
        {formatSecondsOrMinutes(1), "1 second"},
        {formatSecondsOrMinutes(60'000), "60 seconds"},
        {formatSecondsOrMinutes(60'001), "2 minutes"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(c.text, c.expected);
}

TEST_F(TimeTexts, PadClockFaces)
{
    EXPECT_EQ(formatMinutesSeconds(59), "00:59");
    EXPECT_EQ(formatMinutesSeconds(6005), "100:05");
    EXPECT_EQ(formatHoursMinutes(90'061), "25:01");
    EXPECT_EQ(formatHoursMinutesSeconds(3661), "01:01:01");
}

TEST_F(TimeTexts, ShowServerTimesWithTheirZone)
{
    EXPECT_EQ(formatServerDateTime(utc(7, 1, 22, 30)), "2026-07-02, 00:30 CEST");
    EXPECT_EQ(formatServerDateTimeWithSeconds(utc(1, 31, 12, 5, 9)), "2026-01-31, 13:05:09 CET");
    EXPECT_EQ(formatServerDateTimeShort(utc(1, 31, 12, 5)), "Jan 31, 13:05 CET");
    EXPECT_EQ(formatServerTime(utc(7, 1, 22, 30).toSecsSinceEpoch()), "Thu 2026-07-02, 00:30 CEST");
}

TEST_F(TimeTexts, ShowUnixTimesInTheComputersZone)
{
    const QDateTime time(QDate(2026, 12, 10), QTime(18, 3, 7));
    const quint32 unixTime = time.toSecsSinceEpoch();
    EXPECT_EQ(formatDate(unixTime), "2026-12-10");
    EXPECT_EQ(formatDateTime(unixTime), "2026-12-10, 18:03");
    EXPECT_EQ(formatDateTime(unixTime, true), "2026-12-10, 18:03:07");
    EXPECT_EQ(formatWeekdayDateTime(unixTime), "Thu 2026-12-10, 18:03");
}

TEST(ServerClock, FindsTheLatestSave)
{
    const struct {
        QDateTime now, save;
    } cases[] = {
        {utc(1, 31, 9, 0), utc(1, 31, 9, 0)},
        {utc(1, 31, 8, 59, 59), utc(1, 30, 9, 0)},
        {utc(7, 1, 23, 0), utc(7, 1, 8, 0)},
        // The clocks went forward in the night between the save and now.
        {utc(3, 29, 7, 59), utc(3, 28, 9, 0)},
    };
    for (const auto& c : cases)
        EXPECT_EQ(lastServerSaveDateTime(c.now), c.save) << c.now.toString().toStdString();
}
