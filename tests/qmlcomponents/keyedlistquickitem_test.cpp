#include "qmlcomponents/keyedlistquickitem.h"

#include <gtest/gtest.h>
#include <private/qquickitem_p.h>
#include <private/qquickwindow_p.h>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QStandardItemModel>

using velmo::qmlcomponents::TKeyedListQuickItem;

namespace {

/// Rows 10 high, "a" to "e" with the keys 1 to 5, of which three are in sight.
class KeyedList : public testing::Test {
protected:
    enum ERole { Key = Qt::UserRole, Word };

    KeyedList()
    {
        model.setItemRoleNames({{Key, "key"}, {Word, "word"}});
        model.setSortRole(Word);
        for (const char* word : {"a", "b", "c", "d", "e"})
            append(model.rowCount() + 1, word);

        component.setData(R"(import QtQuick 2.15; import com.morvane.qmlcomponents 1.0
            KeyedList {
                id: list
                property int writtenWords
                width: 50; rowHeight: 10; sightHeight: 25; keyRole: "key"
                delegate: Item { property string word: String('?'); onWordChanged: ++list.writtenWords }
            })",
                          {});
        list.reset(qobject_cast<TKeyedListQuickItem*>(component.create()));
        list->setParentItem(window.contentItem());
        list->setModel(&model);
    }

    void append(int key, const char* word)
    {
        auto* const row = new QStandardItem;
        row->setData(key, Key);
        row->setData(word, Word);
        model.appendRow(row);
    }

    /// After the next frame: the words from top to bottom, a dot for each row above them.
    std::string drawn()
    {
        QQuickWindowPrivate::get(&window)->polishItems();
        std::string words;
        for (QQuickItem* item : list->childItems()) {
            if (!item->isVisible() || QQuickItemPrivate::get(item)->culled)
                continue;
            const auto row = size_t(item->y() / 10);
            words.resize(std::max(words.size(), row + 1), '.');
            words[row] = words[row] == '.' ? item->property("word").toString().toStdString()[0] : '!';
        }
        return words;
    }

    QStandardItemModel model;
    QQmlEngine engine;
    QQmlComponent component{&engine};
    QQuickWindow window;
    std::unique_ptr<TKeyedListQuickItem> list;
};

}

TEST_F(KeyedList, MakesItemsOnlyForRowsInSightAndOnlyMovesThemAfterwards)
{
    EXPECT_EQ(drawn(), "abc");
    EXPECT_EQ(list->childItems().size(), 3);
    EXPECT_EQ(list->height(), 50);
    list->setProperty("sightY", 18);
    EXPECT_EQ(drawn(), ".bcde");

    list->setProperty("writtenWords", 0);
    model.sort(0, Qt::DescendingOrder);
    EXPECT_EQ(drawn(), ".dcba");
    EXPECT_EQ(list->property("writtenWords"), 0);
    EXPECT_EQ(list->childItems().size(), 5);
}

TEST_F(KeyedList, FollowsChangesAlsoOutOfSightAndUsesItemsAgain)
{
    drawn();
    model.sort(0, Qt::DescendingOrder);
    EXPECT_EQ(drawn(), "edc");
    model.item(3)->setData("x", Word);
    model.removeRows(0, 3);
    EXPECT_EQ(drawn(), "xa");
    append(5, "y");
    EXPECT_EQ(drawn(), "xay");
    model.clear();
    append(1, "z");
    EXPECT_EQ(drawn(), "z");
    EXPECT_EQ(list->childItems().size(), 5);
}

TEST_F(KeyedList, TellsWhoIsUnderAPointerThatRests)
{
    drawn();
    EXPECT_EQ(list->getPointedKey(), 0);
    list->setProperty("pointerY", 15);
    EXPECT_EQ(list->getPointedKey(), 2);
    model.removeRow(0);
    drawn();
    EXPECT_EQ(list->getPointedKey(), 3);
    model.removeRows(1, 3);
    drawn();
    EXPECT_EQ(list->getPointedKey(), 0);
}
