#include "systemsurvey/systemsurveyvalueretriever.h"

#include <cstring>
#include <gtest/gtest.h>
#include <map>
#include <QDir>
#include <QTemporaryDir>

using namespace systemsurvey;

namespace {

/// A folder with the files in which a system describes itself.
class TDescribedSystem {
public:
    void write(const QString& path, const QByteArray& value)
    {
        const QFileInfo info(folder.filePath(path));
        QDir().mkpath(info.path());
        QFile file(info.filePath());
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(value + '\n');
    }

    TSystemSurveyValueRetriever retriever() const { return TSystemSurveyValueRetriever(folder.path()); }

    QTemporaryDir folder;
};

TIdentificationLeaf textLeaf(const char (&text)[17])
{
    TIdentificationLeaf leaf;
    std::memcpy(leaf.data(), text, sizeof leaf);
    return leaf;
}

}

TEST(SystemSurvey, CountsProcessors)
{
    TDescribedSystem system;
    constexpr int Packages = 2, CoresPerPackage = 4;
    for (int core = 0; core < Packages * CoresPerPackage; ++core) {
        for (int thread : {core, core + Packages * CoresPerPackage}) {
            const QString cpu = QString("sys/devices/system/cpu/cpu%1/").arg(thread);
            const int package = core / CoresPerPackage;
            system.write(cpu + "topology/physical_package_id", QByteArray::number(package));
            system.write(cpu + "topology/thread_siblings_list",
                         QByteArray::number(core) + "," + QByteArray::number(core + 8));
            system.write(cpu + "cpufreq/cpuinfo_max_freq", package == 1 ? "4200000" : "3600000");
            system.write(QString("sys/devices/system/node/node%1/cpulist").arg(package), "");
        }
    }
    system.write("sys/devices/system/cpu/cpu99/online", "0");
    system.write("sys/devices/system/cpu/cpufreq/none", "");

    const TProcessorInformation processor = system.retriever().processor();
    EXPECT_EQ(processor.numaNodes, 2);
    EXPECT_EQ(processor.packages, 2);
    EXPECT_EQ(processor.cores, 8);
    EXPECT_EQ(processor.logicalProcessors, 16);
    EXPECT_EQ(processor.clockSpeed, 4200.0);
}

TEST(SystemSurvey, TakesThePresentSpeedOfAVirtualMachine)
{
    TDescribedSystem system;
    system.write("proc/cpuinfo", "processor\t: 0\ncpu MHz\t\t: 2096.5\n\nprocessor\t: 1\ncpu MHz\t\t: 2000.0\n");
    EXPECT_EQ(system.retriever().processorSpeedMHz(), 2096.5);
    EXPECT_EQ(TDescribedSystem().retriever().processorSpeedMHz(), 0.0);
}

TEST(SystemSurvey, ListsGraphicsAdapters)
{
    TDescribedSystem system;
    const QString device = "sys/bus/pci/devices/0000:01:00.0/";
    system.write(device + "class", "0x030000");
    system.write(device + "vendor", "0x1002");
    system.write(device + "device", "0x73df");
    system.write(device + "mem_info_vram_total", "12868124672");
    system.write("sys/module/amdgpu/version", "6.1.5");
    ASSERT_TRUE(QFile::link("../../../../module/amdgpu", system.folder.filePath(device + "driver")));
    system.write("sys/bus/pci/devices/0000:00:00.0/class", "0x060000");

    const auto adapters = system.retriever().graphicsAdapters();
    ASSERT_EQ(adapters.size(), 1u);
    EXPECT_EQ(adapters[0].name, "amdgpu 0x1002:0x73df");
    EXPECT_EQ(adapters[0].memory, 12868124672u);
    EXPECT_EQ(adapters[0].vendorId, 0x1002u);
    EXPECT_EQ(adapters[0].deviceId, 0x73dfu);
    EXPECT_EQ(adapters[0].driverVersion, "6.1.5");
}

TEST(SystemSurvey, KnowsThisMachine)
{
    const TSystemSurveyValueRetriever retriever;
    EXPECT_GT(retriever.totalPhysicalMemory(), 1u << 28);
    EXPECT_GT(retriever.processor().logicalProcessors, 0);
    const auto screens = retriever.screens();
    ASSERT_FALSE(screens.empty());
    EXPECT_TRUE(screens[0].isPrimary);
    EXPECT_GT(screens[0].width, 0);
}

TEST(ProcessorIdentification, ReadsVendorBrandAndFeatures)
{
    std::map<quint32, TIdentificationLeaf> leaves = {
        {0, {0, 0x756e6547, 0x6c65746e, 0x49656e69}}, // "Genu", "ntel", "ineI"
        {1, {0, 0, 0, 1u << 26}},
        {0x80000000, {0x80000004}},
        {0x80000001, {0, 0, 0, 1u << 29}},
        {0x80000002, textLeaf("  Fast(TM)   CPU")},
        {0x80000003, textLeaf(" @ 3 GHz\0ignored")},
    };
    const auto readLeaf = [&leaves](quint32 leaf) { return leaves[leaf]; };

    TProcessorIdentification processor = identifyProcessor(readLeaf);
    EXPECT_EQ(processor.vendor, "Intel");
    EXPECT_EQ(processor.brand, "Fast(TM) CPU @ 3 GHz");
    EXPECT_TRUE(processor.isX86_64);
    EXPECT_FALSE(processor.hasSSE);
    EXPECT_TRUE(processor.hasSSE2);

    leaves[0] = {0, 0x74726f56, 0x436f5320, 0x36387865}; // "Vort", " SoC", "ex86"
    leaves[0x80000000] = {0x80000000};
    processor = identifyProcessor(readLeaf);
    EXPECT_EQ(processor.vendor, " Vortex");
    EXPECT_EQ(processor.brand, "Acquiring Brand Name not supported");
    EXPECT_FALSE(processor.isX86_64);

    leaves[0] = {};
    EXPECT_EQ(identifyProcessor(readLeaf).vendor, "Unknown Manufacturer");
}
