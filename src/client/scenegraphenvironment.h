#pragma once

#include <QtGlobal>

namespace velmo::config {
class TClientOptions;
class TVelmoConfig;
}
namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::client {

/// Decides what Qt Quick draws with and sets what Qt reads when it creates the first window. Call it once, after the
/// application object was made and before the first window.
void setUpSceneGraph(const shared::TVelmoFileSystemHelper& fileSystemHelper, const config::TClientOptions& options,
                     config::TVelmoConfig& config);

/// The player's choice, whether this machine offers it or not; for Auto, config::automaticRenderer.
int chooseRenderer(int rendererOption);

}
