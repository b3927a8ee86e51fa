#include "tutorial/hintsjson.h"

#include <cmath>
#include <stdexcept>

namespace velmo::tutorial {

std::optional<qint64> integerOf(const QJsonValue& value)
{
    // Every integer below is exact in a JSON number.
    constexpr double Limit = 9007199254740992.0;
    const double number = value.toDouble(NAN);
    if (std::trunc(number) != number || std::abs(number) > Limit)
        return {};
    return qint64(number);
}

qint64 requiredInteger(const QJsonObject& hint, QLatin1String key)
{
    const auto value = integerOf(hint[key]);
    if (!value)
        throwInvalidHint();
    return *value;
}

QString requiredString(const QJsonObject& hint, QLatin1String key)
{
    const QJsonValue value = hint[key];
    if (!value.isString())
        throwInvalidHint();
    return value.toString();
}

QJsonObject requiredObject(const QJsonObject& hint, QLatin1String key)
{
    const QJsonValue value = hint[key];
    if (!value.isObject())
        throwInvalidHint();
    return value.toObject();
}

void throwInvalidHint()
{
    throw std::invalid_argument("Invalid sessiondump hint json object");
}

}
