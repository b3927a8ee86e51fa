#pragma once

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
    explicit TQmlStoreCategory(const QString& name, const QStringList& imageIdentifiers = {},
                               const QList<QObject*>& subcategories = {})
        : name(name), imageIdentifiers(imageIdentifiers), subcategories(subcategories)
    {
        for (QObject* subcategory : subcategories)
            subcategory->setParent(this);
    }

    const QString& getName() const { return name; }
    const QStringList& getImageIdentifiers() const { return imageIdentifiers; }
    const QList<QObject*>& getSubcategoryList() const { return subcategories; }

private:
    const QString name;
    const QStringList imageIdentifiers;
    const QList<QObject*> subcategories;
};

/// Whether a document would show anything else for the one than for the other.
bool storeCategoryTreesDiffer(const TQmlStoreCategory& first, const TQmlStoreCategory& second);
/// The same for lists of TQmlStoreCategory.
bool storeCategoryTreesDiffer(const QList<QObject*>& first, const QList<QObject*>& second);

}
