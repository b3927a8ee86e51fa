#include "gamewindow/spells/spelllistwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "gamewindow/contextmenucontroller.h"

namespace velmo::gamewindow {

namespace {

using TFilter = TSpellListDataModelSortFilterProxy::TFilter;

/// Five spells above the details.
constexpr int InitialContentHeight = 320;

struct TMenuRow {
    /// Null for a separator.
    const char* textKey = nullptr;
    std::vector<bool TFilter::*> flags = {};
    /// The entry is ticked while all its flags have this value.
    bool tickedValue = true;
};

const TMenuRow MenuRows[] = {
    {QT_TRID_NOOP("spelllist_only_current_vocation"), {&TFilter::onlyCurrentVocation}},
    {QT_TRID_NOOP("spelllist_only_current_level"), {&TFilter::onlyCurrentLevel}},
    {QT_TRID_NOOP("spelllist_show_only_known_spells"), {&TFilter::showAllSpells}, false},
    {},
    {QT_TRID_NOOP("druid"), {&TFilter::showDruid}},
    {QT_TRID_NOOP("knight"), {&TFilter::showKnight}},
    {QT_TRID_NOOP("paladin"), {&TFilter::showPaladin}},
    {QT_TRID_NOOP("sorcerer"), {&TFilter::showSorcerer}},
    {QT_TRID_NOOP("spelllist_all_vocations"),
     {&TFilter::showDruid, &TFilter::showKnight, &TFilter::showPaladin, &TFilter::showSorcerer}},
    {},
    {QT_TRID_NOOP("spellcooldown_spell_attack"), {&TFilter::showAttack}},
    {QT_TRID_NOOP("spellcooldown_spell_healing"), {&TFilter::showHealing}},
    {QT_TRID_NOOP("spellcooldown_spell_support"), {&TFilter::showSupport}},
    {QT_TRID_NOOP("spelllist_all_spell_groups"), {&TFilter::showAttack, &TFilter::showHealing, &TFilter::showSupport}},
    {},
    {QT_TRID_NOOP("spelllist_premium_only"), {&TFilter::showPremium}},
    {QT_TRID_NOOP("spelllist_free_account"), {&TFilter::showFree}},
};

void addEntry(TContextMenuController& menu, const TMenuRow& row, TSpellListDataModelSortFilterProxy* spells)
{
    TContextMenuEntryItem* entry = menu.addEntry(qtTrId(row.textKey));
    entry->checkable = true;
    entry->checked =
        std::ranges::all_of(row.flags, [&](auto flag) { return spells->getFilter().*flag == row.tickedValue; });
    QObject::connect(entry, &TContextMenuEntryItem::toggled, spells, [spells, &row](bool ticked) {
        TFilter filter = spells->getFilter();
        for (const auto flag : row.flags)
            filter.*flag = ticked == row.tickedValue;
        spells->setFilter(filter);
    });
}

}

TSpellListWidgetController::TSpellListWidgetController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowQuickItem, engine)
{
    using TProxy = TSpellListDataModelSortFilterProxy;
    spells->setParent(this);
    connect(spells, &TProxy::configChanged, this, &TSpellListWidgetController::saveWidgetOptions);
    connect(spells, &TProxy::refiltered, this, &TSpellListWidgetController::selectedRowChanged);
    createWidgetItem("qrc:/qml/spelllistwidget.qml");
    setInitialContentHeight(InitialContentHeight);
}

void TSpellListWidgetController::selectRow(int row)
{
    selectedSpell = spells->spellAt(row);
    emit selectedRowChanged();
}

void TSpellListWidgetController::onShowContextMenu()
{
    const auto menu = TContextMenuController::instance;
    if (!menu)
        return;
    menu->clearEntries();
    for (const TMenuRow& row : MenuRows) {
        if (row.textKey)
            addEntry(*menu, row, spells);
        else
            menu->addSeparator();
    }
    menu->showAtCursor();
}

void TSpellListWidgetController::saveWidgetOptions()
{
    if (!sidebarOptions)
        return;
    TFilter options = spells->getFilter();
    static_cast<config::TSidebarWidgetOptions&>(options) = sizeOptions();
    sidebarOptions->setSpellListWidgetOptions(options);
}

void TSpellListWidgetController::onGameSessionChanged()
{
    follow(sidebarOptions, &config::TSidebarOptions::spellListWidgetOptionsChanged, this,
           &TSpellListWidgetController::onWidgetOptionsChanged);
    spells->setGameSession(gameSession);
}

void TSpellListWidgetController::onWidgetOptionsChanged()
{
    const TFilter options = sidebarOptions->getSpellListWidgetOptions();
    applySizeOptions(options);
    spells->setFilter(options);
}

}
