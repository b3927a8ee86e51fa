#include "minimappictures.h"

#include <QPainter>
#include <QPainterPath>
#include <stdexcept>

namespace localworld {

namespace {

const QColor Ink("#0b0806");

QLinearGradient falling(const QRectF& area, const QColor& top, const QColor& bottom)
{
    QLinearGradient gradient(area.topLeft(), area.bottomLeft());
    gradient.setColorAt(0, top);
    gradient.setColorAt(1, bottom);
    return gradient;
}

/// Points to the east, with a light and a dark half.
void drawArrow(QPainter& painter, bool isLong, bool isLit)
{
    const double foot = isLong ? 9 : 10, tip = isLong ? 18 : 16, half = isLong ? 3 : 2.5;
    painter.setBrush(QColor(isLit ? "#fff8e6" : "#f0d9a6"));
    painter.drawPolygon(QPolygonF({{foot, -half}, {tip, 0}, {foot, 0}}));
    painter.setBrush(QColor(isLit ? "#e8c583" : "#a87c40"));
    painter.drawPolygon(QPolygonF({{foot, half}, {tip, 0}, {foot, 0}}));
}

void drawRose(QPainter& painter, const QRectF& area, const QString& litArrow)
{
    const QStringList arrows = {"e", "se", "s", "sw", "w", "nw", "n", "ne"};
    const auto disc = [&](double inset, const QBrush& brush) {
        painter.setBrush(brush);
        painter.drawEllipse(area.adjusted(inset, inset, -inset, -inset));
    };
    disc(0, Ink);
    disc(1, falling(area, "#e8c583", "#7a5a30"));
    disc(2.3, Ink);
    disc(3.2, falling(area, "#33271d", "#211811"));

    painter.translate(area.center() - QPointF(0.5, 0.5));
    for (int i = 0; i < arrows.size(); ++i, painter.rotate(45)) {
        if (arrows[i] == litArrow) {
            painter.setBrush(QColor(255, 240, 210, 40));
            painter.drawPie(QRectF(-19.5, -19.5, 39, 39), -22 * 16, 45 * 16);
        }
        drawArrow(painter, i % 2 == 0, arrows[i] == litArrow);
    }
}

void drawSky(QPainter& painter, const QRectF& area, const QStringList& arguments)
{
    painter.setBrush(Ink);
    painter.drawEllipse(area);
    painter.setBrush(falling(area, arguments.value(1), arguments.value(2)));
    painter.drawEllipse(area.adjusted(1, 1, -1, -1));

    QPainterPath light;
    light.addEllipse(area.center(), 3.6, 3.6);
    const bool isMoon = arguments.value(3) == QLatin1String("moon");
    painter.fillPath(isMoon ? light - light.translated(2.4, -1.8) : light, QColor(isMoon ? "#eef0e0" : "#ffe070"));
}

void drawFloors(QPainter& painter, const QRect& area)
{
    constexpr int Floors = 16, Ground = 7, StepHeight = 4;

    painter.fillRect(area, QColor("#4b3c2e"));
    painter.fillRect(area.adjusted(0, 0, -1, -1), QColor("#15100b"));
    for (int floor = 0; floor < Floors; ++floor) {
        const QColor color(floor < Ground ? "#5a86b0" : floor == Ground ? "#6fd66f" : "#6b4e28");
        painter.fillRect(3, 2 + floor * StepHeight, area.width() - 6, 2, color);
    }
}

}

QImage drawMinimapPicture(const QStringList& arguments, QSize size)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);

    const QString kind = arguments.value(0);
    if (kind == QLatin1String("rose")) {
        drawRose(painter, image.rect(), arguments.value(1));
    } else if (kind == QLatin1String("sky")) {
        drawSky(painter, image.rect(), arguments);
    } else if (kind == QLatin1String("floors")) {
        drawFloors(painter, image.rect());
    } else if (kind == QLatin1String("cross")) {
        painter.fillRect(size.width() / 2 - 1, 0, 2, size.height(), QColor(arguments.value(1)));
        painter.fillRect(0, size.height() / 2 - 1, size.width(), 2, QColor(arguments.value(1)));
    } else if (kind == QLatin1String("halo")) {
        painter.setBrush(QColor(arguments.value(1)));
        painter.drawEllipse(image.rect());
    } else {
        throw std::runtime_error("The minimap has no picture " + kind.toStdString());
    }
    painter.end();
    return image;
}

}
