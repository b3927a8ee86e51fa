#pragma once

#include <QString>

namespace velmo::game {

/// Of a blessing's bit.
QString blessingName(int blessing);

}
