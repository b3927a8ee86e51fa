#pragma once

#include <QBuffer>

namespace velmo::network {

/// The plain bytes of messages between the packets and the translators. Open for reading and writing from
/// the start; bytes that are appended wait behind the read position.
class TUnencryptedRawMessageStream : public QBuffer {
public:
    TUnencryptedRawMessageStream() { open(ReadWrite); }

    void append(const QByteArray& bytes) { buffer().append(bytes); }

    /// From the read position to the end.
    QByteArray readAllData() { return readAll(); }

    void discardReadData()
    {
        buffer().remove(0, int(pos()));
        seek(0);
    }
};

}
