#pragma once

#include "worldmap/worldmapcuboid.h"

#include <memory>
#include <QObject>

namespace velmo::worldmap {

class TWorldMapStorage;

/// Remembers the answers to one question about the stored fields, for those who ask it of all of them in every frame.
/// An answer holds until its field changes or the stored volume moves.
class TCacheForWorldmapStorageLookupMembers : public QObject {
public:
    using TQuestion = std::function<bool(const TWorldMapCoordinate&)>;

    /// When a field changes, the answers for the fields at the dependent offsets from it are forgotten, too.
    TCacheForWorldmapStorageLookupMembers(std::shared_ptr<const TWorldMapStorage> storage, TQuestion question,
                                          std::vector<TWorldMapExtent> dependentOffsets = {});

    /// False outside the stored volume.
    bool lookup(const TWorldMapCoordinate& coordinate)
    {
        const auto index = volume.indexOf(coordinate);
        if (!index)
            return false;
        std::optional<bool>& answer = answers[*index];
        if (!answer)
            answer = question(coordinate);
        return *answer;
    }
    bool operator()(const TWorldMapCoordinate& coordinate) { return lookup(coordinate); }

private:
    void onVolumeChanged(const TWorldMapCuboid& newVolume);
    void onFieldChanged(const TWorldMapCoordinate& coordinate);
    void forget(const TWorldMapCoordinate& coordinate);

    const std::shared_ptr<const TWorldMapStorage> storage;
    const TQuestion question;
    const std::vector<TWorldMapExtent> dependentOffsets;
    TWorldMapCuboid volume;
    std::vector<std::optional<bool>> answers;
};

}
