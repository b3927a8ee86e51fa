#pragma once

#include "appearances/outfitconfiguration.h"
#include "tutorial/sessiondumphint.h"

class QJsonDocument;

namespace velmo::appearances {
class TAppearanceInstanceFactory;
class TOutfitAppearanceInstance;
}

namespace velmo::tutorial {

/// What turns a recording into a tutorial: the player's looks, and the hints in the order of their times.
class TSessiondumpHints {
public:
    /// Throws std::invalid_argument for a document that isn't as it should be.
    explicit TSessiondumpHints(const QJsonDocument& document);

    std::shared_ptr<appearances::TOutfitAppearanceInstance>
    createPlayerOutfit(bool isMale, const appearances::TAppearanceInstanceFactory& factory) const;

    const std::vector<std::shared_ptr<TSessiondumpHintBase>>& getHints() const { return hints; }
    /// Behind those of the same time.
    void addHint(std::shared_ptr<TSessiondumpHintBase> hint);
    /// Empty when there is none left.
    std::shared_ptr<TSessiondumpHintBase> getFirstUnfinishedHint() const;
    /// Their game actions won't be published any more.
    void finishHintsBefore(qint64 timestamp);

private:
    struct TOutfit {
        quint16 outfitID = 0;
        appearances::TOutfitConfiguration configuration;
    };

    static TOutfit readOutfit(const QJsonObject& outfit);

    TOutfit maleOutfit;
    TOutfit femaleOutfit;
    std::vector<std::shared_ptr<TSessiondumpHintBase>> hints;
};

}
