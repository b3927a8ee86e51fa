#pragma once

#include <optional>
#include <QAbstractItemModel>
#include <QPointer>

namespace velmo::qmlcomponents {

/// What is chosen in a list. Its row follows the entry when others come, go or change places, and ends with it. Where
/// the model has no such row yet, or fills all of them anew, the number stays.
class TChosenEntry : public QObject {
    Q_OBJECT
    /// Null for a list of another kind, whose rows nobody can follow.
    Q_PROPERTY(QAbstractItemModel* model READ getModel WRITE setModel NOTIFY modelChanged)
    /// -1 for none.
    Q_PROPERTY(int row READ getRow WRITE setRow NOTIFY rowChanged)

public:
    using QObject::QObject;

    QAbstractItemModel* getModel() const { return model; }
    void setModel(QAbstractItemModel* newModel);

    int getRow() const { return row; }
    /// Chooses what stands there now, also when the number is the same as before.
    void setRow(int newRow);

signals:
    void modelChanged();
    /// After a change of the model this comes when views have heard of all of it; their delegates would lose their
    /// places otherwise.
    void rowChanged();

protected:
    /// Follows the entry.
    void customEvent(QEvent* event) override;

private:
    void hold();
    void followLater();
    void moveTo(int newRow);

    QPointer<QAbstractItemModel> model;
    int row = -1;
    /// Invalid once the entry is gone; none while the model has no such row.
    std::optional<QPersistentModelIndex> entry;
};

}
