#include "gamewindow/frame/capslock.h"

#include <QGuiApplication>
#include <qpa/qplatformnativeinterface.h>
// Last, because its macros have names that Qt uses.
#include <X11/XKBlib.h>

namespace velmo::gamewindow {

bool readCapsLockState()
{
    if (QGuiApplication::platformName() != QLatin1String("xcb"))
        return false;

    auto* display =
        static_cast<Display*>(QGuiApplication::platformNativeInterface()->nativeResourceForIntegration("display"));
    XkbStateRec state{};
    if (!display || XkbGetState(display, XkbUseCoreKbd, &state) != Success)
        return false;
    return (state.locked_mods & LockMask) && !(state.base_mods & LockMask);
}

}
