#include "qmlcomponents/chosenentry.h"

#include <QCoreApplication>

namespace velmo::qmlcomponents {

void TChosenEntry::setModel(QAbstractItemModel* newModel)
{
    if (model == newModel)
        return;
    if (model)
        model->disconnect(this);
    model = newModel;
    hold();
    if (model) {
        connect(model, &QAbstractItemModel::rowsInserted, this, &TChosenEntry::followLater);
        connect(model, &QAbstractItemModel::rowsRemoved, this, &TChosenEntry::followLater);
        connect(model, &QAbstractItemModel::rowsMoved, this, &TChosenEntry::followLater);
        connect(model, &QAbstractItemModel::layoutChanged, this, &TChosenEntry::followLater);
        connect(model, &QAbstractItemModel::modelReset, this, &TChosenEntry::hold);
    }
    emit modelChanged();
}

void TChosenEntry::setRow(int newRow)
{
    moveTo(newRow);
    hold();
}

void TChosenEntry::hold()
{
    entry.reset();
    if (model && model->hasIndex(row, 0))
        entry = model->index(row, 0);
}

void TChosenEntry::customEvent(QEvent*)
{
    if (entry)
        moveTo(entry->row());
    else
        hold();
}

void TChosenEntry::followLater()
{
    // Before all that documents do later, which may choose anew.
    QCoreApplication::postEvent(this, new QEvent(QEvent::User), Qt::HighEventPriority);
}

void TChosenEntry::moveTo(int newRow)
{
    if (row == newRow)
        return;
    row = newRow;
    emit rowChanged();
}

}
