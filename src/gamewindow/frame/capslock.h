#pragma once

namespace velmo::gamewindow {

/// True while caps lock is on and its key is not held. Always false outside X11.
bool readCapsLockState();

}
