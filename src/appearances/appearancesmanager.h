#pragma once

#include "appearances/appearancetype.h"
#include "appearances/specialappearances.h"

#include <functional>
#include <map>

namespace velmo::sprites {
class TAppearanceTypeSpritesheetMapping;
}

namespace velmo::protobuf::appearances {
class Appearances;
}

namespace velmo::appearances {

/// All appearance types. Empty until the appearances file has arrived; types stay where they are afterwards, so
/// that they can be referred to. GUI thread only.
class TAppearancesManager {
public:
    TAppearancesManager();
    virtual ~TAppearancesManager() = default;

    /// Throws when the file is damaged or contradicts itself; everything is then as it was before.
    virtual void loadAppearances(const QByteArray& file,
                                 const std::shared_ptr<sprites::TSpritesheetsMetadataManager>& sheets);
    /// Adds what the client derives from the file itself. Throws when the file lacks the effect for it.
    virtual void finishLoading();

    /// Throws std::invalid_argument for an unknown type.
    virtual const TAppearanceType& getAppearanceType(EAppearanceCategory category, quint16 id) const;
    virtual bool hasAppearanceType(EAppearanceCategory category, quint16 id) const;
    /// Null for an unknown type.
    const TAppearanceType* findObjectType(quint16 id) const { return find(EAppearanceCategory::Objects, id); }
    virtual const TSpecialAppearancesForProtocolParsing& specialAppearancesForProtocolParsing() const
    {
        return special;
    }
    /// Stays the same object; a load changes its content.
    virtual std::shared_ptr<const TUseableAppearances> useableAppearances() const { return useable; }
    virtual std::vector<TAppearanceType> marketAppearanceTypes() const { return market; }
    virtual std::vector<TAppearanceType> npcTradeAppearanceTypes() const;
    virtual std::vector<TAppearanceType> cyclopediaAppearanceTypes() const;
    /// By category and id, until the function returns false.
    virtual void forEachAppearanceType(const std::function<bool(const TAppearanceType&)>& function) const;
    virtual std::shared_ptr<sprites::TAppearanceTypeSpritesheetMapping> spritesheetMapping() const { return mapping; }

private:
    using TTypesById = std::map<quint16, TAppearanceType>;

    /// Null for an unknown type.
    const TAppearanceType* find(EAppearanceCategory category, quint16 id) const;
    void indexObjects(const TTypesById& objects);
    std::vector<TAppearanceType> objectTypes(const std::function<bool(const TAppearanceType&)>& isWanted) const;

    std::map<EAppearanceCategory, TTypesById> types;
    std::shared_ptr<sprites::TAppearanceTypeSpritesheetMapping> mapping;
    std::shared_ptr<TUseableAppearances> useable;
    TSpecialAppearancesForProtocolParsing special;
    std::vector<TAppearanceType> market;
};

}
