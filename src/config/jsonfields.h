#pragma once

#include <map>
#include <QDateTime>
#include <QJsonArray>
#include <QJsonObject>
#include <QStringList>
#include <span>
#include <tuple>
#include <vector>

/// Reading and writing of stored records. A record names its members and their keys once, in a constexpr tuple
/// called `fields`; readValue and writeValue do the rest, for lists and maps of records as well. A TJsonField that
/// is missing in the file or has the wrong type leaves its member as it is, so a record read into a new one falls
/// back to its defaults.
namespace velmo::config {

// False when the value has the wrong type. A whole number beyond the type's limits is cut to them.
bool readValue(const QJsonValue& json, bool& value);
bool readValue(const QJsonValue& json, int& value);
bool readValue(const QJsonValue& json, quint8& value);
bool readValue(const QJsonValue& json, quint16& value);
bool readValue(const QJsonValue& json, float& value);
bool readValue(const QJsonValue& json, double& value);
bool readValue(const QJsonValue& json, QString& value);
bool readValue(const QJsonValue& json, QDateTime& value);

inline QJsonValue writeValue(bool value)
{
    return value;
}
inline QJsonValue writeValue(int value)
{
    return value;
}
inline QJsonValue writeValue(float value)
{
    return static_cast<double>(value);
}
inline QJsonValue writeValue(double value)
{
    return value;
}
inline QJsonValue writeValue(const QString& value)
{
    return value;
}

inline QJsonValue writeValue(const QDateTime& value)
{
    return value.toUTC().toString(Qt::ISODateWithMs);
}

template <typename Record>
concept TJsonRecord = requires
{
    Record::fields;
};

template <typename List>
concept TJsonList = requires(List& list, typename List::value_type element)
{
    list.push_back(element);
};

template <TJsonRecord Record>
bool readValue(const QJsonValue& json, Record& record)
{
    const QJsonObject object = json.toObject();
    std::apply([&](const auto&... field) { (field.read(object[QLatin1String(field.key)], record), ...); },
               Record::fields);
    return json.isObject();
}

template <TJsonRecord Record>
QJsonValue writeValue(const Record& record)
{
    QJsonObject object;
    std::apply([&](const auto&... field) { ((object[QLatin1String(field.key)] = field.write(record)), ...); },
               Record::fields);
    return object;
}

/// Elements of the wrong type are left out.
template <TJsonList List>
bool readValue(const QJsonValue& json, List& list)
{
    if (!json.isArray())
        return false;
    list.clear();
    for (const QJsonValue& entry : json.toArray())
        if (typename List::value_type element{}; readValue(entry, element))
            list.push_back(element);
    return true;
}

template <TJsonList List>
QJsonValue writeValue(const List& list)
{
    QJsonArray array;
    for (const auto& element : list)
        array.append(writeValue(element));
    return array;
}

/// The file holds the numbers as decimal keys of an object.
template <typename Number, typename Value>
bool readValue(const QJsonValue& json, std::map<Number, Value>& map)
{
    if (!json.isObject())
        return false;
    map.clear();
    const QJsonObject object = json.toObject();
    for (auto entry = object.begin(); entry != object.end(); ++entry) {
        bool isNumber = false;
        const int number = entry.key().toInt(&isNumber);
        Value value{};
        if (isNumber && number == static_cast<Number>(number) && readValue(entry.value(), value))
            map[static_cast<Number>(number)] = value;
    }
    return true;
}

template <typename Number, typename Value>
QJsonValue writeValue(const std::map<Number, Value>& map)
{
    QJsonObject object;
    for (const auto& [number, value] : map)
        object[QString::number(number)] = writeValue(value);
    return object;
}

template <typename Record, typename Value>
struct TJsonField {
    const char* key;
    Value Record::*member;

    void read(const QJsonValue& json, Record& record) const { readValue(json, record.*member); }
    QJsonValue write(const Record& record) const { return writeValue(record.*member); }
};

/// How a number is called in a file.
struct TNumberName {
    int number;
    const char* name;
};

/// Null for a number without a name.
QString nameOfNumber(std::span<const TNumberName> names, int number);
/// The number of a name, or else the given one.
int numberOfName(std::span<const TNumberName> names, const QJsonValue& json, int otherwise);

/// A list of numbers that the file holds by name. Unknown names are left out.
template <typename Record, typename Numbers>
struct TJsonNamesField {
    const char* key;
    Numbers Record::*member;
    std::span<const TNumberName> names;

    void read(const QJsonValue& json, Record& record) const
    {
        if (!json.isArray())
            return;
        Numbers& numbers = record.*member;
        numbers.clear();
        for (const QJsonValue& entry : json.toArray())
            if (const int number = numberOfName(names, entry, -1); number != -1)
                numbers.insert(numbers.end(), number);
    }
    QJsonValue write(const Record& record) const
    {
        QJsonArray array;
        for (const int number : record.*member)
            array.append(nameOfNumber(names, number));
        return array;
    }
};

}
