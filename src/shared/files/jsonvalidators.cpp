#include "shared/files/jsonvalidators.h"

#include <algorithm>
#include <limits>

namespace velmo::shared {

namespace {
bool isWholeInt(double number)
{
    return number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max() &&
           number == int(number);
}
}

TJsonValueValidator& TJsonValueValidator::require(bool condition)
{
    valid = valid && condition;
    return *this;
}

TJsonValueValidator& TJsonValueValidator::isString()
{
    return require(held.isString());
}

TJsonValueValidator& TJsonValueValidator::isBool()
{
    return require(held.isBool());
}

TJsonValueValidator& TJsonValueValidator::isObject()
{
    return require(held.isObject());
}

TJsonValueValidator& TJsonValueValidator::isInteger()
{
    return require(held.isDouble() && isWholeInt(held.toDouble()));
}

TJsonValueValidator& TJsonValueValidator::isArrayOf(QJsonValue::Type type)
{
    const QJsonArray array = held.toArray();
    return require(held.isArray() &&
                   (type == QJsonValue::Undefined || (!array.isEmpty() && array.first().type() == type)));
}

TJsonValueValidator TJsonValueValidator::operator[](const QString& key)
{
    if (!isObject().valid)
        return {QJsonValue(QJsonValue::Undefined), false};
    const QJsonObject object = held.toObject();
    return {object.contains(key) ? object.value(key) : QJsonValue(), true};
}

TJsonValueValidator TJsonArrayValidator::first() const
{
    if (!valid || held.isEmpty())
        return {QJsonValue(QJsonValue::Undefined), false};
    return {held.first(), true};
}

TJsonValueValidator TJsonObjectValidator::operator[](const QString& key)
{
    const bool present = held.contains(key);
    valid = valid && present;
    return {present ? held.value(key) : QJsonValue(), valid};
}

TJsonArrayValidator TJsonObjectValidator::array(const QString& key)
{
    const QJsonValue value = held.value(key);
    valid = valid && value.isArray();
    return TJsonArrayValidator(value.toArray(), valid);
}

bool jsonBoolOrDefault(const QJsonObject& object, const QString& key, bool defaultValue)
{
    return object.value(key).toBool(defaultValue);
}

int jsonIntOrDefault(const QJsonObject& object, const QString& key, int minimum, int maximum, int defaultValue)
{
    // A number that isn't whole reads as 0, not as the default.
    const QJsonValue value = object.value(key);
    return std::min(std::max(value.isDouble() ? value.toInt() : defaultValue, minimum), maximum);
}

double jsonDoubleOrDefault(const QJsonObject& object, const QString& key, double minimum, double maximum,
                           double defaultValue)
{
    return std::min(std::max(object.value(key).toDouble(defaultValue), minimum), maximum);
}

QString jsonStringOrEmpty(const QJsonObject& object, const QString& key)
{
    return object.value(key).toString();
}

QJsonObject jsonObjectOrEmpty(const QJsonObject& object, const QString& key)
{
    return object.value(key).toObject();
}

QJsonArray jsonArrayOrEmpty(const QJsonObject& object, const QString& key)
{
    return object.value(key).toArray();
}

}
