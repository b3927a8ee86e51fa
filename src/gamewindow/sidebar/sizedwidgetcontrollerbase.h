#pragma once

#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

namespace velmo::gamewindow {

/// Where the sidebars' options keep the size of a widget.
struct TWidgetSizeRecord {
    const config::TSidebarWidgetOptions& (config::TSidebarOptions::*get)() const;
    void (config::TSidebarOptions::*set)(const config::TSidebarWidgetOptions&);
    void (config::TSidebarOptions::*changed)();
    /// The document decides on the height, so 0 is stored for it.
    bool hasFixedHeight = false;
};

/// The base of sidebar widgets whose record in the sidebars' options is a plain TSidebarWidgetOptions.
class TSizedWidgetControllerBase : public TSidebarWidgetControllerBase {
    Q_OBJECT

public:
    void saveWidgetOptions() override;

protected:
    TSizedWidgetControllerBase(QQuickItem* gameWindowItem, QQmlEngine* engine, const TWidgetSizeRecord& sizeRecord);

    /// Follows the record; a class that overrides this calls it.
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;

private:
    const TWidgetSizeRecord sizeRecord;
};

}
