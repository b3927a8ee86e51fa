#pragma once

#include "input/dialogpages.h"
#include "shared/sidebartypes.h"
#include "shared/text/textcolors.h"
#include "worldmap/worldmapcoordinate.h"

#include <limits>
#include <memory>
#include <optional>
#include <QColor>
#include <QDateTime>
#include <QRectF>
#include <QString>
#include <set>
#include <vector>

namespace velmo::chat {
class TChatChannelIdentifierBase;
}

namespace velmo::sprites {
class ISpriteIdentifier;
class TSprite;
}

namespace velmo::input {
class IGameAction;
class IGameActionContext;
class TGameActionMoveObject;
class TGameActionStashRetrieve;
class TGameActionStashStowStack;
class TPlayerMovementIntent;
}

/// What game actions carry besides their type. Several types can share a payload. Values that end a list and have
/// a default can be left out when an action is made.
namespace velmo::input::payload {

using TContext = std::shared_ptr<IGameActionContext>;
using TWorldMapCoordinate = worldmap::TWorldMapCoordinate;

// General

struct TCoordinate {
    TWorldMapCoordinate coordinate;
};
struct TCreature {
    quint32 creatureId = 0;
};
struct TCharacter {
    QString characterName;
};
struct TName {
    QString name;
};
struct TText {
    QString text;
};
struct TColoredText {
    QString text;
    QColor color = shared::NoticeColor;
};
struct TEnabled {
    bool enabled = false;
};
struct TMode {
    int mode = 0;
};
template <typename Page>
struct TPage {
    Page page{};
};
struct TWrappedAction {
    std::shared_ptr<IGameAction> action;
};
struct TIntent {
    std::shared_ptr<TPlayerMovementIntent> intent;
};

// Objects

struct TObject {
    /// Where the object is.
    TContext locationContext;
    /// What it is.
    TContext objectContext;
};
struct TObjectAndCreature {
    TContext locationContext;
    TContext objectContext;
    quint32 creatureId = 0;
};
struct TLocation {
    TContext locationContext;
};
struct TObjectType {
    quint16 typeId = 0;
};
struct TObjectToEquip {
    quint16 typeId = 0;
    std::optional<quint8> liquidType = std::nullopt;
    bool equipSmartMode = false;
};
struct TMove {
    TContext locationContext;
    TContext objectContext;
    quint8 count = 1;
    /// Empty until it is known where the object goes.
    TContext targetLocationContext = nullptr;
    /// The player agreed to move the object into the stash.
    bool confirmed = false;
};
struct TMoveToComplete {
    std::shared_ptr<TGameActionMoveObject> action;
};

// Chat

struct TChatChannel {
    std::shared_ptr<chat::TChatChannelIdentifierBase> channel;
};
struct TChatView {
    bool isSecondary = false;
    /// Empty for the one that the view shows.
    std::shared_ptr<chat::TChatChannelIdentifierBase> channel = {};
};
struct TChatModeration {
    quint16 channelId = 0;
    QString playerName;
};
struct TChatInput {
    QString text;
    bool sendNow = false;
    /// For spells, which are said aloud whatever channel is open.
    bool inLocalChat = false;
};
struct TSpeechVolume {
    int speechVolume = 0;
};
struct TNumberedChannel {
    quint16 channelId = 0;
    bool channelFlag = false;
};
struct TRecipient {
    QString recipient;
    QString senderName;
    quint16 senderLevel = 0;
    int alternateMode = 0;
};
struct TSender {
    QString senderName;
    int senderLevel = 0;
};

// Sidebars and action bars

struct TWidget {
    shared::EWidgetType widgetType = shared::EWidgetType::Skills;
    shared::TSidebarID sidebar = shared::AnySidebar;
};
struct TContainerInSidebar {
    shared::TSidebarID sidebar = shared::AnySidebar;
    quint8 containerId = 0;
};
struct TBattleListInSidebar {
    shared::TSidebarID sidebar = shared::AnySidebar;
    /// 255 for a new one.
    quint8 battleListId = 255;
};
struct TBattleList {
    quint8 battleListId = 0;
};
struct TActionBar {
    quint8 actionBar = 0;
};
struct TActionButton {
    quint8 actionBar = 0;
    int actionButton = 0;
};
struct THotkeySet {
    QString name;
    bool showStatusMessage = false;
};

// The player's character and hirelings

struct TQuit {
    /// Back to the list of characters, otherwise straight into the next game.
    bool returnToCharacterSelection = false;
};
/// Indices of the outfit palette.
struct TOutfitColors {
    quint8 head = 0;
    quint8 torso = 0;
    quint8 legs = 0;
    quint8 detail = 0;
};
struct TOutfitRequest {
    /// 0 to dress the character, 2 to dress a hireling; 1 to try on an outfit of the store, 3 a mount.
    int purpose = 0;
    quint16 appearanceId = 0;
    quint32 creatureId = 0;
};
struct TPlayerOutfit {
    quint16 outfitId = 0;
    TOutfitColors outfitColors;
    /// 1 for the first and 2 for the second, added up.
    quint8 addOns = 0;
    quint16 mountId = 0;
    TOutfitColors mountColors;
    quint16 summonId = 0;
};
struct THirelingOutfit {
    quint16 outfitId = 0;
    TOutfitColors outfitColors;
    bool firstAddOn = false;
    bool secondAddOn = false;
    quint32 hirelingId = 0;
};
struct THirelingName {
    QString name;
    quint32 objectId = 0;
    quint32 creatureId = 0;
};
struct THireling {
    QString name;
    quint32 creatureId = 0;
};

// Minimap, VIP list and search spell

struct TMarker {
    TWorldMapCoordinate coordinate;
    int icon = 0;
    QString description;
    QDateTime timestamp;
};
struct TMarkerToEdit {
    TMarker marker;
};
struct TVipGroup {
    QString groupName;
};
struct TVipGroupUpdate {
    quint8 groupId = 0;
    QString groupName;
    bool isEditable = false;
};
struct TExivaOptions {
    bool allowEveryone = false;
    bool allowGuild = false;
    bool allowParty = false;
    bool allowVIPs = false;
    bool allowCharacterWhitelist = false;
    bool allowGuildWhitelist = false;
    std::set<QString> characterWhitelist;
    std::set<QString> guildWhitelist;
};

// Reports, help and web pages

struct TStatement {
    int statementId = 0;
};
struct TStatementText {
    int statementId = 0;
    QString statementText;
};
struct TTypo {
    QString speaker;
    QString text;
};
struct TNumberInAddress {
    int number = 0;
};
struct TSurvey {
    int surveyId = 0;
    QString token;
};
struct TLenshelp {
    /// The object type's own; 1000 a creature, 1001 the player, 1002 a container without one.
    int lenshelpId = 0;
    TWorldMapCoordinate coordinate;
    /// What the help is about, in the window. The map fills it in.
    QRectF triggerRectangle = {};
};

// Prey, loot, stash and depot

struct TPreySlot {
    quint8 preySlot = 0;
};
struct TPreyListIndex {
    int listIndex = 0;
};
struct TPreyExtendType {
    int extendType = 0;
};
struct TPreyRace {
    int raceId = 0;
};
struct TLootCategory {
    int lootCategory = 0;
};
struct TStashContainer {
    TContext locationContext;
    TContext objectContext;
    bool confirmed = false;
};
struct TStashStack {
    TContext locationContext;
    TContext objectContext;
    quint8 count = 0;
};
struct TStashStackToComplete {
    std::shared_ptr<TGameActionStashStowStack> action;
};
struct TStashItem {
    enum ESource : int { FromStashDialog, FromDepotSearch };

    quint16 typeId = 0;
    quint32 count = 0;
    int source = FromStashDialog;
};
struct TStashItemToComplete {
    std::shared_ptr<TGameActionStashRetrieve> action;
};
struct TDepotItem {
    enum ESource : int { FromDepot = 1, FromInbox };

    quint16 typeId = 0;
    int source = FromDepot;
};

// Replays and the tutorial

struct TReplayTime {
    /// In milliseconds.
    qint64 targetTime = 0;
};
struct TMarkerHint {
    int markerId = 0;
    QString htmlText;
    QString textAnchor;
    bool showBorder = false;
};
struct TMouseTrail {
    int sourceMarkerId = 0;
    int destinationMarkerId = 0;
    /// 1 for a drag, 2 for a use with a target.
    int animationType = 0;
};
struct THint {
    int hintId = 0;
};

// Pictures

struct TPicture {
    std::unique_ptr<const sprites::ISpriteIdentifier> identifier;
};
struct TResolvedPicture {
    std::unique_ptr<const sprites::ISpriteIdentifier> identifier;
    std::shared_ptr<const sprites::TSprite> sprite;
};

// Others

struct TNews {
    int newsType = 0;
};
struct TNewsCategory {
    int category = 0;
};
struct TResource {
    int resourceType = 0;
};
struct TCyclopediaPage {
    ECyclopediaPage page{};
    // What the page shows; 0, or NaN as the scale, leaves it as it is.
    quint16 raceId = 0;
    quint16 typeId = 0;
    TWorldMapCoordinate coordinate = {};
    float mapScaleFactor = std::numeric_limits<float>::quiet_NaN();
    int houseId = 0;
};
struct TTournamentTicket {
    int ticketType = 0;
    bool reconfigure = false;
};
struct TTournamentState {
    int purchaseState = 0;
};
struct TQuestflags {
    std::vector<quint16> questflagIds;
    /// Stop tracking them instead of beginning it.
    bool remove = false;
};
struct TScreenshotEvent {
    int event = 0;
};
struct TTransaction {
    quint32 transactionId = 0;
};
struct TAccount {
    QString accountName;
};

}
