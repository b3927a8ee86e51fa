#include "config/jsonfields.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace velmo::config {
namespace {

template <typename Integer>
bool readInteger(const QJsonValue& json, Integer& value)
{
    const double number = json.toDouble(std::numeric_limits<double>::quiet_NaN());
    if (std::trunc(number) != number)
        return false;
    using TLimits = std::numeric_limits<Integer>;
    value = static_cast<Integer>(std::clamp<double>(number, TLimits::min(), TLimits::max()));
    return true;
}

}

bool readValue(const QJsonValue& json, bool& value)
{
    value = json.toBool(value);
    return json.isBool();
}

bool readValue(const QJsonValue& json, int& value)
{
    return readInteger(json, value);
}

bool readValue(const QJsonValue& json, quint8& value)
{
    return readInteger(json, value);
}

bool readValue(const QJsonValue& json, quint16& value)
{
    return readInteger(json, value);
}

bool readValue(const QJsonValue& json, float& value)
{
    if (!json.isDouble() || std::abs(json.toDouble()) > std::numeric_limits<float>::max())
        return false;
    value = static_cast<float>(json.toDouble());
    return true;
}

bool readValue(const QJsonValue& json, double& value)
{
    value = json.toDouble(value);
    return json.isDouble();
}

bool readValue(const QJsonValue& json, QString& value)
{
    value = json.toString(value);
    return json.isString();
}

bool readValue(const QJsonValue& json, QDateTime& value)
{
    const QDateTime dateTime = QDateTime::fromString(json.toString(), Qt::ISODateWithMs);
    if (dateTime.isValid())
        value = dateTime;
    return dateTime.isValid();
}

QString nameOfNumber(std::span<const TNumberName> names, int number)
{
    const auto found = std::ranges::find(names, number, &TNumberName::number);
    return found == names.end() ? QString() : QString::fromLatin1(found->name);
}

int numberOfName(std::span<const TNumberName> names, const QJsonValue& json, int otherwise)
{
    const QString name = json.toString();
    const auto found = std::ranges::find_if(names, [&](const auto& row) { return name == QLatin1String(row.name); });
    return found == names.end() ? otherwise : found->number;
}

}
