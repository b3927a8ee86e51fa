#pragma once

#include "qmlcomponents/velmoenumsqmltype.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QSortFilterProxyModel>
#include <set>

/// The lists of the dialog in which a character is put up for auction.
namespace velmo::gamewindow {

struct TCharacterTradeNotification {
    /// Rich text.
    QString text;
    qmlcomponents::TVelmoEnumsQmlType::EYesNoWarning status;
};

class TCharacterTradeNotificationsAbstractListModel
    : public shared::TSimpleVectorAbstractListModel<TCharacterTradeNotification> {
public:
    enum ERole { Notification = Qt::UserRole + 1, Status };

    using TSimpleVectorAbstractListModel::TSimpleVectorAbstractListModel;
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TCharacterTradeNotification& entry, int role) const override;
};

struct TItemHighlight {
    quint16 typeId = 0;
    QString name;
    QString description;
    quint32 amount = 0;
};

class TItemHighlightsAbstractListModel : public shared::TSimpleVectorAbstractListModel<TItemHighlight> {
public:
    enum ERole { Id = Qt::UserRole + 1, Name, Description, Amount };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TItemHighlight& entry, int role) const override;
};

struct TTextualHighlight {
    QString categoryIcon;
    QString category;
    int id = 0;
    QString text;
};

class TTextualHighlightsAbstractListModel : public shared::TSimpleVectorAbstractListModel<TTextualHighlight> {
public:
    enum ERole { Category = Qt::UserRole + 1, HighlightId, Highlight, CategoryIcon };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TTextualHighlight& entry, int role) const override;
};

/// Shows of a list either the rows that the player has chosen or those that are left, as far as they hold a search
/// text.
class THighlightsSortProxyModel : public QSortFilterProxyModel {
    Q_OBJECT
    Q_PROPERTY(QString filterString READ filterString WRITE setFilterString NOTIFY filterStringChanged)

public:
    enum EMode { NotChosen, Chosen };

    QString filterString() const { return filter; }
    void setFilterString(const QString& text);
    /// To be called when the choice has changed.
    void refilter() { invalidateFilter(); }

signals:
    void filterStringChanged();

protected:
    /// The set outlives the model.
    THighlightsSortProxyModel(EMode mode, const std::set<int>& chosenIds, int idRole, QVector<int> searchedRoles,
                              QObject* parent);

    void sortSourceBy(QAbstractItemModel* source, int role);
    void restart();

private:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

    const EMode mode;
    const std::set<int>& chosenIds;
    const int idRole;
    const QVector<int> searchedRoles;
    QString filter;
};

/// By type.
class TItemHighlightsSortProxyModel : public THighlightsSortProxyModel {
public:
    TItemHighlightsSortProxyModel(EMode mode, const std::set<int>& chosenIds, QObject* parent);

    /// Also empties the search text.
    void setEntries(const std::vector<TItemHighlight>& entries);

private:
    TItemHighlightsAbstractListModel source;
};

/// By category.
class TTextualHighlightsSortProxyModel : public THighlightsSortProxyModel {
    Q_OBJECT

public:
    TTextualHighlightsSortProxyModel(EMode mode, const std::set<int>& chosenIds, QObject* parent);

    /// Also empties the search text.
    void setEntries(const std::vector<TTextualHighlight>& entries);
    /// For the heading of a section, which knows only its name.
    Q_INVOKABLE QString iconOfCategory(const QString& category) const;

private:
    TTextualHighlightsAbstractListModel source;
};

}
