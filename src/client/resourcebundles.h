#pragma once

#include <QStringList>

namespace velmo::client {

/// The file of a bundle of images and other resources, which lies beside the program.
QString resourceBundlePath(const QString& name);

/// Throws std::runtime_error when a bundle is missing or damaged.
void registerResourceBundles(const QStringList& names);

}
