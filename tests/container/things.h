#pragma once

#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "container/containerstorage.h"

/// A few object types for tests of containers, and objects of them.
struct TThings {
    enum EType : quint16 { Sword = 1, Coins, Backpack, Flask, Stash, Ring, GlowingRing, Corpse, Pillar, Unknown = 999 };

    std::shared_ptr<velmo::appearances::TAppearancesManager> appearances = load();
    std::shared_ptr<velmo::appearances::TAppearanceInstanceFactory> factory =
        std::make_shared<velmo::appearances::TAppearanceInstanceFactory>(appearances);

    velmo::container::TObjectPointer object(quint16 type) const { return factory->createPatternObject(type, {}, 0); }
    velmo::container::TObjectPointer coins(quint8 count) const
    {
        return factory->createCumulativeObject(Coins, count, 0);
    }

    static std::shared_ptr<velmo::container::TContainer> container(velmo::container::TContainerDescription description,
                                                                   const velmo::container::TObjects& objects)
    {
        auto container = std::make_shared<velmo::container::TContainer>(std::move(description));
        for (const auto& object : objects)
            container->appendObject(object);
        return container;
    }

private:
    static std::shared_ptr<velmo::appearances::TAppearancesManager> load()
    {
        TAppearancesFile file;
        const auto portable = [&file](EType type) {
            auto* flags = file.addObject(type).mutable_flags();
            flags->set_take(true);
            return flags;
        };
        portable(Sword);
        portable(Coins)->set_cumulative(true);
        portable(Backpack)->set_container(true);
        portable(Flask)->set_liquidcontainer(true);
        portable(Ring);
        portable(GlowingRing)->mutable_changedtoexpire()->set_former_object_typeid(Ring);
        file.addObject(Stash).mutable_flags()->set_container(true);
        file.addObject(Pillar).mutable_flags()->set_unmove(true);
        auto* corpse = file.addObject(Corpse).mutable_flags();
        corpse->set_container(true);
        corpse->set_corpse(true);
        file.message.mutable_special_meaning_appearance_ids()->set_supply_stash_id(Stash);
        return file.load();
    }
};
