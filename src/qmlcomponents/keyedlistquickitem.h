#pragma once

#include <QAbstractItemModel>
#include <QPointer>
#include <QQuickItem>
#include <unordered_map>

namespace velmo::qmlcomponents {

/// The content of a Flickable, for a list whose order changes all the time. An item is made when its row first comes
/// into sight and stays with that row's key, so a new order only moves items; a ListView would fill them anew.
///
/// Each role of the model goes into the delegate's property of the same name, if there is one. The item of a removed
/// row is used again for another.
class TKeyedListQuickItem : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(QAbstractItemModel* model READ getModel WRITE setModel NOTIFY modelChanged)
    Q_PROPERTY(QQmlComponent* delegate MEMBER delegate)
    Q_PROPERTY(QString keyRole MEMBER keyRoleName)
    Q_PROPERTY(int rowHeight MEMBER rowHeight)
    Q_PROPERTY(qreal sightY MEMBER sightY NOTIFY sightChanged)
    Q_PROPERTY(qreal sightHeight MEMBER sightHeight NOTIFY sightChanged)
    Q_PROPERTY(qreal pointerY MEMBER pointerY NOTIFY pointerYChanged)
    Q_PROPERTY(int pointedKey READ getPointedKey NOTIFY pointedKeyChanged)

public:
    explicit TKeyedListQuickItem(QQuickItem* parent = nullptr);

    QAbstractItemModel* getModel() const { return model; }
    void setModel(QAbstractItemModel* newModel);

    /// Of the row that is seen at this height; 0 for none.
    Q_INVOKABLE int keyAt(qreal y) const;
    /// keyAt(pointerY), also while rows move under a pointer that rests.
    int getPointedKey() const { return pointedKey; }

signals:
    void modelChanged();
    void sightChanged();
    void pointerYChanged();
    void pointedKeyChanged();

protected:
    void updatePolish() override;

private:
    struct TShownRow {
        int key;
        QQuickItem* item;
    };
    struct TRoleProperty {
        int role;
        QByteArray name;
    };

    int keyOf(int row) const { return model->index(row, 0).data(keyRole).toInt(); }
    /// Null when the delegate is faulty.
    QQuickItem* itemFor(int row, int key);
    QQuickItem* reuseItem(int row);
    QQuickItem* createItem(int row);
    /// No roles mean all.
    void fill(QQuickItem& item, int row, const QVector<int>& roles = {}) const;
    void findPointedKey();

    void onDataChanged(const QModelIndex& first, const QModelIndex& last, const QVector<int>& roles);
    void onRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last);
    void releaseAllItems();

    QPointer<QAbstractItemModel> model;
    // Documents set these three once.
    QQmlComponent* delegate = nullptr;
    /// Its value is a number other than 0 that no two rows share.
    QString keyRoleName;
    int rowHeight = 1;

    // The part of the list that can be seen.
    qreal sightY = 0;
    qreal sightHeight = 0;
    qreal pointerY = -1;
    int pointedKey = 0;

    int keyRole = -1;
    std::vector<TRoleProperty> roleProperties;
    std::unordered_map<int, QQuickItem*> itemsByKey;
    std::vector<QQuickItem*> spareItems;
    int firstShownRow = 0;
    std::vector<TShownRow> shownRows;
};

}
