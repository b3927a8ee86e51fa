#include "appearances/appearancesmanager.h"

#include "appearances/appearancetypespritesinfo.h"
#include "shared/checkedlookup.h"
#include "sprites/appearancetypespritesheetmapping.h"
#include "velmoprotobuf/appearances.pb.h"

#include <google/protobuf/arena.h>
#include <QScopeGuard>
#include <stdexcept>

namespace velmo::appearances {

using protobuf::appearances::Appearance;
using protobuf::appearances::Appearances;

namespace {

constexpr const char* CategoryNames[] = {"OBJECTS", "OUTFITS", "EFFECTS", "MISSILES"};

/// Stands for a creature that can't be seen.
constexpr quint16 InvisibleCreatureEffect = 13;
constexpr quint16 InvisibleCreatureOutfit = 0;

TSpecialMeaningAppearanceIds specialIdsOf(const Appearances& file)
{
    const auto& ids = file.special_meaning_appearance_ids();
    return {quint16(ids.gold_coin_id()),  quint16(ids.platinum_coin_id()),  quint16(ids.crystal_coin_id()),
            quint16(ids.velmo_coin_id()), quint16(ids.stamped_letter_id()), quint16(ids.supply_stash_id())};
}

/// Tells both states of an object that expires about each other.
void linkExpiringObjects(std::map<quint16, TAppearanceType>& objects)
{
    for (auto& [id, type] : objects) {
        if (!type.formerObjectTypeId)
            continue;
        auto& former = shared::checkedLookup(objects, *type.formerObjectTypeId);
        type.expireCounterpartId = former.id;
        former.expireCounterpartId = type.id;
    }
}

}

TAppearancesManager::TAppearancesManager()
    : mapping(std::make_shared<sprites::TAppearanceTypeSpritesheetMapping>())
    , useable(std::make_shared<TUseableAppearances>())
{
}

void TAppearancesManager::loadAppearances(const QByteArray& bytes,
                                          const std::shared_ptr<sprites::TSpritesheetsMetadataManager>& sheets)
{
    google::protobuf::Arena memory;
    auto& file = *google::protobuf::Arena::CreateMessage<Appearances>(&memory);
    if (!file.ParseFromArray(bytes.constData(), bytes.size()))
        throw std::runtime_error("The appearances file is damaged.");

    // The types are made with these.
    auto restoreIds = qScopeGuard([known = specialMeaningAppearanceIds] { specialMeaningAppearanceIds = known; });
    specialMeaningAppearanceIds = specialIdsOf(file);

    const auto makeTypes = [&](EAppearanceCategory category, const auto& messages) {
        TTypesById result;
        for (const Appearance& message : messages)
            result.insert_or_assign(quint16(message.id()), createAppearanceType(category, message, *sheets));
        return result;
    };
    std::map<EAppearanceCategory, TTypesById> loaded;
    loaded[EAppearanceCategory::Effects] = makeTypes(EAppearanceCategory::Effects, file.effect());
    loaded[EAppearanceCategory::Missiles] = makeTypes(EAppearanceCategory::Missiles, file.missile());
    loaded[EAppearanceCategory::Objects] = makeTypes(EAppearanceCategory::Objects, file.object());
    loaded[EAppearanceCategory::Outfits] = makeTypes(EAppearanceCategory::Outfits, file.outfit());

    linkExpiringObjects(loaded[EAppearanceCategory::Objects]);
    indexObjects(loaded[EAppearanceCategory::Objects]);
    types = std::move(loaded);
    restoreIds.dismiss();
}

void TAppearancesManager::indexObjects(const TTypesById& objects)
{
    TAppearanceTypeIds cumulative;
    TAppearanceTypeIds liquid;
    TAppearanceTypeIds container;
    TUseableAppearances multiuse;
    std::vector<TAppearanceType> traded;
    for (const auto& [id, type] : objects) {
        if (type.cumulative)
            cumulative.insert(id);
        if (type.liquidpool || type.liquidcontainer)
            liquid.insert(id);
        if (type.container)
            container.insert(id);
        if (type.multiuse)
            multiuse.insert(id);
        if (type.getMarketProperties())
            traded.push_back(type);
    }
    special = {std::move(cumulative), std::move(liquid), std::move(container)};
    *useable = std::move(multiuse);
    market = std::move(traded);
}

void TAppearancesManager::finishLoading()
{
    const auto& effect = getAppearanceType(EAppearanceCategory::Effects, InvisibleCreatureEffect);
    auto sprites =
        std::make_shared<TAppearanceTypeSpritesInfo>(*effect.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial));
    sprites->animation.loopType = animation::EAnimationLoopType::Infinite;
    sprites->animation.synchronized = true;

    TAppearanceType invisible;
    invisible.id = InvisibleCreatureOutfit;
    invisible.category = EAppearanceCategory::Outfits;
    invisible.shiftX = 8;
    invisible.shiftY = 8;
    invisible.setFrameGroup(EFrameGroup::OutfitIdle, std::move(sprites));
    invisible.completeFrameGroups();
    types[EAppearanceCategory::Outfits].insert_or_assign(invisible.id, std::move(invisible));

    forEachAppearanceType([this](const TAppearanceType& type) {
        mapping->addAppearanceType(type);
        return true;
    });

    const auto& ids = specialMeaningAppearanceIds;
    for (const quint16 coin : {ids.goldCoin, ids.platinumCoin, ids.crystalCoin}) {
        auto& type = types[EAppearanceCategory::Objects][coin];
        type.objectCategory = EObjectCategory::Gold;
        // A coin that the file lacks draws nothing, like any unknown object.
        type.completeFrameGroups();
    }
}

const TAppearanceType& TAppearancesManager::getAppearanceType(EAppearanceCategory category, quint16 id) const
{
    if (const auto* const type = find(category, id))
        return *type;
    throw std::invalid_argument(QStringLiteral("The TAppearanceType::ID %1 does not exist in %2!")
                                    .arg(QString::number(id), QLatin1String(CategoryNames[int(category)]))
                                    .toStdString());
}

bool TAppearancesManager::hasAppearanceType(EAppearanceCategory category, quint16 id) const
{
    return find(category, id) != nullptr;
}

const TAppearanceType* TAppearancesManager::find(EAppearanceCategory category, quint16 id) const
{
    const auto typesById = types.find(category);
    if (typesById == types.end())
        return nullptr;
    const auto type = typesById->second.find(id);
    return type == typesById->second.end() ? nullptr : &type->second;
}

std::vector<TAppearanceType> TAppearancesManager::npcTradeAppearanceTypes() const
{
    return objectTypes([](const TAppearanceType& type) { return type.getNpcTradeData() != nullptr; });
}

std::vector<TAppearanceType> TAppearancesManager::cyclopediaAppearanceTypes() const
{
    return objectTypes([](const TAppearanceType& type) { return type.cyclopediaType == type.id; });
}

std::vector<TAppearanceType>
TAppearancesManager::objectTypes(const std::function<bool(const TAppearanceType&)>& isWanted) const
{
    std::vector<TAppearanceType> result;
    forEachAppearanceType([&](const TAppearanceType& type) {
        if (type.category != EAppearanceCategory::Objects)
            return false;
        if (isWanted(type))
            result.push_back(type);
        return true;
    });
    return result;
}

void TAppearancesManager::forEachAppearanceType(const std::function<bool(const TAppearanceType&)>& function) const
{
    for (const auto& [category, typesById] : types) {
        for (const auto& [id, type] : typesById) {
            if (!function(type))
                return;
        }
    }
}

}
