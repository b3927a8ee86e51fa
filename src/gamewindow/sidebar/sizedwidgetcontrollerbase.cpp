#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"

#include "config/sidebaroptions.h"

namespace velmo::gamewindow {

TSizedWidgetControllerBase::TSizedWidgetControllerBase(QQuickItem* gameWindowItem, QQmlEngine* engine,
                                                       const TWidgetSizeRecord& sizeRecord)
    : TSidebarWidgetControllerBase(gameWindowItem, engine), sizeRecord(sizeRecord)
{
}

void TSizedWidgetControllerBase::onGameSessionChanged()
{
    follow(sidebarOptions, sizeRecord.changed, this, &TSizedWidgetControllerBase::onWidgetOptionsChanged);
}

void TSizedWidgetControllerBase::onWidgetOptionsChanged()
{
    const config::TSidebarWidgetOptions& options = (*sidebarOptions.*sizeRecord.get)();
    if (sizeRecord.hasFixedHeight)
        setMaximized(options.contentMaximized);
    else
        applySizeOptions(options);
}

void TSizedWidgetControllerBase::saveWidgetOptions()
{
    if (!sidebarOptions)
        return;
    config::TSidebarWidgetOptions options = sizeOptions();
    if (sizeRecord.hasFixedHeight)
        options.contentHeight = 0;
    (*sidebarOptions.*sizeRecord.set)(options);
}

}
