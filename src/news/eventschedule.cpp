#include "news/eventschedule.h"

#include "news/newestentries.h"
#include "shared/files/jsonvalidators.h"
#include "shared/text/texts.h"
#include "shared/time/serverclock.h"

#include <QJsonDocument>

namespace velmo::news {

namespace {

bool isComplete(const QJsonObject& event)
{
    shared::TJsonObjectValidator members(event);
    return members["startdate"].isInteger().isValid() && members["enddate"].isInteger().isValid() &&
           members["name"].isString().isValid() && members["description"].isString().isValid() &&
           members["colorlight"].isString().isValid() && members["colordark"].isString().isValid() &&
           members["displaypriority"].isInteger().isValid() && members["isseasonal"].isBool().isValid();
}

TEventInformation readEvent(const QJsonObject& event)
{
    const auto number = [&](const char* key) { return shared::jsonIntOrDefault(event, key, 0, INT_MAX, 0); };
    const auto date = [&](const char* key) {
        return QDateTime::fromSecsSinceEpoch(number(key), shared::serverTimeZone()).date();
    };
    return {.startDate = date("startdate"),
            .endDate = date("enddate"),
            .name = shared::shownName(event["name"].toString()),
            .description = shared::shownDescription(event["description"].toString()),
            .colorLight = QColor(event["colorlight"].toString()),
            .colorDark = QColor(event["colordark"].toString()),
            .displayPriority = number("displaypriority"),
            .isSeasonal = event["isseasonal"].toBool(),
            .specialEvent = number("specialevent")};
}

}

EventList parseEventSchedule(const QJsonDocument& document)
{
    EventList events;
    const QJsonArray list = shared::jsonArrayOrEmpty(document.object(), "eventlist");
    for (const QJsonValue element : newestEntries(list, "startdate"))
        if (isComplete(element.toObject()))
            events.push_back(readEvent(element.toObject()));
    return events;
}

void sortForDisplay(EventList& events)
{
    std::ranges::stable_sort(events, [](const TEventInformation& a, const TEventInformation& b) {
        return a.displayPriority != b.displayPriority ? a.displayPriority < b.displayPriority : a.name < b.name;
    });
}

QString eventsTooltip(const EventList& events)
{
    // More than a screen holds. What is drawn below its end fills the memory all the same.
    constexpr int MostLetters = 20'000;
    QString tooltip;
    for (const TEventInformation& event : events) {
        if (tooltip.size() > MostLetters)
            break;
        tooltip += tooltip.isEmpty() ? "" : "<br><br>\n";
        tooltip +=
            QStringLiteral("<u>%1:</u><br>\n%2").arg(event.name.toHtmlEscaped(), event.description.toHtmlEscaped());
    }
    return tooltip;
}

TEventQMLEntry::TEventQMLEntry(const TEventInformation& event, bool startsOrEndsThatDay, QObject* parent)
    : QObject(parent)
    , title(event.name)
    , primaryColor(event.colorLight)
    , secondaryColor(event.colorDark)
    , startsOrEndsThatDay(startsOrEndsThatDay)
{
}

}
