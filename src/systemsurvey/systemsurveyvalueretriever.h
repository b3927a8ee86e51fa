#pragma once

#include "systemsurvey/processoridentification.h"

#include <vector>

namespace systemsurvey {

struct TScreenInformation {
    /// In pixels.
    int width = 0;
    int height = 0;
    bool isPrimary = false;
    /// In Hz.
    int refreshRate = 0;
};

struct TProcessorInformation : TProcessorIdentification {
    int numaNodes = 0;
    int packages = 0;
    int cores = 0;
    int logicalProcessors = 0;
    /// In MHz.
    double clockSpeed = 0.0;
};

struct TOperatingSystemInformation {
    QString family;
    QString productName;
    QString addition;
};

struct TGraphicsAdapterInformation {
    QString name;
    /// In bytes; 0 when the driver doesn't tell.
    quint64 memory = 0;
    quint32 vendorId = 0;
    quint32 deviceId = 0;
    QString driverVersion;
};

/// Answers questions about the machine that the client runs on. What can't be found out is 0 or empty; of the
/// processor's maker and name, a text says so. Nothing is kept between the calls.
class TSystemSurveyValueRetriever {
public:
    /// The folder that holds the system's "proc" and "sys".
    explicit TSystemSurveyValueRetriever(const QString& systemFolder = QString());

    std::vector<TScreenInformation> screens() const;
    TProcessorInformation processor() const;
    TOperatingSystemInformation operatingSystem() const;
    /// In bytes.
    quint64 totalPhysicalMemory() const;
    void processorTopology(int& numaNodes, int& packages, int& cores, int& logicalProcessors) const;
    /// Of the fastest processor.
    double processorSpeedMHz() const;
    std::vector<TGraphicsAdapterInformation> graphicsAdapters() const;

private:
    QString systemFolder;
};

}
