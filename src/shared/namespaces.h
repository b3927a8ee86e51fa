#pragma once

namespace shared {
}

/// The client's own utilities stand in velmo::shared, the general ones in ::shared. With this, code inside
/// velmo writes shared::X for both.
namespace velmo::shared {
using namespace ::shared;
}
