#pragma once

#include "appearances/objectcategory.h"

#include <memory>
#include <QObject>

namespace velmo::gamewindow {

/// A category of objects as a document offers it. It stays with its owner in C++, also when QML has seen it.
class TQmlObjectCategory : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString text READ text CONSTANT)
    Q_PROPERTY(int categoryIdentifier READ categoryIdentifier CONSTANT)

public:
    explicit TQmlObjectCategory(appearances::EObjectCategory category);

    QString text() const { return appearances::getMarketCategoryTextKey(category); }
    int categoryIdentifier() const { return int(category); }
    Q_INVOKABLE bool isHandWeaponCategory() const;

private:
    appearances::EObjectCategory category;
};

/// By name, whatever the letters' case.
bool qmlObjectCategoryTextLess(const std::shared_ptr<TQmlObjectCategory>& left,
                               const std::shared_ptr<TQmlObjectCategory>& right);

// The objects of these two lists live as long as the program.
/// What the market trades.
QList<QObject*> marketCategoryList();
/// For the depot and the encyclopedia: with gold and the unsorted, without the store's coins. Needs the translations.
QList<QObject*> getMarketCategoryList();

}
