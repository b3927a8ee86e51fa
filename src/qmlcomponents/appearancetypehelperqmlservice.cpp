#include "qmlcomponents/appearancetypehelperqmlservice.h"

#include "appearances/appearancesmanager.h"
#include "shared/text/texts.h"

namespace velmo::qmlcomponents {

using appearances::EAppearanceCategory;

TAppearanceTypeHelperQmlService::TAppearanceTypeHelperQmlService(
    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager, QObject* parent)
    : QObject(parent), appearancesManager(std::move(appearancesManager))
{
}

QString TAppearanceTypeHelperQmlService::getObjectAppearanceTypeNameForID(int ID) const
{
    if (!appearancesManager->hasAppearanceType(EAppearanceCategory::Objects, quint16(ID)))
        return {};
    return shared::capitalizeWords(
        appearancesManager->getAppearanceType(EAppearanceCategory::Objects, quint16(ID)).name);
}

QString TAppearanceTypeHelperQmlService::getObjectAppearanceTypeDescriptionForID(int ID) const
{
    if (!appearancesManager->hasAppearanceType(EAppearanceCategory::Objects, quint16(ID)))
        return {};
    return appearancesManager->getAppearanceType(EAppearanceCategory::Objects, quint16(ID)).description;
}

int TAppearanceTypeHelperQmlService::getObjectAppearanceTypeIDByName(const QString& Name) const
{
    int id = 0;
    appearancesManager->forEachAppearanceType([&](const appearances::TAppearanceType& type) {
        if (type.category == EAppearanceCategory::Objects && type.name.compare(Name, Qt::CaseInsensitive) == 0)
            id = type.id;
        return id == 0;
    });
    return id;
}

}
