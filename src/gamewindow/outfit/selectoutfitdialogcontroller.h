#pragma once

#include "game/selectoutfitdialogdata.h"
#include "gamewindow/outfit/customisecharactermodel.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "qmlcomponents/outfitcolorqmltype.h"

// clang-format off
namespace velmo::appearances { class TAppearanceInstanceFactory; }
namespace velmo::config { class TClientOptions; }
// clang-format on

namespace velmo::gamewindow {

/// Lets the player dress the character or a hireling, or try something on. It opens when the server sends the choices,
/// and from the pages about a character with what he owns. The "selected" properties are what it shows at first; the
/// document keeps the new choice until it is confirmed.
class TSelectOutfitDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(EDialogMode dialogMode READ getDialogMode NOTIFY dialogModeChanged)
    Q_PROPERTY(bool showMovement MEMBER showMovement NOTIFY showChanged)
    Q_PROPERTY(bool showOutfit MEMBER showOutfit NOTIFY showChanged)
    Q_PROPERTY(bool showSummon MEMBER showSummon NOTIFY showChanged)
    Q_PROPERTY(bool showFloor MEMBER showFloor NOTIFY showChanged)
    Q_PROPERTY(bool showOnlyOwnOutfits MEMBER showOnlyOwnOutfits NOTIFY showChanged)
    Q_PROPERTY(bool showOnlyOwnMounts MEMBER showOnlyOwnMounts NOTIFY showChanged)
    Q_PROPERTY(QObject* outfitsModel READ getOutfitsModel CONSTANT)
    Q_PROPERTY(QObject* mountsModel READ getMountsModel CONSTANT)
    Q_PROPERTY(QObject* summonsModel READ getSummonsModel CONSTANT)
    Q_PROPERTY(int selectedOutfitID READ getSelectedOutfitID CONSTANT)
    Q_PROPERTY(int selectedMountID READ getSelectedMountID CONSTANT)
    Q_PROPERTY(int selectedSummonID READ getSelectedSummonID CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TOutfitColorQmlType* selectedOutfitColor READ createOutfitColor CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TOutfitColorQmlType* selectedMountColor READ createMountColor CONSTANT)
    Q_PROPERTY(QVariantList hsvColors READ getHsvColors CONSTANT)
    Q_PROPERTY(bool selectedOutfitFirstAddOn READ wearsFirstAddOn CONSTANT)
    Q_PROPERTY(bool selectedOutfitSecondAddOn READ wearsSecondAddOn CONSTANT)
    Q_PROPERTY(bool isMounted READ isMounted CONSTANT)

public:
    enum EDialogMode {
        SelectOutfit,
        TryOutfit,
        TryMount,
        HirelingSelectOutfit,
        HirelingTryOutfit,
        CharacterInfoShowSelection
    };
    Q_ENUM(EDialogMode)

    enum EOutfitGender { OutfitGenderMale, OutfitGenderFemale, OutfitGenderUnknown };
    Q_ENUM(EOutfitGender)

    TSelectOutfitDialogController(std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory,
                                  std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                  QQuickItem* parentItem, QObject* parent = nullptr);
    ~TSelectOutfitDialogController() override;

    void showDialog(const std::shared_ptr<game::TSelectOutfitDialogData>& data);
    void ensureItemCreated() override;

    EDialogMode getDialogMode() const;
    TCustomizeCharacterSortProxyModel* getOutfitsModel() const { return outfitsModel; }
    TCustomizeCharacterSortProxyModel* getMountsModel() const { return mountsModel; }
    TCustomizeCharacterSortProxyModel* getSummonsModel() const { return summonsModel; }

    int getSelectedOutfitID() const { return dialogData.outfitID; }
    int getSelectedMountID() const { return dialogData.mountID; }
    int getSelectedSummonID() const { return dialogData.summonID; }
    bool wearsFirstAddOn() const { return dialogData.addOns & TCustomiseCharacterOutfitData::FirstAddOn; }
    bool wearsSecondAddOn() const { return dialogData.addOns & TCustomiseCharacterOutfitData::SecondAddOn; }
    bool isMounted() const { return dialogData.isMounted; }
    /// These two make a new object each time, which belongs to the QML engine.
    qmlcomponents::TOutfitColorQmlType* createOutfitColor() const;
    qmlcomponents::TOutfitColorQmlType* createMountColor() const;
    /// The colours to choose from, by their indices.
    static QVariantList getHsvColors();

    /// Closes the dialog, and asks the server for this look unless it was only tried on.
    Q_INVOKABLE void setCharacterConfiguration(int SelectedOutfitID,
                                               velmo::qmlcomponents::TOutfitColorQmlType* pSelectedOutfitColor,
                                               bool OutfitFirstAddOn, bool OutfitSecondAddOn, int SelectedMountID,
                                               velmo::qmlcomponents::TOutfitColorQmlType* pSelectedMountColor,
                                               int SelectedSummonID);

public slots:
    void onCancelClicked() { close(); }
    void onClickedOpenStoreOffer(int offerID);
    /// Takes the dialog away without dialogClosed.
    void onControllerFinished() { destroyItems(); }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void dialogModeChanged();
    void showChanged();

private:
    using TRows = std::vector<TCustomiseCharacterOutfitData>;

    void onGameSessionChanged() override;
    TRows rowsOf(const std::vector<game::TSelectOutfitDialogData::TEntry>& offers) const;
    TRows withGenders(TRows outfits) const;

    const std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory;
    const std::shared_ptr<config::TClientOptions> clientOptions;

    bool showMovement = false;
    bool showOutfit = true;
    bool showSummon = true;
    bool showFloor = true;
    bool showOnlyOwnOutfits = false;
    bool showOnlyOwnMounts = false;

    TCustomizeCharacterSortProxyModel* const outfitsModel = new TCustomizeCharacterSortProxyModel(this);
    TCustomizeCharacterSortProxyModel* const mountsModel = new TCustomizeCharacterSortProxyModel(this);
    TCustomizeCharacterSortProxyModel* const summonsModel = new TCustomizeCharacterSortProxyModel(this);
    game::TSelectOutfitDialogData dialogData;
};

}
