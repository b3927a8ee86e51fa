#include "appearances/appearancesfile.h"
#include "qmlcomponents/abstractitemmodelhelper.h"
#include "qmlcomponents/appearancetypehelperqmlservice.h"
#include "qmlcomponents/texthelperqmlservice.h"

#include <gtest/gtest.h>
#include <QStandardItemModel>

using namespace velmo::qmlcomponents;

TEST(TextHelper, ShortensLargeNumbers)
{
    const TTextHelperQmlService helper;
    const struct {
        qlonglong number;
        const char* text;
    } cases[] = {
        {9'999, "9,999"},    {10'000, "10 k"}, {999'999, "999 k"}, {1'000'000, "1 kk"}, {2'000'000'000, "2,000 kk"},
        {-50'000, "-50,000"}};
    for (const auto& c : cases)
        EXPECT_EQ(helper.formatNumberWithThousandSeparatorsShortestShortcut(c.number), c.text);
}

TEST(TextHelper, OffersAlternativesForNarrowTexts)
{
    const TTextHelperQmlService helper;
    const auto alternatives = [](const QString& text) { return text.split(QChar(0x9c)); };
    EXPECT_EQ(alternatives(helper.formatNumberWithThousandShortcutsAsMultiString(512)),
              QStringList({"512", "512", "0k", "0kk"}));
    EXPECT_EQ(alternatives(helper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(2'500'000)),
              QStringList({"2,500,000", "2,500 k", "2,500k", "2 kk", "2kk"}));
    EXPECT_EQ(helper.formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(999), "999");
}

TEST(TextHelper, ServerTimeNamesItsZone)
{
    const TTextHelperQmlService helper;
    EXPECT_EQ(helper.formatDateTimeWithTimeZoneBerlin(1'600'000'000), "2020-09-13, 14:26 CEST");
    EXPECT_EQ(helper.formatDateTimeWithTimeZoneBerlin(1'610'000'000, true), "2021-01-07, 07:13:20 CET");
    EXPECT_EQ(helper.timeZoneBerlin(1'600'000'000), "CEST");
}

TEST(AbstractItemModelHelper, ReadsRowsByTheNamesOfTheirRoles)
{
    QStandardItemModel model;
    model.setItemRoleNames({{Qt::UserRole, "name"}, {Qt::UserRole + 1, ""}});
    auto* item = new QStandardItem;
    item->setData("Anna", Qt::UserRole);
    model.appendRow(item);

    const TAbstractItemModelHelper helper;
    const std::unique_ptr<QObject> reader(helper.wrapInHelperProxyModel(&model));
    const auto* const proxy = qobject_cast<THelperProxyModel*>(reader.get());
    EXPECT_EQ(proxy->sourceItemDataByRowIndex(0), QVariantMap({{"name", "Anna"}}));
    EXPECT_EQ(proxy->sourceDataByName(model.index(0, 0), "name"), "Anna");
    EXPECT_FALSE(proxy->sourceDataByName(model.index(0, 0), "age").isValid());
    EXPECT_FALSE(proxy->sourceItemDataByRowIndex(1).isValid());

    const std::unique_ptr<QObject> withoutModel(helper.wrapInHelperProxyModel(nullptr));
    EXPECT_FALSE(static_cast<THelperProxyModel*>(withoutModel.get())->sourceItemDataByRowIndex(0).isValid());
}

TEST(AbstractItemModelHelper, TheirReaderGoesWithTheDocumentThatAskedForIt)
{
    QStandardItemModel model(1, 1);
    TAbstractItemModelHelper helper;
    QQmlEngine engine;
    QQmlEngine::setObjectOwnership(&helper, QQmlEngine::CppOwnership);
    QQmlEngine::setObjectOwnership(&model, QQmlEngine::CppOwnership);
    QJSValue wrap = engine.evaluate("(helper, model) => helper.wrapInHelperProxyModel(model)");
    QPointer<QObject> reader = wrap.call({engine.newQObject(&helper), engine.newQObject(&model)}).toQObject();
    ASSERT_TRUE(reader);
    engine.collectGarbage();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_FALSE(reader);
}

TEST(AppearanceTypeHelper, NamesObjects)
{
    TAppearancesFile file;
    auto& coin = file.addObject(100);
    coin.set_name("gold coin");
    coin.set_description("It glitters.");
    const TAppearanceTypeHelperQmlService helper(file.load());
    EXPECT_EQ(helper.getObjectAppearanceTypeNameForID(100), "Gold Coin");
    EXPECT_EQ(helper.getObjectAppearanceTypeNameForID(0x10000 + 100), "Gold Coin");
    EXPECT_EQ(helper.getObjectAppearanceTypeDescriptionForID(100), "It glitters.");
    EXPECT_EQ(helper.getObjectAppearanceTypeNameForID(101), "");
    EXPECT_EQ(helper.getObjectAppearanceTypeIDByName("GOLD Coin"), 100);
    EXPECT_EQ(helper.getObjectAppearanceTypeIDByName("silver coin"), 0);
}
