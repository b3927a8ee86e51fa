#include "systemsurvey/processoridentification.h"

#include <cstring>
#include <string_view>
#if defined(__x86_64__) || defined(__i386__)
#include <cpuid.h>
#endif

namespace systemsurvey {

namespace {

enum ERegister { EAX, EBX, ECX, EDX };

constexpr quint32 HighestExtendedLeaf = 0x80000000;
constexpr quint32 ExtendedFeatures = 0x80000001;
constexpr quint32 BrandLeaves[] = {0x80000002, 0x80000003, 0x80000004};

/// The spaces before two of the names belong to them.
constexpr struct {
    std::string_view identification;
    const char* name;
} Vendors[] = {
    {"AMDisbetter!", "AMD"},       {"AuthenticAMD", "AMD"},
    {"CentaurHauls", "Centaur"},   {"CyrixInstead", "Cyrix"},
    {"GenuineIntel", "Intel"},     {"TransmetaCPU", "Transmeta"},
    {"GenuineTMx86", "Transmeta"}, {"Geode by NSC", "National Semiconductor"},
    {"NexGenDriven", "NexGen"},    {"RiseRiseRise", "Rise"},
    {"SiS SiS SiS ", "SiS"},       {"UMC UMC UMC ", "UMC"},
    {"VIA VIA VIA ", "VIA"},       {"Vortex86 SoC", " Vortex"},
    {"KVMKVMKVMKVM", "KVM"},       {"Microsoft Hv", "Microsoft Hyper-V or Windows Virtual PC"},
    {"VMwareVMware", "VMware"},    {"XenVMMXenVMM", " Xen HVM"},
};

QString vendorName(const TIdentificationLeaf& leaf)
{
    const quint32 inOrder[] = {leaf[EBX], leaf[EDX], leaf[ECX]};
    char identification[sizeof inOrder];
    std::memcpy(identification, inOrder, sizeof inOrder);
    for (const auto& vendor : Vendors) {
        if (vendor.identification == std::string_view(identification, sizeof identification))
            return QString::fromLatin1(vendor.name);
    }
    return QStringLiteral("Unknown Manufacturer");
}

bool hasBit(quint32 value, int bit)
{
    return value >> bit & 1;
}

}

TIdentificationLeaf readIdentificationLeaf([[maybe_unused]] quint32 leaf)
{
    TIdentificationLeaf registers = {};
#if defined(__x86_64__) || defined(__i386__)
    __cpuid(leaf, registers[EAX], registers[EBX], registers[ECX], registers[EDX]);
#endif
    return registers;
}

TProcessorIdentification identifyProcessor(const std::function<TIdentificationLeaf(quint32 leaf)>& readLeaf)
{
    TProcessorIdentification processor;
    processor.vendor = vendorName(readLeaf(0));

    const quint32 highestLeaf = readLeaf(HighestExtendedLeaf)[EAX];
    if (highestLeaf >= BrandLeaves[2]) {
        QByteArray brand;
        for (const quint32 leaf : BrandLeaves) {
            const TIdentificationLeaf registers = readLeaf(leaf);
            brand.append(reinterpret_cast<const char*>(registers.data()), sizeof registers);
        }
        // The text ends at its first NUL.
        processor.brand = QString::fromLatin1(brand.constData()).simplified();
    } else {
        processor.brand = QStringLiteral("Acquiring Brand Name not supported");
    }

    processor.isX86_64 = highestLeaf >= ExtendedFeatures && hasBit(readLeaf(ExtendedFeatures)[EDX], 29);
    const quint32 features = readLeaf(1)[EDX];
    processor.hasSSE = hasBit(features, 25);
    processor.hasSSE2 = hasBit(features, 26);
    return processor;
}

}
