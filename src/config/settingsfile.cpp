#include "config/settingsfile.h"

#include <QFileInfo>
#include <QJsonDocument>
#include <QSaveFile>
#include <stdexcept>

namespace velmo::config {

QJsonObject settingsOf(const QJsonDocument& document, const QString& path)
{
    if (!document.isObject() && QFileInfo(path).size() > 0)
        throw std::runtime_error(QStringLiteral("Unable to read settings from '%1'").arg(path).toStdString());
    return document.object();
}

void keepUnreadableFile(const QString& path)
{
    QString copy = path + ".invalid";
    for (int number = 2; QFileInfo(copy).isFile(); ++number)
        copy = path + ".invalid" + QString::number(number);

    QFile original(path);
    QSaveFile saved(copy);
    const bool isOpen = original.open(QIODevice::ReadOnly) && saved.open(QIODevice::WriteOnly | QIODevice::Unbuffered);
    if (!isOpen || saved.write(original.readAll()) != original.size() || !saved.commit())
        throw std::runtime_error(QStringLiteral("Unable to copy '%1' to '%2'").arg(path, copy).toStdString());
}

}
