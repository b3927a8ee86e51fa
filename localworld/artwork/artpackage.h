#pragma once

#include <QHash>
#include <QImage>
#include <QString>

namespace localworld {

/// The pictures of the installed art package, by the names they have there ("sword_3.111"). villagepackage.h and
/// picturesheets.h have the others.
class TArtPackage {
public:
    /// Throws std::runtime_error when the package is not installed or not readable.
    explicit TArtPackage(const QString& file = QStringLiteral("/usr/share/games/crossfire-client/crossfire.base"));

    bool contains(const QString& name) const { return pictures.contains(name); }

    /// In Format_ARGB32. Throws std::out_of_range for a name that the package doesn't have.
    QImage picture(const QString& name) const;

private:
    QHash<QString, QByteArray> pictures;
};

}
