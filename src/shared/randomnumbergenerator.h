#pragma once

#include <memory>
#include <QtGlobal>
#include <random>

namespace velmo::shared {

/// The source of chance for animations and random picks, on the GUI thread only. Keys come from cryptographic random
/// pools.
class TRandomNumberGenerator {
public:
    TRandomNumberGenerator();

    static std::shared_ptr<TRandomNumberGenerator> instance();

    /// These draw from min to max, both included.
    quint32 getNumber(quint32 min, quint32 max);
    quint32 getInteger(quint32 min, quint32 max);
    qint64 getInteger64(qint64 min, qint64 max);

    /// Makes the following draws repeat from run to run.
    void seed(quint32 value) { engine.seed(value); }

private:
    std::mt19937 engine;
};

}
