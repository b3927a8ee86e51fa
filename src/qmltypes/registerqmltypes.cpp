#include "qmltypes/registerqmltypes.h"

#include "chat/chatmodemanager.h"
#include "config/hotkeyoptions.h"
#include "container/containertypes.h"
#include "cyclopedia/characterinforecords.h"
#include "cyclopedia/itempricestorage.h"
#include "game/skills/skillswidgetentrydata.h"
#include "gamewindow/actionbars/actionbuttoncontroller.h"
#include "gamewindow/battlelist/battlelistcontroller.h"
#include "gamewindow/chat/chatchanneltabcontroller.h"
#include "gamewindow/cyclopedia/characterinfodialogcontroller.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/cyclopedia/monsterdialogcontroller.h"
#include "gamewindow/cyclopedia/outfitsmountssummonskinsmodel.h"
#include "gamewindow/cyclopediamap/minimaprendererquickitem.h"
#include "gamewindow/friends/friendsbadgespagecontroller.h"
#include "gamewindow/friends/friendsfriendlistpagecontroller.h"
#include "gamewindow/friends/friendsinvitespagecontroller.h"
#include "gamewindow/friends/socialdialogcontroller.h"
#include "gamewindow/highscores/highscoresdialogcontroller.h"
#include "gamewindow/inventory/playerinventoryandstatuscontroller.h"
#include "gamewindow/inventory/tacticscontroller.h"
#include "gamewindow/lenshelpmanager.h"
#include "gamewindow/login/characterinformationmodeldata.h"
#include "gamewindow/messagedialogbutton.h"
#include "gamewindow/minimap/minimapquickitem.h"
#include "gamewindow/news/newsdialogcontroller.h"
#include "gamewindow/options/optionsmenudialogcontroller.h"
#include "gamewindow/outfit/selectoutfitdialogcontroller.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "gamewindow/prey/preydialogcontroller.h"
#include "gamewindow/prey/preyrenderinfo.h"
#include "gamewindow/statusbar/statusbarcontroller.h"
#include "gamewindow/store/marketcointransactiondetailsdialogcontroller.h"
#include "gamewindow/store/qmlstoreoffer.h"
#include "gamewindow/store/qmltransactionhistory.h"
#include "gamewindow/tournament/tournamentdialogcontroller.h"
#include "minimap/minimapmarkerstorage.h"
#include "overlays/numericaleffectoverlayquickitem.h"
#include "overlays/speechbubbleovelayquickitem.h"
#include "qmlcomponents/abstractitemmodelhelper.h"
#include "qmlcomponents/appearanceinstanceqmltypes.h"
#include "qmlcomponents/appearanceinstancerenderers.h"
#include "qmlcomponents/appearanceinstancespriteviewerquickitem.h"
#include "qmlcomponents/chosenentry.h"
#include "qmlcomponents/cooldownoverlayquickitem.h"
#include "qmlcomponents/dynamicallyloadedimagequickitem.h"
#include "qmlcomponents/keyedlistquickitem.h"
#include "qmlcomponents/markerquickitems.h"
#include "qmlcomponents/outfitcolorqmltype.h"
#include "qmlcomponents/texthelperqmlservice.h"
#include "qmlcomponents/tooltipquickitem.h"
#include "qmlcomponents/velmoenumsqmltype.h"
#include "qmlcomponents/velmoobjectcreatorqmlservice.h"
#include "qmlcomponents/worldmapcameraqmltypes.h"
#include "qmlcomponents/worldmapcoordinateqmltype.h"
#include "quickloot/quicklootblackwhiteliststorage.h"
#include "renderer/map/worldmapquickitem.h"
#include "shared/clientconstants.h"
#include "shared/text/textcolors.h"
#include "store/storerecords.h"

#include <QQmlEngine>
#include <QQmlPropertyMap>
#include <QQuickWindow>

namespace velmo::qmlcomponents {

namespace {

constexpr char Module[] = "com.morvane.qmlcomponents";

/// Documents may make objects of it.
template <typename T>
void creatable(const char* name)
{
    qmlRegisterType<T>(Module, 1, 0, name);
}

/// Documents may read its enumerations, but make no objects of it.
template <typename T>
void enumsOnly(const char* name)
{
    qmlRegisterUncreatableType<T>(Module, 1, 0, name, QStringLiteral("Only exported for enum values"));
}

/// The same for a namespace, or for a class of plain values.
void enumsOf(const QMetaObject& owner, const char* name)
{
    qmlRegisterUncreatableMetaObject(owner, Module, 1, 0, name, {});
}

/// Documents may name it, but make no objects of it.
template <typename T>
void uncreatable(const char* name)
{
    qmlRegisterUncreatableType<T>(Module, 1, 0, name, QStringLiteral("can not instantiate %1 in qml").arg(name));
}

/// One object of it for each engine, made when a document first names it.
template <typename T>
void singleton(const char* name)
{
    qmlRegisterSingletonType<T>(Module, 1, 0, name, [](QQmlEngine*, QJSEngine*) -> QObject* { return new T; });
}

/// Made late: Qt knows the backend that the environment names only once there is a window.
QObject* globalConstantsSingletonProvider(QQmlEngine*, QJSEngine*)
{
    auto* constants = new QQmlPropertyMap;
    constants->insert(QStringLiteral("isSoftwareRenderer"),
                      QQuickWindow::sceneGraphBackend() == QLatin1String("software"));
    return constants;
}

/// What the program keeps to, for documents that must keep to it as well.
QObject* limitsSingletonProvider(QQmlEngine*, QJSEngine*)
{
    auto* limits = new QQmlPropertyMap;
    limits->insert(QStringLiteral("characterNameLength"), shared::MaximumCharacterNameLength);
    limits->insert(QStringLiteral("chatTextLength"), config::THotkeyActionSetting::LongestChatText);
    limits->insert(QStringLiteral("minimapMarkerSymbols"), minimap::TMinimapMarker::SymbolCount);
    return limits;
}

/// Those that documents share with texts that C++ colours.
QObject* textColorsSingletonProvider(QQmlEngine*, QJSEngine*)
{
    auto* colors = new QQmlPropertyMap;
    colors->insert(QStringLiteral("warning"), QColor(shared::WarningColor));
    colors->insert(QStringLiteral("sale"), QColor(shared::SaleColor));
    return colors;
}

}

void registerQmlTypes()
{
    creatable<TChosenEntry>("ChosenEntry");
    creatable<TCooldownOverlayQuickItem>("CooldownOverlay");
    creatable<TDynamicallyLoadedImageQuickItem>("DynamicallyLoadedImage");
    creatable<TKeyedListQuickItem>("KeyedList");
    creatable<TLenshelpQuickItem>("Lenshelp");
    creatable<TTargetSelectionQuickItem>("VelmoTargetSelection");
    creatable<TTooltipQuickItem>("Tooltip");
    creatable<TTooltipAreaQuickItem>("TooltipArea");
    creatable<TTutorialMarkerQuickItem>("VelmoTutorialMarker");
    uncreatable<TAppearanceInstanceInfoQmlType>("AppearanceInstance");
    creatable<TObjectAppearanceInstanceInfoQmlType>("ObjectAppearanceInstance");
    creatable<TOutfitAppearanceInstanceQmlType>("OutfitAppearanceInstance");
    creatable<TAppearanceInstanceRenderer>("AppearanceInstanceRenderer");
    creatable<TSingleObjectAppearanceInstanceRenderer>("SingleObjecAppearanceInstanceRenderer");
    creatable<TAppearanceInstanceSpriteViewerQuickItem>("AppearanceInstanceSpriteViewer");
    uncreatable<TWorldMapCameraQmlType>("WorldMapCamera");
    creatable<TWorldMapCameraViewportQmlType>("WorldMapCameraViewport");
    creatable<worldmap::TWorldMapQuickItem>("WorldMap");
    creatable<worldmap::TLightmapPaintedItem>("LightMap");
    creatable<TWorldMapCoordinateQmlType>("WorldMapCoordinate");
    creatable<TWorldMapSubfieldCoordinateQmlType>("WorldMapSubfieldCoordinate");
    uncreatable<TVelmoEnumsQmlType>("VelmoEnums");
    enumsOnly<gamewindow::TCharacterInformationModelData>("CharacterInformationModelData");
    creatable<minimap::TMinimapQuickItem>("Minimap");
    creatable<TMinimapRendererQuickItem>("MinimapRenderer");
    enumsOnly<gamewindow::TButtonBarController>("ButtonBar");
    creatable<gamewindow::TActionButtonController>("ActionButton");
    creatable<game::TSkillsWidgetEntryData>("SkillsWidgetEntryData");
    enumsOnly<gamewindow::TStatusBarController>("StatusBarController");
    creatable<TRenderDriver>("RenderDriver");
    creatable<worldmap::TNumericalEffectOverlayQuickItem>("NumericalEffectOverlay");
    creatable<worldmap::TSpeechBubbleOvelayQuickItem>("SpeechBubbleOvelay");
    enumsOnly<gamewindow::TOptionsMenuDialogController>("OptionsMenuDialogController");
    enumsOnly<gamewindow::TSelectOutfitDialogController>("OutfitDialogController");
    creatable<TOutfitColorQmlType>("OutfitColor");
    enumsOnly<gamewindow::TChatChannelTabController>("ChatTabHighlight");
    enumsOnly<gamewindow::TCyclopediaDialogController>("CyclopediaDialogController");
    enumsOnly<gamewindow::TMonsterDialogController>("MonsterDialogController");
    enumsOnly<gamewindow::TCharacterInfoDialogController>("CharacterInfoDialogController");
    enumsOnly<gamewindow::TAchievementInfoController>("AchievementController");
    enumsOnly<gamewindow::TOutfitMountSummonSkinsListDataModelSortFilterProxy>(
        "OutfitMountSummonSkinsListDataModelSortFilterProxy");
    enumsOnly<gamewindow::TTitlesSortProxyModel>("TitlesModel");
    enumsOnly<gamewindow::TSocialDialogController>("SocialDialogController");
    enumsOnly<gamewindow::TFriendsFriendListPageController>("FriendsFriendListController");
    enumsOnly<gamewindow::TFriendsInvitesPageController>("FriendsInvitesController");
    enumsOnly<gamewindow::TFriendsBadgesPageController>("FriendsBadgesController");
    enumsOnly<gamewindow::TTacticsController>("Tactics");
    enumsOnly<gamewindow::TMarketCoinTransactionDetailsDialogController>(
        "MarketCoinTransactionDetailsDialogController");
    enumsOnly<gamewindow::TQmlChildTransaction>("QmlChildTransaction");
    enumsOnly<store::TQmlStoreOfferQuantityConfiguration>("TOffer");
    enumsOnly<store::TQmlStoreVisualisation>("TOfferVisualisation");
    enumsOnly<store::TQmlTransactionHistoryEntry>("THistoryEntry");
    enumsOnly<gamewindow::TPreyDialogController>("PreyDialogController");
    enumsOnly<gamewindow::TPlayerInventoryAndStatusController>("TPlayerInventoryAndStatus");
    enumsOnly<gamewindow::TTournamentDialogController>("TournamentDialogController");
    enumsOnly<gamewindow::TBattleListController>("BattleListController");
    enumsOnly<gamewindow::TNewsDialogController>("NewsDialogController");
    enumsOnly<gamewindow::TOutfitsMountsSummonSkinsModel>("OutfitsMountsSummonSkinsModel");
    enumsOnly<gamewindow::THighscoresDialogController>("HighscoresDialogController");
    enumsOnly<gamewindow::TPreyRenderInfo>("PreyRenderInfo");
    enumsOnly<cyclopedia::TItemPriceStorage>("ItemPrices");
    enumsOnly<quickloot::TQuickLootBlackWhitelistStorage>("LootList");
    enumsOf(chat::staticMetaObject, "ChatMode");
    enumsOf(config::staticMetaObject, "HotkeyUse");
    enumsOf(container::EInventorySlot::staticMetaObject, "InventorySlot");
    enumsOf(cyclopedia::staticMetaObject, "KillKind");
    enumsOf(gamewindow::staticMetaObject, "MessageDialogButton");
    enumsOf(store::TStoreVisualisation::staticMetaObject, "StoreGender");

    // Handed to documents without a name of its own.
    qRegisterMetaType<TWorldMapCuboidQmlType*>();

    singleton<TTextHelperQmlService>("TextHelper");
    singleton<TVelmoObjectCreatorQmlService>("VelmoObjectCreator");
    singleton<TAbstractItemModelHelper>("AbstractItemModelHelper");
    qmlRegisterSingletonType<QObject>(Module, 1, 0, "GlobalConstants", globalConstantsSingletonProvider);
    qmlRegisterSingletonType<QObject>(Module, 1, 0, "Limits", limitsSingletonProvider);
    qmlRegisterSingletonType<QObject>(Module, 1, 0, "TextColors", textColorsSingletonProvider);
}

}
