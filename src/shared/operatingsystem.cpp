#include "shared/operatingsystem.h"

#include <QString>
#include <QSysInfo>

namespace velmo::shared {

EOperatingSystem currentOperatingSystem()
{
    using enum EOperatingSystem;
    const QString product = QSysInfo::productType();
    if (product == QLatin1String("windows"))
        return Windows;
    if (product == QLatin1String("osx") || product == QLatin1String("darwin"))
        return MacOS;
    return QSysInfo::kernelType() == QLatin1String("linux") ? Linux : Unknown;
}

}
