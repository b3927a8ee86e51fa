#pragma once

#include "gamewindow/container/appearanceinstancelistmodel.h"
#include "gamewindow/container/objectslotinput.h"
#include "gamewindow/depot/clickedoutsideeventfilter.h"
#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

namespace velmo::container {
class TDepotSearchDetailListStorage;
}
namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

struct TClick;

/// The search through depot, stash and inbox. Its first face is a form to choose a type of objects; the second shows
/// where the server has found that type, and takes it out. While the form is used it holds the keyboard as a dialog
/// does.
class TDepotSearchWidgetController : public TSidebarWidgetControllerBase, private IObjectSlots {
    Q_OBJECT
    // The form
    Q_PROPERTY(QList<QObject*> categories READ categories CONSTANT)
    Q_PROPERTY(QObject* appearanceTypeListModel READ appearanceTypeListModel CONSTANT)
    Q_PROPERTY(bool showLockerOnly READ showLockerOnly NOTIFY showLockerOnlyChanged)
    Q_PROPERTY(bool hasFocus READ hasFocus NOTIFY focusChanged)
    // What was found
    Q_PROPERTY(bool showDetailList READ showDetailList NOTIFY detailListDataChanged)
    Q_PROPERTY(QString detailListObjectName READ detailListObjectName NOTIFY detailListDataChanged)
    Q_PROPERTY(bool isAppearanceAllowedToRetrieve READ isAppearanceAllowedToRetrieve NOTIFY detailListDataChanged)
    Q_PROPERTY(QVariantList totalCounts READ totalCounts NOTIFY detailListDataChanged)
    Q_PROPERTY(QStringList totalCountStrings READ totalCountStrings NOTIFY detailListDataChanged)
    Q_PROPERTY(int storageLocation MEMBER storageLocation NOTIFY storageLocationChanged)
    Q_PROPERTY(bool showsStash READ showsStash NOTIFY storageLocationChanged)
    Q_PROPERTY(QObject* foundObjectsModel READ foundObjectsModel CONSTANT)
    Q_PROPERTY(QObject* stashAppearanceTypeListModel READ stashAppearanceTypeListModel CONSTANT)

public:
    enum EStorageLocation { Depot, Stash, Inbox };

    TDepotSearchWidgetController(std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                                 std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager,
                                 const std::shared_ptr<config::TClientOptions>& clientOptions,
                                 QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TDepotSearchWidgetController() override;

    void triggerUpdate() override { slotInput.updateMouseCursor(); }
    void saveWidgetOptions() override;
    void hide() override;
    void show() override;

    QList<QObject*> categories() const;
    QObject* appearanceTypeListModel() { return &resultModel; }
    bool showLockerOnly() const { return resultModel.showLockerOnly(); }
    bool hasFocus() const { return holdsKeyboard; }

    bool showDetailList() const { return detailTypeId != 0; }
    QString detailListObjectName() const;
    /// Containers are not.
    bool isAppearanceAllowedToRetrieve() const;
    // Both have an entry for each EStorageLocation. That of the stash counts its rows, not the objects in them.
    QVariantList totalCounts() const;
    QStringList totalCountStrings() const;
    bool showsStash() const { return storageLocation == Stash; }
    /// Those of the depot or of the inbox, whichever is shown.
    QObject* foundObjectsModel() { return &objectsModel; }
    QObject* stashAppearanceTypeListModel() { return &stashModel; }

public slots:
    void requestCategorySelect(int category, bool byLevel, bool byVocation, bool oneHanded, bool twoHanded,
                               bool lockerOnly);
    void requestNameSelect(const QString& name, bool byLevel, bool byVocation, bool oneHanded, bool twoHanded,
                           bool lockerOnly);
    void requestItemSelect(int typeId) { selectedTypeId = quint16(typeId); }
    void requestItemChosen(int typeId);
    void onSearchedItemClicked(int typeId, int mouseButton, int keyboardModifiers);
    void requestSearch();
    void requestRefresh();

    void requestRetrieveFromStash(int typeId);
    void requestRetrieveFromDepotInbox();
    void onStashEntryClicked(int mouseButton, int keyboardModifiers);
    void onDroppedOnStashEntry();

    /// Does nothing while a dialog has the keyboard.
    void takeFocus();
    void releaseFocus();

    void onRequestClose() override;
    void onLevelUpClicked() override;

signals:
    void detailListDataChanged();
    void storageLocationChanged();
    void focusChanged();
    void setFocusToSearchField();
    void showLockerOnlyChanged();

private:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;
    void onDetailListChanged();
    void showFoundObjects();
    void focusSearchFieldSoon();
    void onClickedOutside();

    const appearances::TAppearanceType* findType(quint16 typeId) const;
    quint32 totalCount(int location) const;
    container::TObjects foundObjects() const;
    void resolveTypeClick(const input::TGameActionList& actions, const TClick& click);

    container::TObjectPointer objectIn(int slot) const override;
    input::TGameActionList actionsFor(int slot) const override;
    std::shared_ptr<input::IGameActionContext> dropTargetFor(int) const override { return nullptr; }

    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    const std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    std::shared_ptr<container::TDepotSearchDetailListStorage> detailList;
    TAppearanceTypeListModelSortFilterProxy resultModel;
    TAppearanceTypeListModelSortFilterProxy stashModel;
    TAppearanceInstanceListModel objectsModel;
    TObjectSlotInput slotInput;
    TClickedOutsideEventFilter clickedOutsideFilter;

    // The types are 0 for none.
    quint16 selectedTypeId = 0;
    quint16 detailTypeId = 0;
    int storageLocation = Depot;
    bool holdsKeyboard = false;
};

}
