#include "artwork/iconfont.h"

#include <QFile>
#include <QPainter>
#include <QPainterPath>
#include <QRegularExpression>
#include <stdexcept>

namespace localworld {

namespace {

const QString FontFile =
    QStringLiteral("/usr/share/fonts/truetype/materialdesignicons-webfont/materialdesignicons-webfont.ttf");
const QString NamesFile = QStringLiteral("/usr/share/fonts-materialdesignicons-webfont/scss/_variables.scss");

}

TIconFont::TIconFont() : fontFile(FontFile)
{
    QFile names(NamesFile);
    if (!names.open(QIODevice::ReadOnly) || !QFile::exists(fontFile))
        throw std::runtime_error("The icon font is missing");

    static const QRegularExpression entry(QStringLiteral("\"([a-z0-9-]+)\": ([0-9A-F]{4})"));
    auto matches = entry.globalMatch(QString::fromUtf8(names.readAll()));
    while (matches.hasNext()) {
        const auto match = matches.next();
        codePoints.insert(match.captured(1), match.captured(2).toUInt(nullptr, 16));
    }
}

QImage TIconFont::sign(const QString& name, int size, const QBrush& brush) const
{
    const auto codePoint = codePoints.constFind(name);
    if (codePoint == codePoints.constEnd())
        throw std::out_of_range("The icon font has no sign " + name.toStdString());

    const QRawFont font(fontFile, size, QFont::PreferNoHinting);
    const QVector<quint32> glyphs = font.glyphIndexesForString(QString(QChar(ushort(*codePoint))));
    const QPainterPath path = font.pathForGlyph(glyphs.value(0));

    QImage image(size, size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    // The glyphs fill the em square, whose lower edge lies under the base line by the descent.
    painter.translate(0, size - font.descent());
    QBrush scaled(brush);
    scaled.setTransform(QTransform::fromTranslate(0, font.descent() - size).scale(size, size));
    painter.fillPath(path, scaled);
    return image;
}

}
