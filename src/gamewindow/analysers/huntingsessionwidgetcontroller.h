#pragma once

#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"

namespace velmo::gamewindow {

/// What was killed or looted how often, as a line of text each.
struct TCountedThing {
    /// What the lines are ordered by: types of things first, names then.
    quint16 typeId;
    QString name;
    quint32 count;
    QString text;

    auto identifier() const { return std::tie(typeId, name); }
    bool operator==(const TCountedThing&) const = default;
};

class TCountedThingsModel : public shared::TPartialUpdateVectorAbstractListModel<TCountedThing> {
public:
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole + 1, "text"}}; }
    QVariant dataForEntry(const TCountedThing& thing, int role) const override
    {
        return role == Qt::UserRole + 1 ? thing.text : QVariant();
    }
    QStringList lines() const;
};

/// The whole hunt at a glance: its length, the kills, and figures of other analysers. Its reset is for all but the
/// party's.
class THuntingSessionWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString sessionLengthString READ sessionLengthString NOTIFY sessionLengthChanged)
    Q_PROPERTY(QString accumulatedXpString READ accumulatedXpString NOTIFY experienceChanged)
    Q_PROPERTY(QString xpPerHourString READ xpPerHourString NOTIFY experienceChanged)
    Q_PROPERTY(QString gainString READ gainString NOTIFY gainOrWasteChanged)
    Q_PROPERTY(QString wasteString READ wasteString NOTIFY gainOrWasteChanged)
    Q_PROPERTY(qlonglong gainWasteSum READ gainWasteSum NOTIFY gainOrWasteChanged)
    Q_PROPERTY(QString gainWasteSumString READ gainWasteSumString NOTIFY gainOrWasteChanged)
    Q_PROPERTY(QString damageString READ damageString NOTIFY damageOrHealingChanged)
    Q_PROPERTY(QString damagePerHourString READ damagePerHourString NOTIFY damageOrHealingChanged)
    Q_PROPERTY(QString healingString READ healingString NOTIFY damageOrHealingChanged)
    Q_PROPERTY(QString healingPerHourString READ healingPerHourString NOTIFY damageOrHealingChanged)
    Q_PROPERTY(QObject* lootedItems READ lootedItems CONSTANT)
    Q_PROPERTY(QObject* killedMonsters READ killedMonsters CONSTANT)

public:
    THuntingSessionWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~THuntingSessionWidgetController() override { destroyWidgetItem(); }

    // Numbers come in several lengths.
    QString sessionLengthString() const;
    QString accumulatedXpString() const;
    QString xpPerHourString() const;
    QString gainString() const;
    QString wasteString() const;
    qlonglong gainWasteSum() const;
    QString gainWasteSumString() const;
    QString damageString() const;
    QString damagePerHourString() const;
    QString healingString() const;
    QString healingPerHourString() const;
    QObject* lootedItems() { return &loot; }
    QObject* killedMonsters() { return &kills; }

    Q_INVOKABLE void requestConfigurationContextMenu();

signals:
    void gainOrWasteChanged();
    void lootedItemsChanged();
    void sessionLengthChanged();
    void damageOrHealingChanged();
    void killedMonstersChanged();
    void experienceChanged();

private:
    struct TFigures;

    void onGameSessionChanged() override;
    void refreshLootedItems();
    void refreshKilledMonsters();
    TFigures figures() const;
    QStringList clipboardLines() const;

    TCountedThingsModel loot;
    TCountedThingsModel kills;
    /// One creature often leaves several things.
    QTimer lootRefreshTimer;
};

}
