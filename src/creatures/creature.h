#pragma once

#include "creatures/creaturemarks.h"
#include "creatures/creaturemovementtween.h"
#include "creatures/creatureproperties.h"
#include "worldmap/light.h"

#include <memory>
#include <QObject>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
class TCreaturePlaceholderAppearanceInstance;
class TOutfitAppearanceInstance;
}

namespace velmo::creatures {

/// A player, monster, non-player character or summon: what the server has told about it, and the step and the marks
/// with which it is shown. TCreatureStorage owns it; on a field its placeholder stands for it.
class TCreature : public QObject {
    Q_OBJECT

public:
    using TOutfitPointer = std::shared_ptr<appearances::TOutfitAppearanceInstance>;
    using TPlaceholderPointer = std::shared_ptr<appearances::TCreaturePlaceholderAppearanceInstance>;

    static std::shared_ptr<TCreature> createCreature(quint32 id = 0);

    // Who it is
    quint32 getId() const { return id; }
    /// The character of this client's player.
    bool isPlayerCreature() const { return playerCreature; }
    void setPlayerCreature() { playerCreature = true; }
    /// Players are written as they were sent, all others with capitals.
    const QString& getName() const { return isPlayer() ? name : capitalizedName; }
    void setName(const QString& newName);
    ECreatureType getCreatureType() const { return type; }
    void setCreatureType(ECreatureType newType) { type = newType; }
    bool isPlayer() const { return type == ECreatureType::Player; }
    bool isNpc() const { return type == ECreatureType::Npc; }
    bool isHireling() const { return isNpc() && speechCategory == HirelingSpeechCategory; }
    /// Who has summoned it.
    quint32 getMasterId() const { return masterId; }
    void setMasterId(quint32 master) { masterId = master; }
    EVocation getVocation() const { return vocation; }
    void setVocation(EVocation newVocation) { vocation = newVocation; }
    /// Grows with each creature that appears.
    quint32 getVisibilityOrder() const { return visibilityOrder; }
    void renewVisibilityOrder();

    // How it is
    quint8 getHealthPercent() const { return healthPercent; }
    float getHealthFraction() const { return healthPercent / 100.0f; }
    void setHealthPercent(quint8 percent) { healthPercent = percent; }
    bool isDead() const { return healthPercent == 0; }
    float getManaFraction() const { return manaPercent / 100.0f; }
    void setManaPercent(quint8 percent) { manaPercent = percent; }
    quint16 getSpeed() const { return speed; }
    void setSpeed(quint16 newSpeed) { speed = newSpeed; }
    bool isUnpassable() const { return unpassable; }
    void setUnpassable(bool isUnpassable) { unpassable = isUnpassable; }
    const worldmap::TLight& getLight() const { return light; }
    void setLight(quint8 intensity, const QColor& color) { light = {intensity, color}; }

    // The signs beside its name: 0 is none, any other number chooses a picture.
    quint8 getSpeechCategory() const { return speechCategory; }
    void setSpeechCategory(quint8 category) { speechCategory = category; }
    quint8 getPlayerKillerMark() const { return playerKillerMark; }
    void setPlayerKillerMark(quint8 mark);
    quint8 getGuildFlag() const { return guildFlag; }
    void setGuildFlag(quint8 flag);
    bool isInGuildWar() const;
    const std::vector<TCreatureIcon>& getIcons() const { return icons; }
    void addIcon(const TCreatureIcon& icon) { icons.push_back(icon); }
    void clearIcons() { icons.clear(); }

    // Its party
    EPartyFlag getPartyFlag() const { return partyFlag; }
    void setPartyFlag(EPartyFlag flag);
    bool isPartyMember() const { return partyFlag >= EPartyFlag::Member && partyFlag < EPartyFlag::OtherParty; }
    bool isInPartyOrHost() const { return isPartyMember() || partyFlag == EPartyFlag::Host; }
    bool isPartyLeaderOrHost() const;
    bool isSharingExperience() const { return isPartyMember() && partyFlag >= EPartyFlag::SharingMember; }
    bool isInSharedExperienceDistance() const { return inSharedExperienceDistance; }
    void setInSharedExperienceDistance(bool isNear) { inSharedExperienceDistance = isNear; }

    // Who may inspect whom
    quint8 getInspectionState() const { return inspectionState; }
    void setInspectionState(quint8 state);
    bool isInspectionAllowedByPlayer() const { return inspectionState & AllowedByPlayer; }
    bool isInspectionAllowedByCreature() const { return inspectionState & AllowedByCreature; }
    bool isInspectionRequestedByCreature() const { return inspectionState & RequestedByCreature; }

    // Where it is
    /// The field that the server told last.
    const worldmap::TWorldMapCoordinate& getPosition() const { return position; }
    /// A change of the floor ends the step.
    void setPosition(const worldmap::TWorldMapCoordinate& field);
    /// The server has it on a stored field, even if its placeholder found no room there.
    bool isPlaced() const { return placed; }
    void setPlaced() { placed = true; }
    void clearPlaced() { placed = false; }

    // Its steps
    /// A step from the creature's own position is one that the client foresees. Any other the server has told, after
    /// setPosition; if it is the foreseen one, that runs on undisturbed. None is foreseen before the last one is
    /// confirmed and over.
    void startMovement(qint64 startTime, qint64 endTime, const worldmap::TWorldMapCoordinate& origin,
                       worldmap::ECreatureMoveDirection direction, quint32 originElevation, quint32 targetElevation);
    /// It stands on its position at once.
    void resetMovement();
    bool isMoving() const { return !movement.isFinished(); }
    qint64 getMovementEndTime() const { return movement.getEndTime(); }
    const TCreatureMovementTween& getMovementTween() const { return movement; }
    worldmap::TWorldMapSubfieldExtent getMovementSubfieldOffset() const { return movement.getSubfieldOffset(); }
    /// The north-west corner of the square on which it is drawn now.
    worldmap::TWorldMapSubfieldCoordinate getDrawnSubfieldPosition() const;
    /// The same, moved by the shift of its mount or outfit and by what it stands on.
    worldmap::TWorldMapSubfieldCoordinate getDisplacedSubfieldPosition() const;
    /// Moves step, outfit, mount and marks on. True while the temporary mark lasts.
    bool advanceToTimestamp(qint64 now);

    // How it looks
    const TPlaceholderPointer& getPlaceholderInstance() const { return placeholder; }
    /// Empty until the server has told its look. A creature that can't be seen has the outfit 0.
    const TOutfitPointer& getOutfitInstance() const { return outfit; }
    void setOutfitInstance(TOutfitPointer instance);
    std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo> getOutfitPortrait() const;
    /// Stays when the creature dismounts.
    const TOutfitPointer& getMountInstance() const { return mount; }
    void setMountInstance(TOutfitPointer instance);
    bool isMounted() const { return mounted; }
    void setMounted(bool isMounted);
    worldmap::ECreatureLookDirection getLookDirection() const { return lookDirection; }
    void setLookDirection(worldmap::ECreatureLookDirection direction);
    /// Where it looks while it walks.
    worldmap::ECreatureLookDirection getMovementDirection() const { return movementDirection; }
    void setMovementDirection(worldmap::ECreatureLookDirection direction);

    // Its frames
    void setFrameMarkColor(const QColor& color) { marks.frame = color; }
    void clearFrameMark() { marks.frame.setAlpha(0); }
    void setSecondaryMarkColor(const QColor& color) { marks.secondary = color; }
    void clearSecondaryMark() { marks.secondary.setAlpha(0); }
    void setTemporaryMark(const QColor& color, qint64 now);
    bool hasVisibleMarks() const { return marks.showsFrame() || marks.showsSecondary() || marks.showsTemporary(); }
    std::vector<QColor> getMarkColors() const { return collectCreatureMarkColors(marks, false); }
    /// For the map, which may light up the creature under the mouse instead of framing it.
    std::vector<QColor> getDrawnMarkColors() const;

signals:
    /// Also when the position is the same as before.
    void positionWasUpdated(const velmo::worldmap::TWorldMapCoordinate& position);
    void playerKillerMarkChanged();
    void playerGuildFlagChanged();
    void playerPartyFlagChanged();
    void inspectionStateChanged();

private:
    enum EInspectionBit { AllowedByPlayer = 1, AllowedByCreature = 4, RequestedByCreature = 8 };

    explicit TCreature(quint32 id);

    void stopStep();
    void applyLook(bool force);

    const quint32 id;
    QString name;
    QString capitalizedName;
    ECreatureType type = ECreatureType::Player;
    EVocation vocation = EVocation::None;
    bool playerCreature = false;
    quint32 masterId = 0;
    quint32 visibilityOrder = 0;

    quint8 healthPercent = 100;
    quint8 manaPercent = 100;
    quint16 speed = 0;
    bool unpassable = false;
    worldmap::TLight light{0, QColor(0, 0, 102)};

    quint8 speechCategory = 0;
    quint8 playerKillerMark = 0;
    quint8 guildFlag = 0;
    EPartyFlag partyFlag = EPartyFlag::None;
    bool inSharedExperienceDistance = true;
    quint8 inspectionState = 0;
    std::vector<TCreatureIcon> icons;

    worldmap::TWorldMapCoordinate position;
    bool placed = false;
    TCreatureMovementTween movement;

    TPlaceholderPointer placeholder;
    TOutfitPointer outfit;
    TOutfitPointer mount;
    bool mounted = false;
    worldmap::ECreatureLookDirection lookDirection = worldmap::ECreatureLookDirection::North;
    worldmap::ECreatureLookDirection movementDirection = worldmap::ECreatureLookDirection::North;
    TCreatureMarks marks;
};

}
