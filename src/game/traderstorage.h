#pragma once

#include <map>
#include <QString>
#include <set>
#include <vector>

namespace velmo::appearances {
class TAppearanceType;
}

namespace velmo::game {

/// Knows which objects each non-player character buys. Filled once, from the appearances file.
class TTraderStorage {
public:
    /// Adds to what is known already.
    void addObjectTypes(const std::vector<appearances::TAppearanceType>& types);
    /// Throws std::out_of_range for a name that buys nothing.
    std::set<quint16> getObjectTypesOfTrader(const QString& name) const;
    /// False for a name that is unknown.
    bool buys(const QString& name, quint16 typeId) const;

private:
    std::map<QString, std::set<quint16>> objectTypesByTrader;
};

}
