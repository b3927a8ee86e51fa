#pragma once

#include "project/projectfolders.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QFileInfo>
#include <QImage>

/// Whether both have one size, and so many pixels at most differ by more than the eye forgives. Otherwise the picture
/// is written to the temporary folder under the name, and beside it a faded copy in which those pixels are red.
inline testing::AssertionResult looksLike(const QImage& picture, const QImage& reference, const QString& name,
                                          int forgivenPixels = 0)
{
    constexpr int Tolerance = 12;

    QImage difference = picture.convertToFormat(QImage::Format_RGB32);
    int count = 0;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            const QRgb seen = picture.pixel(x, y);
            const QRgb wanted = reference.valid(x, y) ? reference.pixel(x, y) : ~seen;
            const bool differs = std::max({std::abs(qRed(seen) - qRed(wanted)), std::abs(qGreen(seen) - qGreen(wanted)),
                                           std::abs(qBlue(seen) - qBlue(wanted))}) > Tolerance;
            const int faded = qGray(seen) / 3;
            difference.setPixel(x, y, differs ? qRgb(255, 0, 0) : qRgb(faded, faded, faded));
            count += differs;
        }
    }
    if (count <= forgivenPixels && picture.size() == reference.size())
        return testing::AssertionSuccess();

    const QString path = QDir::temp().filePath(name);
    picture.save(path + ".png");
    difference.save(path + "-difference.png");
    return testing::AssertionFailure() << count << " pixels differ: see " << path.toStdString() << ".png and "
                                       << path.toStdString() << "-difference.png";
}

/// The same for a committed picture, by its path in the project. After a wanted change, the picture that the failure
/// names takes its place.
inline testing::AssertionResult looksLike(const QImage& picture, const QString& referenceFile, int forgivenPixels = 0)
{
    return looksLike(picture, QImage(velmo::project::sourcePath(referenceFile)), QFileInfo(referenceFile).baseName(),
                     forgivenPixels);
}
