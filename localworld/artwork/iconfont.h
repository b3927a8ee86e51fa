#pragma once

#include <QBrush>
#include <QHash>
#include <QImage>
#include <QRawFont>
#include <QString>

namespace localworld {

/// The signs of the interface, drawn from the installed icon font by the font's own names
/// ("magnify"). Needs a QGuiApplication.
class TIconFont {
public:
    /// Throws std::runtime_error when the font package is not installed.
    TIconFont();

    /// The sign alone on a transparent square of `size` pixels. The brush's coordinates run from 0
    /// to 1 over the square. Throws std::out_of_range for an unknown name.
    QImage sign(const QString& name, int size, const QBrush& brush) const;

private:
    QHash<QString, uint> codePoints;
    QString fontFile;
};

}
