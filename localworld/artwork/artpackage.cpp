#include "artwork/artpackage.h"

#include <QFile>
#include <stdexcept>

namespace localworld {

TArtPackage::TArtPackage(const QString& fileName)
{
    QFile file(fileName);
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error("The art package is missing: " + fileName.toStdString());

    // Each picture follows a line "IMAGE <bytes> <path>".
    while (!file.atEnd()) {
        const QList<QByteArray> header = file.readLine().trimmed().split(' ');
        if (header.size() != 3 || header[0] != "IMAGE")
            throw std::runtime_error("The art package is damaged: " + fileName.toStdString());
        const QString path = QString::fromLatin1(header[2]);
        pictures.insert(path.section('/', -1), file.read(header[1].toInt()));
    }
}

QImage TArtPackage::picture(const QString& name) const
{
    const auto data = pictures.constFind(name);
    if (data == pictures.constEnd())
        throw std::out_of_range("The art package has no picture " + name.toStdString());
    return QImage::fromData(*data, "PNG").convertToFormat(QImage::Format_ARGB32);
}

}
