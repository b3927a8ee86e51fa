#include "shared/files/zlibinflatewrapper.h"

#include <new>
#include <zlib.h>

namespace velmo::shared {

namespace {
/// Raw deflate data with the largest window.
constexpr int RawWindowBits = -15;
/// The end of every flush. The sender leaves it out.
constexpr unsigned char SyncFlushTrailer[] = {0x00, 0x00, 0xff, 0xff};

void endStream(z_stream_s* stream)
{
    inflateEnd(stream);
    delete stream;
}
}

int TZlibBaseWrapper::fail(const char* message, int code)
{
    lastError = QStringLiteral("%1 (%2)").arg(QLatin1String(message)).arg(code);
    return code;
}

int TZlibInflateWrapper::init(bool finishMode)
{
    this->finishMode = finishMode;
    if (stream) {
        fail("TZlibInflateWrapper::init: already initialized", Z_STREAM_ERROR);
        return Z_OK;
    }

    std::shared_ptr<z_stream_s> created(new (std::nothrow) z_stream_s(), endStream);
    if (!created)
        return Z_MEM_ERROR;
    if (const int code = inflateInit2(created.get(), RawWindowBits); code != Z_OK)
        return fail("Error during inflateInit2", code);
    stream = std::move(created);
    return Z_OK;
}

int TZlibInflateWrapper::inflate(const unsigned char* input, std::size_t length, std::vector<unsigned char>& output)
{
    output.resize(MaximumOutputSize);
    stream->next_out = output.data();
    stream->avail_out = MaximumOutputSize;

    int code = inflateStep(input, length);
    if (!finishMode && (code == Z_OK || code == Z_STREAM_END))
        code = inflateStep(SyncFlushTrailer, sizeof SyncFlushTrailer);
    output.resize(MaximumOutputSize - stream->avail_out);

    const bool complete = code == (finishMode ? Z_STREAM_END : Z_OK);
    if (!complete)
        fail("Error during inflating", code);

    // Packets are independent in finish mode, so a damaged one must not spoil the next.
    if (finishMode) {
        if (const int resetCode = inflateReset(stream.get()); resetCode != Z_OK && complete)
            return fail("Error during inflateReset", resetCode);
    }
    return complete ? Z_OK : code;
}

int TZlibInflateWrapper::inflateStep(const unsigned char* input, std::size_t length)
{
    stream->next_in = const_cast<unsigned char*>(input);
    stream->avail_in = uInt(length);
    return ::inflate(stream.get(), finishMode ? Z_FINISH : Z_SYNC_FLUSH);
}

}
