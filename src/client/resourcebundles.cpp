#include "client/resourcebundles.h"

#include <QCoreApplication>
#include <QDir>
#include <QResource>
#include <stdexcept>

namespace velmo::client {

QString resourceBundlePath(const QString& name)
{
    return QDir(QCoreApplication::applicationDirPath()).filePath(QStringLiteral("%1_resources.rcc").arg(name));
}

void registerResourceBundles(const QStringList& names)
{
    for (const QString& name : names) {
        const QString path = resourceBundlePath(name);
        QString error;
        if (!QFile::exists(path))
            error = QStringLiteral("Could not register resource '%1'. File '%2' not found");
        else if (!QResource::registerResource(path))
            error = QStringLiteral("Could not register resource '%1' in File '%2'. Error while registering");
        if (!error.isEmpty())
            throw std::runtime_error(error.arg(name, path).toStdString());
    }
}

}
