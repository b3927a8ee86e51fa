#include "project/projectfolders.h"

#include <QDir>

namespace velmo::project {

QString sourcePath(const QString& relativePath)
{
    return QDir(QStringLiteral(SOURCE_FOLDER)).filePath(relativePath);
}

QString buildPath(const QString& relativePath)
{
    return QDir(QStringLiteral(BUILD_FOLDER)).filePath(relativePath);
}

}
