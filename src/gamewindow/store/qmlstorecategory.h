#pragma once

#include "gamewindow/qmlrows.h"

#include <QObject>
#include <QStringList>

namespace velmo::store {

/// A category of the store, for documents. Its subcategories belong to it.
class TQmlStoreCategory : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ getName CONSTANT)
    Q_PROPERTY(QStringList imageIdentifiers READ getImageIdentifiers CONSTANT)
    Q_PROPERTY(QList<QObject*> subcategoryList READ getSubcategoryList CONSTANT)

public:
    using TRows = gamewindow::TQmlRows<TQmlStoreCategory>;

    explicit TQmlStoreCategory(const QString& name, const QStringList& imageIdentifiers = {}, TRows subcategories = {})
        : name(name), imageIdentifiers(imageIdentifiers), subcategories(std::move(subcategories))
    {
    }

    const QString& getName() const { return name; }
    const QStringList& getImageIdentifiers() const { return imageIdentifiers; }
    const TRows& getSubcategories() const { return subcategories; }
    QList<QObject*> getSubcategoryList() const { return gamewindow::listOf(subcategories); }

private:
    const QString name;
    const QStringList imageIdentifiers;
    const TRows subcategories;
};

/// Whether a document would show anything else for the one than for the other.
bool storeCategoryTreesDiffer(const TQmlStoreCategory& first, const TQmlStoreCategory& second);
bool storeCategoryTreesDiffer(const TQmlStoreCategory::TRows& first, const TQmlStoreCategory::TRows& second);

}
