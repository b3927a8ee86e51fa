#include "shared/files/jsonvalidators.h"

#include <gtest/gtest.h>

using namespace velmo::shared;

TEST(JsonObjectValidator, StaysInvalidAfterAMissingMember)
{
    const QJsonObject object{{"a", 1}, {"nothing", QJsonValue()}, {"list", QJsonArray{"x"}}};
    EXPECT_TRUE(TJsonObjectValidator(object)["a"].isInteger().isValid());
    EXPECT_TRUE(TJsonObjectValidator(object)["nothing"].isValid());
    EXPECT_FALSE(TJsonObjectValidator(object)["nothing"].isString().isValid());

    TJsonObjectValidator validator(object);
    EXPECT_EQ(validator.array("list").first().isString().value(), "x");
    EXPECT_FALSE(validator["b"].isInteger().isValid());
    EXPECT_FALSE(validator["a"].isInteger().isValid());
    EXPECT_FALSE(validator.array("list").isValid());
    EXPECT_FALSE(TJsonObjectValidator(object).array("a").isValid());
}

TEST(JsonValueValidator, LooksIntoObjects)
{
    const QJsonObject object{{"inner", QJsonObject{{"a", true}}}};
    EXPECT_TRUE(TJsonObjectValidator(object)["inner"]["a"].isBool().isValid());
    const auto missing = TJsonObjectValidator(object)["inner"]["b"];
    EXPECT_TRUE(missing.isValid());
    EXPECT_TRUE(missing.value().isNull());

    const auto tooDeep = TJsonObjectValidator(object)["inner"]["a"]["b"];
    EXPECT_FALSE(tooDeep.isValid());
    EXPECT_TRUE(tooDeep.value().isUndefined());
}

TEST(JsonValueValidator, AcceptsWholeNumbersOf32BitsAsIntegers)
{
    const struct {
        QJsonValue value;
        bool integer;
    } cases[] = {{3.0, true},
                 {-2'147'483'648.0, true},
                 {2'147'483'647.0, true},
                 {2'147'483'648.0, false},
                 {2.5, false},
                 {1e300, false},
                 {"3", false},
                 {QJsonValue(), false}};
    for (const auto& c : cases)
        EXPECT_EQ(TJsonValueValidator(c.value, true).isInteger().isValid(), c.integer) << c.value.toDouble();
}

TEST(JsonValueValidator, LooksAtTheFirstElementOfAnArray)
{
    const auto isArrayOf = [](const QJsonArray& array, QJsonValue::Type type) {
        return TJsonValueValidator(array, true).isArrayOf(type).isValid();
    };
    EXPECT_TRUE(isArrayOf({}, QJsonValue::Undefined));
    EXPECT_FALSE(isArrayOf({}, QJsonValue::String));
    EXPECT_TRUE(isArrayOf({"text", 1}, QJsonValue::String));
    EXPECT_FALSE(isArrayOf({1, "text"}, QJsonValue::String));
    EXPECT_FALSE(TJsonArrayValidator(QJsonArray()).first().isValid());
}

TEST(JsonReaders, FallBackAndClamp)
{
    const QJsonObject object{{"low", -5}, {"seven", 7}, {"half", 2.5}, {"three", 3.0}, {"zero", 0}, {"text", "x"}};
    const struct {
        const char* key;
        int value;
    } integers[] = {{"missing", 10}, {"text", 10}, {"low", 0}, {"seven", 7}, {"half", 0}};
    for (const auto& c : integers)
        EXPECT_EQ(jsonIntOrDefault(object, c.key, 0, 10, 20), c.value) << c.key;

    EXPECT_EQ(jsonDoubleOrDefault(object, "three", 0.0, 1.0, 0.5), 1.0);
    EXPECT_EQ(jsonDoubleOrDefault(object, "low", 0.0, 1.0, 0.5), 0.0);
    EXPECT_EQ(jsonDoubleOrDefault(object, "text", 0.0, 1.0, 0.5), 0.5);
    EXPECT_TRUE(jsonBoolOrDefault(object, "zero", true));
    EXPECT_EQ(jsonStringOrEmpty(object, "text"), "x");
    EXPECT_EQ(jsonStringOrEmpty(object, "seven"), "");
}
