#pragma once

#include <memory>
#include <QDataStream>

namespace velmo::shared {

/// Writes numbers, texts and bytes as TIODeviceReader reads them. It reports no errors: ask the device where they
/// matter.
class TIODeviceWriter {
public:
    /// Doesn't open the device.
    TIODeviceWriter(std::shared_ptr<QIODevice> device, QDataStream::ByteOrder byteOrder);
    TIODeviceWriter(const TIODeviceWriter&) = delete;
    TIODeviceWriter& operator=(const TIODeviceWriter&) = delete;
    /// Closes the device if open was called here.
    ~TIODeviceWriter();

    bool isOpen() const;
    bool open(QIODevice::OpenMode mode);
    void close();

    void writeUInt8(quint8 value);
    void writeUInt16(quint16 value);
    void writeUInt32(quint32 value);
    void writeUInt64(quint64 value);

    /// Latin-1 after a length of 8 bits; cut to 255 characters.
    void writeShortString(const QString& text);
    /// Latin-1 after a length of 16 bits; cut to 65,535 characters.
    void writeString(const QString& text);
    /// Without a length.
    void writeBytes(const QByteArray& bytes);
    void writeBool(bool value);

    qint64 pos() const;
    qint64 size() const;

private:
    std::shared_ptr<QIODevice> device;
    QDataStream stream;
    bool openedHere = false;
};

}
