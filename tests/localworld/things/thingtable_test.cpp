#include "things/thingtable.h"

#include <gmock/gmock.h>
#include <QDir>
#include <QFile>
#include <QTemporaryDir>

using localworld::TThingTable;

namespace {

TThingTable tableOf(const QByteArray& text)
{
    QTemporaryDir folder;
    QFile file(folder.filePath("things.txt"));
    file.open(QIODevice::WriteOnly);
    file.write(text);
    file.close();
    return TThingTable(folder.path());
}

}

TEST(ThingTable, ReadsLinesBeneathTheirHeadings)
{
    const auto table = tableOf("# a comment\n"
                               "[object take market=swords]\n"
                               "7 | old sword | sword:x0.5 | -market clothes=6\n"
                               "\n"
                               "[object]\n"
                               "20 | wall | joined wall_\n"
                               "36 | sand | beach\n"
                               "40 | sand edge | edges sand | clip\n"
                               "[effect]\n"
                               "7 | old sword | spark.*\n");

    const auto& sword = table.object("old sword");
    EXPECT_EQ(sword.id, 7);
    EXPECT_EQ(sword.content, "sword:x0.5");
    EXPECT_THAT(sword.properties, testing::ElementsAre("take", "clothes=6"));
    EXPECT_EQ(sword.value("clothes"), "6");
    EXPECT_EQ(table.object("wall").objectCount(), 16);
    EXPECT_EQ(table.object("sand edge").content, "edges beach");
    EXPECT_EQ(table.all("object").size(), 4u);
    EXPECT_EQ(table.all("effect").size(), 1u);
    EXPECT_THROW(table.object("new sword"), std::out_of_range);
}

TEST(ThingTable, MakesACorpseOfEachRace)
{
    const auto table = tableOf("[outfit race]\n"
                               "21 | Wolf | walk wolf.171:size30\n"
                               "42 | Goblin | walk goblin.171 | upright\n"
                               "54 | Ghost | fly ghost.171 | remains=ectoplasm\n"
                               "[outfit]\n"
                               "90 | Guard | person jelom\n");
    EXPECT_EQ(table.all("object").size(), 3u);
    EXPECT_EQ(table.object("dead wolf").id, 6321);
    EXPECT_EQ(table.object("dead wolf").content, "wolf.171:size30:dead");
    EXPECT_EQ(table.object("dead goblin").content, "goblin.171:turn:dead");
    EXPECT_EQ(table.object("dead ghost").content, "ectoplasm");
}

TEST(ThingTable, TellsTheLineThatIsWrong)
{
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"1 | a | b\n", "things.txt:1: "},
        {"[object\n", "things.txt:1: "},
        {"[object]\n1 | a\n", "things.txt:2: "},
        {"[object]\nx | a | b\n", "things.txt:2: "},
        {"[object]\n1 | a | b\n1 | c | d\n", "things.txt:3: the id 1 is taken"},
        {"[object]\n1 | a | joined b_\n16 | c | d\n", "things.txt:3: the id 16 is taken"},
        {"[object]\n1 | a | b\n2 | a | d\n", "things.txt:3: the name is taken"},
    };
    for (const auto& c : cases) {
        try {
            tableOf(c.text);
            ADD_FAILURE() << c.text;
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(c.error)) << c.text;
        }
    }
}
