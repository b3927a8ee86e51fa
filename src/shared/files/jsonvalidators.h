#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QJsonValue>

namespace velmo::shared {

/// Checks a JSON value in a chain, such as TJsonObjectValidator(object)["id"].isInteger().isValid(): one failed
/// step makes all later ones invalid, so only the end needs a test.
class TJsonValueValidator {
public:
    TJsonValueValidator(const QJsonValue& value, bool valid) : held(value), valid(valid) {}

    bool isValid() const { return valid; }
    const QJsonValue& value() const { return held; }

    TJsonValueValidator& isString();
    TJsonValueValidator& isBool();
    TJsonValueValidator& isObject();
    /// A whole number that fits into 32 bits.
    TJsonValueValidator& isInteger();
    /// Looks at the first element only; Undefined stands for any array, also an empty one.
    TJsonValueValidator& isArrayOf(QJsonValue::Type type);

    /// A missing member is a valid null.
    TJsonValueValidator operator[](const QString& key);

private:
    TJsonValueValidator& require(bool condition);

    QJsonValue held;
    bool valid;
};

class TJsonArrayValidator {
public:
    explicit TJsonArrayValidator(const QJsonArray& array, bool valid = true) : held(array), valid(valid) {}

    bool isValid() const { return valid; }
    const QJsonArray& value() const { return held; }

    TJsonValueValidator first() const;

private:
    QJsonArray held;
    bool valid;
};

/// Looking a missing member up makes the validator itself invalid: take a fresh one for every member that is
/// checked on its own.
class TJsonObjectValidator {
public:
    explicit TJsonObjectValidator(const QJsonObject& object, bool valid = true) : held(object), valid(valid) {}

    bool isValid() const { return valid; }
    const QJsonObject& value() const { return held; }

    TJsonValueValidator operator[](const QString& key);
    TJsonArrayValidator array(const QString& key);

private:
    QJsonObject held;
    bool valid;
};

/// These read one member and fall back when it is missing or of another type. Numbers are brought into the
/// given range, the default included.
bool jsonBoolOrDefault(const QJsonObject& object, const QString& key, bool defaultValue);
int jsonIntOrDefault(const QJsonObject& object, const QString& key, int minimum, int maximum, int defaultValue);
double jsonDoubleOrDefault(const QJsonObject& object, const QString& key, double minimum, double maximum,
                           double defaultValue);
QString jsonStringOrEmpty(const QJsonObject& object, const QString& key);
QJsonObject jsonObjectOrEmpty(const QJsonObject& object, const QString& key);
QJsonArray jsonArrayOrEmpty(const QJsonObject& object, const QString& key);

}
