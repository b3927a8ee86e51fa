#include "gamewindow/widgets/widgetcatalog.h"

#include "gamewindow/container/containerstoragecontroller.h"
#include "gamewindow/spells/spelllistwidgetcontroller.h"
#include "gamewindow/vip/vipwidgetcontroller.h"

namespace velmo::gamewindow {

/// For a controller that needs nothing but the window.
template <typename Controller>
static std::unique_ptr<TSidebarWidgetControllerBase> create(const TWidgetServices& services)
{
    return std::make_unique<Controller>(services.gameWindowItem, services.engine);
}

TWidgetCatalog makeWidgetCatalog()
{
    TWidgetCatalog catalog;

    // What the player opens and closes
    catalog.toggled.push_back({EWidgetType::Vip, [](const TWidgetServices& services) {
                                   return std::make_unique<TVipWidgetController>(services.gameWindowItem,
                                                                                 services.engine, services.dialogParent,
                                                                                 services.mouseMapper);
                               }});
    catalog.toggled.push_back({EWidgetType::SpellList, create<TSpellListWidgetController>});

    // What the server opens and closes

    // Of which there can be several
    catalog.groups.push_back([](const TWidgetServices& services) {
        return std::make_unique<TContainerStorageController>(services.sidebarManager, services.mouseMapper,
                                                             services.clientOptions, services.gameWindowItem);
    });

    return catalog;
}

}
