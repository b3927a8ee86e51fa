#pragma once

#include <optional>
#include <QJsonObject>

/// Strict reading of the hints document: a number with a fraction is no integer, and what a hint needs has to be there.
namespace velmo::tutorial {

std::optional<qint64> integerOf(const QJsonValue& value);

// Of a hint's object. They throw std::invalid_argument when the member is missing or has another type.
qint64 requiredInteger(const QJsonObject& hint, QLatin1String key);
QString requiredString(const QJsonObject& hint, QLatin1String key);
QJsonObject requiredObject(const QJsonObject& hint, QLatin1String key);

[[noreturn]] void throwInvalidHint();

}
