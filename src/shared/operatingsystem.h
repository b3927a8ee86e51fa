#pragma once

namespace shared {

enum class EOperatingSystem { Unknown, Windows, MacOS, Linux };

EOperatingSystem currentOperatingSystem();

}
