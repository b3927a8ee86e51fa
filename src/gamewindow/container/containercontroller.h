#pragma once

#include "gamewindow/container/appearanceinstancelistmodel.h"
#include "gamewindow/container/containerslotqmlinformation.h"
#include "gamewindow/container/objectslotinput.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

namespace velmo::container {
class TContainerProtocolMessageHandler;
}

namespace velmo::gamewindow {

/// The window of one open container. TContainerStorageController tells it what to show and deletes it when the server
/// has closed the container; its own close button hides it and asks the server for that.
class TContainerController : public TSidebarWidgetControllerBase, private IObjectSlots {
    Q_OBJECT
    Q_PROPERTY(int containerID READ getContainerID CONSTANT)
    Q_PROPERTY(QObject* appearanceTypeListModel READ getSlotModel CONSTANT)
    /// The container's own object.
    Q_PROPERTY(QObject* icon READ getIcon CONSTANT)
    Q_PROPERTY(QString caption READ caption NOTIFY containerPropertyChanged)
    Q_PROPERTY(int indexOfFirstVisibleObject READ indexOfFirstVisibleObject NOTIFY containerPropertyChanged)
    Q_PROPERTY(QList<int> tutorialMarkerIDs READ tutorialMarkerIDs NOTIFY containerPropertyChanged)
    Q_PROPERTY(uint numberOfPages READ numberOfPages NOTIFY containerPropertyChanged)
    Q_PROPERTY(uint currentPage READ currentPage NOTIFY containerPropertyChanged)
    Q_PROPERTY(uint numberOfContainerSlots READ numberOfContainerSlots NOTIFY containerPropertyChanged)
    Q_PROPERTY(uint numberOfFilledContainerSlots READ numberOfFilledContainerSlots NOTIFY containerPropertyChanged)
    Q_PROPERTY(bool levelUpButtonVisible READ levelUpButtonVisible NOTIFY containerPropertyChanged)
    Q_PROPERTY(bool searchButtonVisible READ searchButtonVisible NOTIFY containerPropertyChanged)
    Q_PROPERTY(bool isUpdatable READ isUpdatable NOTIFY containerPropertyChanged)
    Q_PROPERTY(bool hasPossiblyMorePages READ hasPossiblyMorePages NOTIFY containerPropertyChanged)

public:
    TContainerController(container::TContainerID id, std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                         std::shared_ptr<config::TClientOptions> clientOptions, QQuickItem* gameWindowItem,
                         QQmlEngine* engine);
    ~TContainerController() override;

    void update(const container::TContainerRenderInformation& information);
    void triggerUpdate() override { slotInput.updateMouseCursor(); }
    void saveWidgetOptions() override;
    /// The next container with this id is another one, and gets a height of its own.
    void removeThisContainersOptions();

    container::TContainerID getContainerID() const { return containerId; }
    QObject* getSlotModel() { return &slotModel; }
    QObject* getIcon() { return &icon; }
    QString caption() const { return shown.caption; }
    int indexOfFirstVisibleObject() const { return int(shown.indexOfFirstVisibleObject); }
    QList<int> tutorialMarkerIDs() const { return shown.tutorialMarkerIds; }
    uint numberOfPages() const { return shown.numberOfPages; }
    uint currentPage() const { return shown.currentPage; }
    uint numberOfContainerSlots() const { return shown.numberOfSlots; }
    uint numberOfFilledContainerSlots() const { return shown.numberOfFilledSlots; }
    bool levelUpButtonVisible() const { return shown.levelUpButtonVisible; }
    bool searchButtonVisible() const { return shown.searchButtonVisible; }
    bool isUpdatable() const { return shown.isUpdatable; }
    bool hasPossiblyMorePages() const { return shown.hasPossiblyMorePages; }

public slots:
    void onRequestClose() override;
    void onLevelUpClicked() override;
    void onNextPageClicked();
    void onPreviousPageClicked();
    void onSearchButtonClicked();

signals:
    void containerPropertyChanged();

private:
    using THandler = container::TContainerProtocolMessageHandler;

    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;
    container::TObjectPointer objectIn(int slot) const override;
    input::TGameActionList actionsFor(int slot) const override;
    std::shared_ptr<input::IGameActionContext> dropTargetFor(int slot) const override;

    void askServer(void (THandler::*request)(container::TContainerID)) const;
    void takeFirstHeight();
    void callDocument(const char* function) const;

    const container::TContainerID containerId;
    container::TContainerRenderInformation shown;
    TAppearanceInstanceListModel slotModel;
    TContainerSlotQmlInformation icon;
    TObjectSlotInput slotInput;
};

}
