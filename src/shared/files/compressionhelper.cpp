#include "shared/files/compressionhelper.h"

namespace velmo::shared {

QByteArray TCompressionHelper::decompress(const QByteArray& data)
{
    std::vector<unsigned char> output;
    result = inflater.inflate(reinterpret_cast<const unsigned char*>(data.constData()), data.size(), output);
    return {reinterpret_cast<const char*>(output.data()), int(output.size())};
}

int TCompressionHelper::initialize(bool finishMode)
{
    return inflater.init(finishMode);
}

bool TCompressionHelper::isInitialized() const
{
    return inflater.isInitialized();
}

}
