#pragma once

#include "worldmap/worldmapcuboid.h"

#include <memory>
#include <QObject>

namespace velmo::worldmap {

class TWorldMapStorage;

/// Remembers the answers to one question about the stored fields, for those who ask it again in every frame.
/// An answer holds until its field, or one that it depends on, changes or the stored volume moves.
class TCacheForWorldmapStorageLookupMembers : public QObject {
public:
    using TQuestion = std::function<bool(const TWorldMapCoordinate&)>;

    /// When a field changes, the answers for the fields at the dependent offsets from it are forgotten, too. One at
    /// the north or west rim of the volume may answer for more, since nothing is known of the fields beyond.
    TCacheForWorldmapStorageLookupMembers(std::shared_ptr<const TWorldMapStorage> storage, TQuestion question,
                                          std::vector<TWorldMapExtent> dependentOffsets = {},
                                          std::vector<TWorldMapExtent> dependentOffsetsFromRim = {});

    /// False outside the stored volume.
    bool lookup(const TWorldMapCoordinate& coordinate)
    {
        const auto index = volume.indexOf(coordinate);
        if (!index)
            return false;
        std::optional<bool>& answer = answers[*index];
        if (!answer) {
            answer = question(coordinate);
            hasAnswers = true;
        }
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
    const std::vector<TWorldMapExtent> dependentOffsetsFromRim;
    TWorldMapCuboid volume;
    std::vector<std::optional<bool>> answers;
    /// A new volume brings many fields before anybody asks.
    bool hasAnswers = false;
};

}
