#pragma once

namespace shared {

/// 1 on Windows, 2 on macOS, 3 on Linux, 0 on anything else.
int currentOperatingSystem();

}
