#pragma once

namespace velmo::gamewindow {

/// Counted from 1.
using TActionButtonID = int;

}
