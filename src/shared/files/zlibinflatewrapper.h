#pragma once

#include <memory>
#include <QString>
#include <vector>

struct z_stream_s;

namespace velmo::shared {

/// The stream that a zlib operation works on, and what went wrong last.
class TZlibBaseWrapper {
public:
    virtual ~TZlibBaseWrapper() = default;

    bool isInitialized() const { return stream != nullptr; }
    const QString& lastErrorText() const { return lastError; }

protected:
    /// Notes the error and returns its code.
    int fail(const char* message, int code);

    std::shared_ptr<z_stream_s> stream;
    QString lastError;
};

/// Inflates the game server's compressed packets, which are raw deflate data. In finish mode every packet is a
/// stream of its own; in sync mode all packets are one stream, cut at the sender's flushes.
class TZlibInflateWrapper : public TZlibBaseWrapper {
public:
    /// The most that one packet can inflate to.
    static constexpr int MaximumOutputSize = 65535;

    /// Returns a zlib code. A second call keeps the stream.
    int init(bool finishMode);

    /// Returns a zlib code. The output holds the bytes that were produced, also after an error.
    int inflate(const unsigned char* input, std::size_t length, std::vector<unsigned char>& output);

private:
    int inflateStep(const unsigned char* input, std::size_t length);

    bool finishMode = false;
};

}
