#pragma once

#include "appearances/objectcategory.h"

#include <QObject>

namespace velmo::gamewindow {

/// A row of the dialog of loot containers: a category, and the container that takes its objects.
class TLootContainerQMLInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString categoryName READ categoryName CONSTANT)
    Q_PROPERTY(bool isLockedByPremium READ isLockedByPremium CONSTANT)
    Q_PROPERTY(bool isRetrieve READ isRetrieve CONSTANT)
    Q_PROPERTY(int appearanceTypeID READ appearanceTypeID NOTIFY appearanceTypeIDChanged)
    Q_PROPERTY(bool isLootContainerSet READ isLootContainerSet NOTIFY isLootContainerSetChanged)

public:
    TLootContainerQMLInfo(appearances::EObjectCategory category, QObject* parent) : QObject(parent), category(category)
    {
    }

    QString categoryName() const { return appearances::getMarketCategoryTextKey(category); }
    bool isLockedByPremium() const { return category != appearances::EObjectCategory::Default && !isRetrieve(); }
    /// Its container takes what comes out of the depot and the stash.
    bool isRetrieve() const { return category == appearances::EObjectCategory::Retrieve; }
    int appearanceTypeID() const { return containerType; }
    bool isLootContainerSet() const { return containerType != 0; }
    /// 0 for no container.
    void setAppearanceTypeID(quint16 typeId);

    const appearances::EObjectCategory category;

public slots:
    void onSelectClicked() { emit requestSelectLootContainer(category); }
    void onClearClicked() { emit requestClearLootContainer(category); }
    void onOpenClicked() { emit requestOpenLootContainer(category); }

signals:
    void appearanceTypeIDChanged();
    void isLootContainerSetChanged();
    void requestSelectLootContainer(velmo::appearances::EObjectCategory category);
    void requestClearLootContainer(velmo::appearances::EObjectCategory category);
    void requestOpenLootContainer(velmo::appearances::EObjectCategory category);

private:
    quint16 containerType = 0;
};

}
