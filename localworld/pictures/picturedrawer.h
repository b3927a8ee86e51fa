#pragma once

#include "artwork/artpackage.h"
#include "artwork/iconfont.h"

#include <QColor>
#include <QStringList>

namespace localworld {

/// Draws one cell of an interface picture from a recipe "kind:argument:argument". The top of pictures.txt explains the
/// kinds.
class TPictureDrawer {
public:
    /// A transparent picture of that size with the recipe's content in it. Throws a std::exception for a recipe that
    /// makes no sense.
    QImage draw(const QString& recipe, QSize size) const;

private:
    QImage drawSign(const QString& name, QSize size, const QColor& top, const QColor& bottom, bool shadow) const;
    QImage drawPlate(const QStringList& arguments, QSize size) const;
    QImage effectWithoutPlate(const QString& name) const;
    QImage drawSpell(const QStringList& arguments, QSize size) const;
    QImage drawCursor(const QStringList& arguments, QSize size) const;

    TArtPackage art;
    TIconFont font;
};

}
