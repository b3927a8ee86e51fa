#pragma once

#include "gamewindow/battlelist/battlelistdatamodelsortfilterproxy.h"
#include "gamewindow/battlelist/battlelistentryinput.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

using config::TBattleListID;

/// One battle list in a sidebar: the primary one, the party's or a secondary one, as its record in the character's
/// options says. Every change goes into that record, and shows when it comes back from there.
class TBattleListController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool filterButtonsVisible READ filterButtonsVisible NOTIFY optionsChanged)
    Q_PROPERTY(QVariantList activeFilters READ activeFilters NOTIFY optionsChanged)
    Q_PROPERTY(bool isPartyView READ isPartyView NOTIFY optionsChanged)
    Q_PROPERTY(bool isPrimary READ isPrimary NOTIFY optionsChanged)
    Q_PROPERTY(QString name READ name NOTIFY optionsChanged)
    Q_PROPERTY(bool hasPremiumStatus READ hasPremiumStatus NOTIFY premiumTimeChanged)
    Q_PROPERTY(QObject* battleListModel READ battleListModel CONSTANT)
    /// The tutorial points at it; -1 for none.
    Q_PROPERTY(int markedRow MEMBER markedRow NOTIFY markedRowChanged)

public:
    /// The model outlives the controller. The premium storage may be empty.
    TBattleListController(TBattleListID battleListID, const TBattleListDataModel& model,
                          std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                          std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage,
                          QQuickItem* gameWindowItem, QQmlEngine* engine, QQuickItem* dialogParent);
    ~TBattleListController() override;

    bool filterButtonsVisible() const { return options.showFilters; }
    /// Numbers of EBattleListWidgetFilterKey.
    QVariantList activeFilters() const { return {options.hideFilters.begin(), options.hideFilters.end()}; }
    bool isPartyView() const { return options.isPartyView; }
    bool isPrimary() const { return options.isPrimary; }
    /// Escaped for HTML twice, once more than in the options. Empty until the player gives one.
    QString name() const { return options.name.toHtmlEscaped(); }
    /// Undoes one such escaping.
    Q_INVOKABLE static QString unescaped(QString text);
    bool hasPremiumStatus() const;
    QObject* battleListModel() { return &proxy; }

    void triggerUpdate() override;
    void saveWidgetOptions() override;
    /// The records of the primary and the party list are put aside for their next opening. Nothing is saved afterwards.
    void removeThisBattleListOptionsIfNotSpecialBattleList();

public slots:
    void onRequestClose() override;
    void onShowConfigurationMenu();
    void onFilterButtonsVisibleClicked();
    void toggleFilter(int filterKey);
    /// Leads to the store without premium.
    void requestOpenSecondaryBattleList();

signals:
    void optionsChanged();
    void premiumTimeChanged();
    void markedRowChanged();

private:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;
    void onThisWidgetOptionsChanged(TBattleListID changedList);
    void requestEditName();
    void onNewNameEntered(const QString& enteredName);
    void requestMakePrimary();
    void sortBy(int criterion);

    const TBattleListID battleListID;
    const std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage;
    config::TBattleListWidgetOptions options;
    TBattleListDataModelSortFilterProxy proxy;
    int markedRow = -1;
    TBattleListEntryInput entryInput;
    TGenericEnterTextDialogController renameDialog;
};

}
