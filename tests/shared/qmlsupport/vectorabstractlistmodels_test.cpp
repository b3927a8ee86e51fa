#include "shared/qmlsupport/orderedvectorabstractlistmodel.h"
#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct TRecord {
    int id = 0;
    int value = 0;

    int identifier() const { return id; }
    bool operator==(const TRecord&) const = default;
};

enum ERole { IdRole = Qt::UserRole + 1 };

template <class Base>
class TRecordModel : public Base {
public:
    QVariant dataForEntry(const TRecord& entry, int role) const override
    {
        return role == IdRole ? QVariant(entry.id) : QVariant();
    }

    QVariant dataForInvalidIndex(int) const override { return "none"; }
};

using TSimpleModel = TRecordModel<velmo::shared::TSimpleVectorAbstractListModel<TRecord>>;
using TPartialModel = TRecordModel<velmo::shared::TPartialUpdateVectorAbstractListModel<TRecord>>;
using TOrderedModel = TRecordModel<velmo::shared::TOrderedVectorAbstractListModel<TRecord>>;

/// Writes down what a model announces, as "insert 3-4".
class TObservedModel {
public:
    TObservedModel(QAbstractItemModel& model) : model(model)
    {
        const auto note = [this](const char* what) {
            return [this, what](const QModelIndex&, int first, int last) {
                signalsSeen.push_back(QString("%1 %2-%3").arg(what).arg(first).arg(last).toStdString());
            };
        };
        QObject::connect(&model, &QAbstractItemModel::rowsInserted, note("insert"));
        QObject::connect(&model, &QAbstractItemModel::rowsRemoved, note("remove"));
        QObject::connect(&model, &QAbstractItemModel::rowsMoved,
                         [this](const QModelIndex&, int first, int, const QModelIndex&, int target) {
                             signalsSeen.push_back(QString("move %1 to %2").arg(first).arg(target).toStdString());
                         });
        QObject::connect(&model, &QAbstractItemModel::dataChanged,
                         [this](const QModelIndex& first, const QModelIndex& last, const QVector<int>& roles) {
                             EXPECT_TRUE(roles.isEmpty());
                             signalsSeen.push_back(
                                 QString("change %1-%2").arg(first.row()).arg(last.row()).toStdString());
                         });
    }

    std::vector<int> ids() const
    {
        std::vector<int> result;
        for (int row = 0; row < model.rowCount(); ++row)
            result.push_back(model.data(model.index(row, 0), IdRole).toInt());
        return result;
    }

    std::vector<std::string> signalsSeen;

private:
    QAbstractItemModel& model;
};

std::vector<TRecord> records(std::initializer_list<int> ids)
{
    std::vector<TRecord> result;
    for (int id : ids)
        result.push_back({id, 0});
    return result;
}

}

TEST(SimpleVectorAbstractListModel, AnnouncesTheSmallestChangeOfRows)
{
    struct {
        std::vector<TRecord> from, to;
        std::vector<std::string> announced;
    } cases[] = {
        {records({1, 2, 3}), records({5, 6, 7, 8, 9}), {"insert 3-4", "change 0-2"}},
        {records({1, 2, 3, 4, 5}), records({7, 8}), {"remove 2-4", "change 0-1"}},
        {records({1, 2}), records({3, 4}), {"change 0-1"}},
        {records({1, 2}), {}, {"remove 0-1"}},
        {{}, {}, {}},
    };
    for (const auto& c : cases) {
        TSimpleModel model;
        model.setEntries(c.from);
        TObservedModel observed(model);
        model.setEntries(c.to);
        EXPECT_EQ(observed.signalsSeen, c.announced);
        EXPECT_EQ(model.rowCount(), int(c.to.size()));
    }
}

TEST(SimpleVectorAbstractListModel, AnswersOutsideItsRowsWithTheInvalidIndexValue)
{
    TSimpleModel model;
    model.setEntries(records({4, 5}));
    const QModelIndex last = model.index(1);
    EXPECT_EQ(model.data(last, IdRole), 5);
    EXPECT_EQ(model.data({}, IdRole), "none");

    model.setEntries(records({4}));
    EXPECT_EQ(model.data(last, IdRole), "none");
}

TEST(SimpleVectorAbstractListModel, TellsQmlWhenItsNumberOfRowsChanges)
{
    TSimpleModel model;
    QSignalSpy changed(&model, &TSimpleModel::rowCountChanged);
    for (const auto& ids : {records({1, 2}), records({3, 4}), records({3})})
        model.setEntries(ids);
    EXPECT_EQ(changed.count(), 2);
    EXPECT_EQ(model.property("count"), 1);
}

TEST(PartialUpdateVectorAbstractListModel, TouchesOnlyRowsThatDiffer)
{
    struct {
        std::vector<TRecord> from, to;
        std::vector<int> ids;
        std::vector<std::string> announced;
    } cases[] = {
        {{{1, 0}, {3, 0}, {5, 0}}, {{5, 0}, {4, 0}, {1, 7}}, {1, 4, 5}, {"change 0-0", "remove 1-1", "insert 1-1"}},
        {records({1, 2}), records({1, 2}), {1, 2}, {}},
        {records({1, 2}), records({3}), {3}, {"remove 0-0", "remove 0-0", "insert 0-0"}},
        {records({3, 1, 2}), records({3, 1, 2}), {1, 2, 3}, {"insert 0-0", "insert 1-1", "remove 3-4"}},
        {records({1}), records({1, 2, 3}), {1, 2, 3}, {"insert 1-1", "insert 2-2"}},
        {{}, records({3, 1, 2}), {3, 1, 2}, {"insert 0-2"}},
        {records({1, 2}), {}, {}, {"remove 0-1"}},
    };
    for (const auto& c : cases) {
        TPartialModel model;
        model.setEntries(c.from);
        TObservedModel observed(model);
        model.setEntries(c.to);
        EXPECT_EQ(observed.signalsSeen, c.announced);
        EXPECT_EQ(observed.ids(), c.ids);
    }
}

TEST(OrderedVectorAbstractListModel, MovesWhatStays)
{
    struct {
        std::vector<TRecord> from, to;
        std::vector<std::string> announced;
    } cases[] = {
        {records({1, 2, 3, 4}), records({3, 1, 2, 4}), {"move 2 to 0"}},
        {records({1, 2, 3, 4, 5}), records({3}), {"remove 3-4", "remove 0-1"}},
        {records({3}), records({1, 2, 3, 4, 5}), {"insert 0-1", "insert 3-4"}},
        {{{1, 0}, {2, 0}}, {{2, 9}, {3, 0}}, {"remove 0-0", "change 0-0", "insert 1-1"}},
        {records({1, 2}), records({1, 2}), {}},
    };
    for (const auto& c : cases) {
        TOrderedModel model;
        model.setEntries(c.from);
        TObservedModel observed(model);
        model.setEntries(c.to);
        EXPECT_EQ(observed.signalsSeen, c.announced);
        std::vector<int> wanted;
        for (const TRecord& record : c.to)
            wanted.push_back(record.id);
        EXPECT_EQ(observed.ids(), wanted);
    }

    TOrderedModel model;
    model.setEntries({{1, 5}, {1, 6}, {2, 0}});
    model.setEntries({{2, 0}, {2, 1}, {1, 5}});
    EXPECT_EQ(TObservedModel(model).ids(), (std::vector{2, 1})) << "the same identifier twice";
}
