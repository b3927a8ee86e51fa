#pragma once

#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "gamewindow/spells/spelllistmodel.h"

namespace velmo::gamewindow {

/// The sidebar widget that lists spells and tells about the chosen one. Its menu sets the filters, which are kept for
/// each character.
class TSpellListWidgetController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* spellListModel READ getSpellListModel CONSTANT)
    Q_PROPERTY(int selectedRow READ getSelectedRow NOTIFY selectedRowChanged)

public:
    TSpellListWidgetController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine);

    TSpellListDataModelSortFilterProxy* getSpellListModel() { return spells; }
    /// Follows the chosen spell through the list; -1 while that is not listed.
    int getSelectedRow() const { return spells->rowOf(selectedSpell); }

    void saveWidgetOptions() override;

public slots:
    void selectRow(int row);
    void onShowContextMenu();

signals:
    void selectedRowChanged();

protected:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;

private:
    /// A child, since the document reads it until the base class has ended.
    TSpellListDataModelSortFilterProxy* const spells = new TSpellListDataModelSortFilterProxy;
    game::ESpell selectedSpell = game::ESpell::None;
};

}
