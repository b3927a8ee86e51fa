#pragma once

#include "analysers/averages.h"
#include "appearances/objectappearanceinstance.h"
#include "config/icharacterconfigurationbase.h"

#include <map>
#include <memory>

namespace velmo::container {
class TObjectAppearanceInstanceInfoStorage;
}

namespace velmo::cyclopedia {

class TItemPriceStorage;

enum class EGainWaste { Looted, Wasted };

/// How many things of one type were looted or used up, in all and by the minute.
struct TGainWasteEntry {
    /// What a graph shows, and the window of its first point.
    static constexpr int Minutes = GraphPoints + 15;

    /// Counts the object, or all of its stack. The name may be empty.
    TGainWasteEntry(std::shared_ptr<const appearances::TAppearanceInstance> object, const QString& name);

    quint16 typeId() const { return object->getAppearanceType().id; }
    void add(quint32 more);
    void beginMinute();

    std::shared_ptr<const appearances::TAppearanceInstance> object;
    QString name;
    quint32 count = 0;
    /// Of one piece.
    quint32 value = 0;
    /// The current one last.
    std::array<quint32, Minutes> countsByMinute{};
};

struct TGainWasteMetrics {
    quint64 total = 0;
    double perHour = 0;
};

struct TGainWasteItemRecord {
    quint16 typeId;
    QString name;
    quint32 count;
    /// Of one piece.
    quint32 value;
    std::shared_ptr<const appearances::TAppearanceInstance> object;
};

struct TGainWasteOptions {
    bool gaugeVisible = true;
    bool graphVisible = true;
    /// By the hour.
    double gaugeTarget = 0;
};

/// What a hunt brings and costs: the things that were looted and those that were used up, with their values. All of it
/// ends with the session, or with a reset; only the options are remembered.
class TGainWasteStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    TGainWasteStorage(std::shared_ptr<TItemPriceStorage> itemPrices,
                      std::shared_ptr<container::TObjectAppearanceInstanceInfoStorage> objectInfos);

    QString configurationKey() const override { return "gainandwaste"; }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

    /// In milliseconds of the session's clock.
    void onTimeTick(qint64 now);

    void addLootedItem(TGainWasteEntry entry);
    void addWastedItem(TGainWasteEntry entry);
    void resetLootedItems() { reset(EGainWaste::Looted); }
    void resetWastedItems() { reset(EGainWaste::Wasted); }
    void reset(EGainWaste which);

    quint64 lootedTotal() const { return looted.metrics.total; }
    double lootedPerHour() const { return looted.metrics.perHour; }
    quint64 wastedTotal() const { return wasted.metrics.total; }
    double wastedPerHour() const { return wasted.metrics.perHour; }
    const TGainWasteMetrics& getMetrics(EGainWaste which) const { return half(which).metrics; }

    // By type.
    /// With all that was looted since the last reset.
    std::vector<TGainWasteItemRecord> getLootedItems() const;
    /// With the counts of the last hour; a type without any is left out.
    std::vector<TGainWasteItemRecord> getRecentItems(EGainWaste which) const;

    /// The value per hour, by the minute. The maximum is that of the graph's axis, and follows.
    TGraphValues getValueHistory(EGainWaste which, double& maximum) const;

    const TGainWasteOptions& getOptions(EGainWaste which) const { return half(which).options; }
    template <typename Value>
    void setOption(EGainWaste which, Value TGainWasteOptions::*option, Value value)
    {
        if (std::exchange(half(which).options.*option, value) != value)
            emit configurationChangedFromUserInput();
    }

public slots:
    void onItemPriceConfigurationChanged();
    void onObjectInfosChanged();

signals:
    void lootedItemsChanged();
    void lootedItemsMetricsChanged();
    void wastedItemsChanged();
    void wastedItemsMetricsChanged();
    /// The object's name isn't known yet.
    void requestGetObjectInfo(const velmo::appearances::TObjectAppearanceInstanceKey& key);

private:
    struct THalf {
        std::map<quint16, TGainWasteEntry> items;
        TGainWasteMetrics metrics;
        TGainWasteOptions options;
    };

    THalf& half(EGainWaste which) { return which == EGainWaste::Looted ? looted : wasted; }
    const THalf& half(EGainWaste which) const { return which == EGainWaste::Looted ? looted : wasted; }
    void updateMetrics(EGainWaste which);
    void emitItemsChanged(EGainWaste which);
    void emitMetricsChanged(EGainWaste which);
    bool findMissingNames(THalf& half) const;

    const std::shared_ptr<TItemPriceStorage> itemPrices;
    const std::shared_ptr<container::TObjectAppearanceInstanceInfoStorage> objectInfos;
    THalf looted;
    THalf wasted;
    qint64 minuteStart = 0;
    /// The values have changed, but not the sums of them.
    bool dirty = false;
};

}
