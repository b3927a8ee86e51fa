#include "sprites/appearancetypespritesheetmapping.h"

#include "appearances/appearancetype.h"
#include "appearances/appearancetypespritesinfo.h"
#include "shared/checkedlookup.h"
#include "sprites/spritefromspritesheetinfo.h"
#include "sprites/spritesheetsmetadatamanager.h"

namespace velmo::sprites {

using appearances::EAppearanceCategory;
using appearances::EFrameGroup;

TAppearanceTypeSpritesheetMapping::TAppearanceTypeSpritesheetMapping()
    : sheets{{EAppearanceCategory::Objects, {}},
             {EAppearanceCategory::Outfits, {}},
             {EAppearanceCategory::Effects, {}},
             {EAppearanceCategory::Missiles, {}}}
{
}

void TAppearanceTypeSpritesheetMapping::addAppearanceType(const appearances::TAppearanceType& type)
{
    static const TSpritesheetID NoSheet = TSpritesheetMetadata().id;

    std::set<TSpritesheetID> ids;
    TSpritesheetID last;
    for (const auto group :
         {EFrameGroup::ObjectInitial, EFrameGroup::OutfitIdle, EFrameGroup::OutfitMoving, EFrameGroup::Other}) {
        if (!type.hasFrameGroup(group))
            continue;
        for (const auto& sprite : type.getFrameGroupSpritesInfo(group)->sprites) {
            // Neighbouring sprites mostly lie in one sheet.
            if (sprite->spritesheetId == last || sprite->spritesheetId == NoSheet)
                continue;
            last = sprite->spritesheetId;
            ids.insert(last);
        }
    }
    sheets[type.category][type.id] = std::move(ids);
}

const std::set<TSpritesheetID>&
TAppearanceTypeSpritesheetMapping::getSpritesheetIDsOfAppearanceType(quint16 typeId, EAppearanceCategory category) const
{
    static const std::set<TSpritesheetID> None;

    const auto& sheetsByType = shared::checkedLookup(sheets, category);
    const auto found = sheetsByType.find(typeId);
    return found == sheetsByType.end() ? None : found->second;
}

}
