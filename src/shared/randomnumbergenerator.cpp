#include "shared/randomnumbergenerator.h"

#include <QDebug>

namespace velmo::shared {

namespace {
/// A range turned round gives its first number.
template <typename T>
T draw(std::mt19937& engine, T min, T max)
{
    if (min > max)
        qWarning() << "Random range violates Min <= Max:" << min << max;
    return min < max ? std::uniform_int_distribution<T>(min, max)(engine) : min;
}
}

TRandomNumberGenerator::TRandomNumberGenerator() : engine(std::random_device()()) {}

std::shared_ptr<TRandomNumberGenerator> TRandomNumberGenerator::instance()
{
    static const auto generator = std::make_shared<TRandomNumberGenerator>();
    return generator;
}

quint32 TRandomNumberGenerator::getNumber(quint32 min, quint32 max)
{
    return getInteger(min, max);
}

quint32 TRandomNumberGenerator::getInteger(quint32 min, quint32 max)
{
    return draw(engine, min, max);
}

qint64 TRandomNumberGenerator::getInteger64(qint64 min, qint64 max)
{
    return draw(engine, min, max);
}

}
