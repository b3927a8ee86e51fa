#pragma once

namespace velmo::shared {

enum class EOperatingSystem { Unknown, Windows, MacOS, Linux };

EOperatingSystem currentOperatingSystem();

}
