#pragma once

#include <array>
#include <functional>
#include <QString>

namespace systemsurvey {

struct TProcessorIdentification {
    QString vendor;
    QString brand;
    bool isX86_64 = false;
    bool hasSSE = false;
    bool hasSSE2 = false;
};

/// EAX, EBX, ECX and EDX after the identification instruction for a leaf.
using TIdentificationLeaf = std::array<quint32, 4>;

/// All 0 on processors that have no such instruction.
TIdentificationLeaf readIdentificationLeaf(quint32 leaf);

TProcessorIdentification
identifyProcessor(const std::function<TIdentificationLeaf(quint32 leaf)>& readLeaf = readIdentificationLeaf);

}
