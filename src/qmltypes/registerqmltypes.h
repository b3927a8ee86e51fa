#pragma once

namespace velmo::qmlcomponents {

/// Makes the program's classes known to QML as the module "com.morvane.qmlcomponents" 1.0. Once per process, before
/// the first document is loaded.
void registerQmlTypes();

}
