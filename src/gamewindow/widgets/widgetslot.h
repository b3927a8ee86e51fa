#pragma once

#include "gamewindow/widgets/widgetcatalog.h"

namespace velmo::gamewindow {

/// The place of a widget that exists at most once: makes it, gives it to a sidebar and deletes it.
class TWidgetSlot : public QObject {
    Q_OBJECT

public:
    /// The services outlive the slot.
    TWidgetSlot(TCreateWidget create, const TWidgetServices& services);

    /// Null while it is closed.
    TSidebarWidgetControllerBase* widget() const { return controller.get(); }
    /// Replaces a widget that is open.
    void open(const std::shared_ptr<game::IGameSession>& session, TSidebarID sidebar);
    void close(bool saveOptions);

signals:
    /// The widget that is open now asked for it one turn of the event loop ago, or the server does now.
    void closeRequested();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    const TCreateWidget create;
    const TWidgetServices& services;
    std::unique_ptr<TSidebarWidgetControllerBase> controller;
};

}
