#include "systemsurvey/systemsurveyvalueretriever.h"

#include <algorithm>
#include <QDir>
#include <QGuiApplication>
#include <QScreen>
#include <QSet>
#include <sys/sysinfo.h>

namespace systemsurvey {

namespace {

/// The content of one of the system's files without the white space around it; empty when there is none.
QByteArray readValue(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll().trimmed() : QByteArray();
}

/// The paths of the numbered folders: cpu0, cpu1 and so on.
QStringList numberedFolders(const QString& parent, const QString& name)
{
    QStringList paths;
    for (const QFileInfo& folder : QDir(parent).entryInfoList({name + "[0-9]*"}, QDir::Dirs))
        paths << folder.filePath();
    return paths;
}

}

TSystemSurveyValueRetriever::TSystemSurveyValueRetriever(const QString& systemFolder) : systemFolder(systemFolder) {}

std::vector<TScreenInformation> TSystemSurveyValueRetriever::screens() const
{
    std::vector<TScreenInformation> result;
    for (const QScreen* screen : QGuiApplication::screens()) {
        const QSize size = screen->geometry().size();
        result.push_back(
            {size.width(), size.height(), screen == QGuiApplication::primaryScreen(), int(screen->refreshRate())});
    }
    return result;
}

TProcessorInformation TSystemSurveyValueRetriever::processor() const
{
    TProcessorInformation result{identifyProcessor()};
    processorTopology(result.numaNodes, result.packages, result.cores, result.logicalProcessors);
    result.clockSpeed = processorSpeedMHz();
    return result;
}

TOperatingSystemInformation TSystemSurveyValueRetriever::operatingSystem() const
{
    return {QSysInfo::kernelType(), QSysInfo::prettyProductName(), {}};
}

quint64 TSystemSurveyValueRetriever::totalPhysicalMemory() const
{
    struct sysinfo memory = {};
    return sysinfo(&memory) == 0 ? quint64(memory.totalram) * memory.mem_unit : 0;
}

void TSystemSurveyValueRetriever::processorTopology(int& numaNodes, int& packages, int& cores,
                                                    int& logicalProcessors) const
{
    QSet<QByteArray> packageIds, threadsOfCores;
    logicalProcessors = 0;
    for (const QString& processor : numberedFolders(systemFolder + "/sys/devices/system/cpu", "cpu")) {
        const QByteArray threads = readValue(processor + "/topology/thread_siblings_list");
        // A processor that is switched off has no topology.
        if (threads.isEmpty())
            continue;
        ++logicalProcessors;
        threadsOfCores.insert(threads);
        packageIds.insert(readValue(processor + "/topology/physical_package_id"));
    }
    packages = packageIds.size();
    cores = threadsOfCores.size();
    numaNodes = numberedFolders(systemFolder + "/sys/devices/system/node", "node").size();
}

double TSystemSurveyValueRetriever::processorSpeedMHz() const
{
    double highest = 0.0;
    for (const QString& processor : numberedFolders(systemFolder + "/sys/devices/system/cpu", "cpu"))
        highest = std::max(highest, readValue(processor + "/cpufreq/cpuinfo_max_freq").toDouble() / 1000.0);
    if (highest > 0.0)
        return highest;

    // Virtual machines mostly tell only the present speed.
    for (const QByteArray& line : readValue(systemFolder + "/proc/cpuinfo").split('\n')) {
        if (line.startsWith("cpu MHz"))
            highest = std::max(highest, line.mid(line.indexOf(':') + 1).toDouble());
    }
    return highest;
}

std::vector<TGraphicsAdapterInformation> TSystemSurveyValueRetriever::graphicsAdapters() const
{
    constexpr char displayControllerClass[] = "0x03";
    std::vector<TGraphicsAdapterInformation> result;
    const QDir devices(systemFolder + "/sys/bus/pci/devices");
    for (const QFileInfo& device : devices.entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot)) {
        const QString path = device.filePath();
        if (!readValue(path + "/class").startsWith(displayControllerClass))
            continue;
        const QString driver = QFileInfo(QFileInfo(path + "/driver").symLinkTarget()).fileName();
        const QByteArray vendor = readValue(path + "/vendor");
        const QByteArray model = readValue(path + "/device");
        result.push_back({
            QStringLiteral("%1 %2:%3").arg(driver, QString::fromLatin1(vendor), QString::fromLatin1(model)).trimmed(),
            readValue(path + "/mem_info_vram_total").toULongLong(),
            vendor.toUInt(nullptr, 16),
            model.toUInt(nullptr, 16),
            QString::fromLatin1(readValue(systemFolder + "/sys/module/" + driver + "/version")),
        });
    }
    return result;
}

}
