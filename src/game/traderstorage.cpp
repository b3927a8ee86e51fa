#include "game/traderstorage.h"

#include "appearances/appearancetype.h"
#include "shared/checkedlookup.h"

namespace velmo::game {

void TTraderStorage::addObjectTypes(const std::vector<appearances::TAppearanceType>& types)
{
    for (const auto& type : types) {
        if (!type.getNpcTradeData())
            continue;
        for (const auto& trader : *type.getNpcTradeData()) {
            if (trader.buyPrice > 0)
                objectTypesByTrader[trader.name].insert(type.id);
        }
    }
}

std::set<quint16> TTraderStorage::getObjectTypesOfTrader(const QString& name) const
{
    return shared::checkedLookup(objectTypesByTrader, name);
}

bool TTraderStorage::buys(const QString& name, quint16 typeId) const
{
    const auto trader = objectTypesByTrader.find(name);
    return trader != objectTypesByTrader.end() && trader->second.contains(typeId);
}

}
