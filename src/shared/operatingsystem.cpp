#include "shared/operatingsystem.h"

#include <QString>
#include <QSysInfo>

namespace shared {

int currentOperatingSystem()
{
    const QString product = QSysInfo::productType();
    if (product == QLatin1String("windows"))
        return 1;
    if (product == QLatin1String("osx") || product == QLatin1String("darwin"))
        return 2;
    return QSysInfo::kernelType() == QLatin1String("linux") ? 3 : 0;
}

}
