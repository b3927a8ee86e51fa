#pragma once

#include "analysers/gainwastestorage.h"
#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "qmlcomponents/objectlook.h"
#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"

namespace velmo::gamewindow {

struct TGainWasteModelItem {
    QString name;
    quint32 count;
    /// Of one piece.
    quint32 unitValue;
    qmlcomponents::TObjectLook look;

    int identifier() const { return look.typeId; }
    bool operator==(const TGainWasteModelItem&) const = default;
};

/// The things of the last hour, for a grid of slots.
class TQmlGainWasteModel : public shared::TPartialUpdateVectorAbstractListModel<TGainWasteModelItem> {
public:
    void setItems(const std::vector<cyclopedia::TGainWasteItemRecord>& records);

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TGainWasteModelItem& item, int role) const override;
};

/// The loot analyser and the supply analyser: what a hunt brings, or what it costs. Numbers come in several lengths.
class TLootAndWasteWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString gainWasteValueString READ gainWasteValueString NOTIFY gainWasteValueChanged)
    Q_PROPERTY(QString gainWastePerHourString READ gainWastePerHourString NOTIFY gainWasteValueChanged)
    Q_PROPERTY(double gainWastePerHour READ gainWastePerHour NOTIFY gainWasteValueChanged)
    Q_PROPERTY(QVariantList gainWasteHistory MEMBER history NOTIFY gainWasteHistoryChanged)
    Q_PROPERTY(double gainWasteGraphMaxY MEMBER graphMaximum NOTIFY gainWasteHistoryChanged)
    Q_PROPERTY(QString translationPrefix READ translationPrefix CONSTANT)
    Q_PROPERTY(QString imagePrefix READ imagePrefix CONSTANT)
    Q_PROPERTY(bool isGaugeVisible READ isGaugeVisible NOTIFY characterBasedWidgetOptionsChanged)
    Q_PROPERTY(bool isGraphVisible READ isGraphVisible NOTIFY characterBasedWidgetOptionsChanged)
    Q_PROPERTY(double gaugeTargetValue READ gaugeTargetValue NOTIFY characterBasedWidgetOptionsChanged)
    Q_PROPERTY(QString gaugeTargetValueString READ gaugeTargetValueString NOTIFY characterBasedWidgetOptionsChanged)
    Q_PROPERTY(bool isGaugeMirrored READ isGaugeMirrored CONSTANT)
    Q_PROPERTY(QObject* displayedItems READ displayedItems CONSTANT)

public:
    TLootAndWasteWidgetController(cyclopedia::EGainWaste which, QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TLootAndWasteWidgetController() override { destroyWidgetItem(); }

    QString gainWasteValueString() const;
    QString gainWastePerHourString() const;
    double gainWastePerHour() const { return storage ? storage->getMetrics(which).perHour : 0; }
    QString translationPrefix() const { return isWaste() ? "waste_" : "loot_"; }
    QString imagePrefix() const { return isWaste() ? "waste" : "loot"; }
    bool isGaugeVisible() const { return isPremium() && storage && storage->getOptions(which).gaugeVisible; }
    bool isGraphVisible() const { return isPremium() && storage && storage->getOptions(which).graphVisible; }
    double gaugeTargetValue() const { return storage ? storage->getOptions(which).gaugeTarget : 0; }
    QString gaugeTargetValueString() const;
    /// It is good to stay below the target.
    bool isGaugeMirrored() const { return isWaste(); }
    QObject* displayedItems() { return &items; }

    Q_INVOKABLE void requestConfigurationContextMenu();
    Q_INVOKABLE void requestGaugeContextMenu();
    Q_INVOKABLE void requestGraphContextMenu();

signals:
    void gainWasteValueChanged();
    void gainWasteHistoryChanged();
    void characterBasedWidgetOptionsChanged();

private:
    void onGameSessionChanged() override;
    void onItemsMetricsChanged();
    void onCharacterBasedLootWasteOptionsChanged();
    void refreshDisplayedItems();
    void refreshHistory();

    bool isWaste() const { return which == cyclopedia::EGainWaste::Wasted; }
    void addGaugeEntries();
    void addGraphEntry();

    const cyclopedia::EGainWaste which;
    std::shared_ptr<cyclopedia::TGainWasteStorage> storage;
    TQmlGainWasteModel items;
    QVariantList history;
    double graphMaximum = 1;
    QTimer itemRefreshTimer;
};

}
