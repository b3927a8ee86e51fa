#pragma once

#include <map>
#include <memory>
#include <type_traits>
#include <typeindex>

namespace localworld {

/// What the subjects of the world note about a player or an account: each has a type of its own, which players and
/// accounts needn't know. A record is made when it is first asked for, from its owner if it has a constructor for that,
/// and stays as long as he does.
class TRecords {
public:
    template <typename TRecord, typename TOwner>
    TRecord& of(TOwner& owner)
    {
        std::shared_ptr<void>& record = records[typeid(TRecord)];
        if (!record) {
            if constexpr (std::is_constructible_v<TRecord, TOwner&>)
                record = std::make_shared<TRecord>(owner);
            else
                record = std::make_shared<TRecord>();
        }
        return *static_cast<TRecord*>(record.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> records;
};

}
