#include "analysers/gainwastestorage.h"

#include "container/objectappearanceinstanceinfostorage.h"
#include "cyclopedia/itempricestorage.h"
#include "shared/numbers.h"

#include <limits>
#include <numeric>

namespace velmo::cyclopedia {

using container::TObjectAppearanceInstanceInfoStorage;

namespace {

constexpr qint64 MillisecondsPerMinute = 60'000;
constexpr int MinutesPerHour = 60;
constexpr auto Both = {EGainWaste::Looted, EGainWaste::Wasted};

double readTarget(const QJsonValue& json)
{
    return std::clamp<double>(json.toDouble(), 0, std::numeric_limits<int>::max());
}

TGainWasteItemRecord recordOf(const TGainWasteEntry& entry, quint32 count)
{
    return {entry.typeId(), entry.name, count, entry.value, entry.object};
}

}

TGainWasteEntry::TGainWasteEntry(std::shared_ptr<const appearances::TAppearanceInstance> instance, const QString& name)
    : object(std::move(instance)), name(name)
{
    const auto* const stack = dynamic_cast<const appearances::TCumulativeObjectAppearanceInstance*>(object.get());
    add(stack ? stack->getCount() : 1);
}

void TGainWasteEntry::add(quint32 more)
{
    count += more;
    countsByMinute.back() += more;
}

void TGainWasteEntry::beginMinute()
{
    std::move(countsByMinute.begin() + 1, countsByMinute.end(), countsByMinute.begin());
    countsByMinute.back() = 0;
}

TGainWasteStorage::TGainWasteStorage(std::shared_ptr<TItemPriceStorage> prices,
                                     std::shared_ptr<TObjectAppearanceInstanceInfoStorage> infos)
    : itemPrices(std::move(prices)), objectInfos(std::move(infos))
{
    connect(itemPrices.get(), &TItemPriceStorage::valuesChanged, this,
            &TGainWasteStorage::onItemPriceConfigurationChanged);
    connect(objectInfos.get(), &TObjectAppearanceInstanceInfoStorage::objectInfosChanged, this,
            &TGainWasteStorage::onObjectInfosChanged);
}

QJsonObject TGainWasteStorage::toJson() const
{
    return {
        {"gainGaugeVisible", looted.options.gaugeVisible}, {"wasteGaugeVisible", wasted.options.gaugeVisible},
        {"gainGraphVisible", looted.options.graphVisible}, {"wasteGraphVisible", wasted.options.graphVisible},
        {"gainGaugeTarget", looted.options.gaugeTarget},   {"wasteGaugeTarget", wasted.options.gaugeTarget},
    };
}

void TGainWasteStorage::fromJson(const QJsonObject& object)
{
    looted.options = {object["gainGaugeVisible"].toBool(), object["gainGraphVisible"].toBool(),
                      readTarget(object["gainGaugeTarget"])};
    wasted.options = {object["wasteGaugeVisible"].toBool(), object["wasteGraphVisible"].toBool(),
                      readTarget(object["wasteGaugeTarget"])};
}

void TGainWasteStorage::onTimeTick(qint64 now)
{
    const bool wasSetBack = now < minuteStart && hasTimeMoved(minuteStart, now);
    const bool minuteBegins = now >= minuteStart + MillisecondsPerMinute || wasSetBack;
    const bool valuesChanged = std::exchange(dirty, false);
    if (minuteBegins || valuesChanged) {
        for (const EGainWaste which : Both) {
            updateMetrics(which);
            emitItemsChanged(which);
        }
    }
    if (!minuteBegins)
        return;

    minuteStart = now;
    for (const EGainWaste which : Both) {
        for (auto& [type, entry] : half(which).items)
            entry.beginMinute();
    }
}

void TGainWasteStorage::addLootedItem(TGainWasteEntry entry)
{
    if (const auto known = looted.items.find(entry.typeId()); known != looted.items.end()) {
        known->second.add(entry.count);
    } else {
        entry.value = itemPrices->getItemValue(entry.typeId());
        if (!entry.name.isEmpty())
            objectInfos->setName(makeObjectInstanceKey(*entry.object), entry.name);
        looted.items.emplace(entry.typeId(), std::move(entry));
    }
    updateMetrics(EGainWaste::Looted);
    emitItemsChanged(EGainWaste::Looted);
}

void TGainWasteStorage::addWastedItem(TGainWasteEntry entry)
{
    if (const auto known = wasted.items.find(entry.typeId()); known != wasted.items.end()) {
        known->second.add(entry.count);
    } else {
        entry.value = itemPrices->getWasteValue(entry.typeId());
        const auto key = makeObjectInstanceKey(*entry.object);
        if (const QString name = objectInfos->getName(key); !name.isEmpty())
            entry.name = name;
        else
            emit requestGetObjectInfo(key);
        wasted.items.emplace(entry.typeId(), std::move(entry));
    }
    updateMetrics(EGainWaste::Wasted);
    emitItemsChanged(EGainWaste::Wasted);
}

void TGainWasteStorage::reset(EGainWaste which)
{
    half(which).items.clear();
    half(which).metrics = {};
    emitItemsChanged(which);
    emitMetricsChanged(which);
}

void TGainWasteStorage::updateMetrics(EGainWaste which)
{
    TGainWasteMetrics metrics;
    for (const auto& [type, entry] : half(which).items) {
        const auto& counts = entry.countsByMinute;
        const auto window = counts.end() - std::ssize(ShortWindowWeights);
        metrics.total += quint64(entry.count) * entry.value;
        metrics.perHour += weightedSum(ShortWindowWeights, window, counts.end()) * entry.value * MinutesPerHour;
    }
    half(which).metrics = metrics;
    emitMetricsChanged(which);
}

void TGainWasteStorage::emitItemsChanged(EGainWaste which)
{
    if (which == EGainWaste::Looted)
        emit lootedItemsChanged();
    else
        emit wastedItemsChanged();
}

void TGainWasteStorage::emitMetricsChanged(EGainWaste which)
{
    if (which == EGainWaste::Looted)
        emit lootedItemsMetricsChanged();
    else
        emit wastedItemsMetricsChanged();
}

std::vector<TGainWasteItemRecord> TGainWasteStorage::getLootedItems() const
{
    std::vector<TGainWasteItemRecord> records;
    for (const auto& [type, entry] : looted.items) {
        if (entry.count != 0)
            records.push_back(recordOf(entry, entry.count));
    }
    return records;
}

std::vector<TGainWasteItemRecord> TGainWasteStorage::getRecentItems(EGainWaste which) const
{
    std::vector<TGainWasteItemRecord> records;
    for (const auto& [type, entry] : half(which).items) {
        const auto& counts = entry.countsByMinute;
        if (const quint32 count = std::accumulate(counts.end() - MinutesPerHour, counts.end(), 0u); count != 0)
            records.push_back(recordOf(entry, count));
    }
    return records;
}

TGraphValues TGainWasteStorage::getValueHistory(EGainWaste which, double& maximum) const
{
    std::array<double, TGainWasteEntry::Minutes> valuesByMinute{};
    for (const auto& [type, entry] : half(which).items) {
        for (int minute = 0; minute < TGainWasteEntry::Minutes; ++minute)
            valuesByMinute[minute] += double(entry.countsByMinute[minute]) * entry.value * MinutesPerHour;
    }

    TGraphValues history;
    for (int i = 0; i < GraphPoints; ++i)
        history[i] = weightedSum(ShortWindowWeights, valuesByMinute.begin() + i + 1, valuesByMinute.end());
    maximum = shared::adjustChartMaximum(maximum, *std::ranges::max_element(history));
    return history;
}

void TGainWasteStorage::onItemPriceConfigurationChanged()
{
    for (auto& [type, entry] : looted.items)
        entry.value = itemPrices->getItemValue(type);
    for (auto& [type, entry] : wasted.items)
        entry.value = itemPrices->getWasteValue(type);
    dirty = true;
}

void TGainWasteStorage::onObjectInfosChanged()
{
    if (findMissingNames(wasted))
        emit wastedItemsChanged();
    if (findMissingNames(looted))
        emit lootedItemsChanged();
}

bool TGainWasteStorage::findMissingNames(THalf& half) const
{
    bool found = false;
    for (auto& [type, entry] : half.items) {
        if (!entry.name.isEmpty())
            continue;
        entry.name = objectInfos->getName(makeObjectInstanceKey(*entry.object));
        found |= !entry.name.isEmpty();
    }
    return found;
}

}
