#pragma once

#include <QByteArray>
#include <QString>
#include <QtEndian>
#include <stdexcept>

/// The server writes and reads messages by itself, not with the client's code: what the client misreads shows.
namespace localworld {

class TByteWriter {
public:
    TByteWriter& u8(quint8 value) { return number(value); }
    TByteWriter& u16(quint16 value) { return number(value); }
    TByteWriter& u32(quint32 value) { return number(value); }
    TByteWriter& u64(quint64 value) { return number(value); }
    template <typename TEnum>
    requires std::is_enum_v<TEnum> TByteWriter& u8(TEnum value) { return number(quint8(value)); }
    /// In Latin-1.
    TByteWriter& text(const QString& text) { return string(text.toLatin1()); }
    /// After its length.
    TByteWriter& string(const QByteArray& text) { return u16(quint16(text.size())).raw(text); }
    TByteWriter& raw(const QByteArray& data)
    {
        bytes += data;
        return *this;
    }
    /// A number with a fixed count of decimal places.
    TByteWriter& decimal(quint8 places, qint64 scaledValue)
    {
        return u8(places).u32(quint32(scaledValue + 0x7FFFFFFF));
    }
    TByteWriter& position(quint16 x, quint16 y, quint8 z) { return u16(x).u16(y).u8(z); }
    TByteWriter& position(const auto& field) { return position(field.x, field.y, field.z); }

    operator QByteArray() const { return bytes; }

private:
    template <typename T>
    TByteWriter& number(T value)
    {
        value = qToLittleEndian(value);
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
        return *this;
    }

    QByteArray bytes;
};

/// Throws std::runtime_error with the complaint unless a client has kept the rule.
inline void checkProtocol(bool isKept, const char* complaint)
{
    if (!isKept)
        throw std::runtime_error(complaint);
}

/// Throws std::runtime_error beyond the end.
class TByteReader {
public:
    explicit TByteReader(const QByteArray& bytes) : bytes(bytes) {}

    quint8 u8() { return number<quint8>(); }
    quint16 u16() { return number<quint16>(); }
    quint32 u32() { return number<quint32>(); }
    quint64 u64() { return number<quint64>(); }
    QByteArray string() { return raw(u16()); }
    QString text() { return QString::fromLatin1(string()); }
    QByteArray raw(int count)
    {
        checkProtocol(count <= bytes.size() - position, "message too short");
        position += count;
        return bytes.mid(position - count, count);
    }
    QByteArray rest() { return raw(bytes.size() - position); }

private:
    template <typename T>
    T number()
    {
        return qFromLittleEndian<T>(raw(sizeof(T)).constData());
    }

    QByteArray bytes;
    int position = 0;
};

}
