#pragma once

#include "shared/awaitedanswers.h"

#include <QString>

namespace velmo::gamewindow {

/// What a list says while it has nothing to show: that it is loading, or that no answer came. Empty once the server has
/// told that there is nothing.
QString loadingText(const shared::TAwaitedAnswers<>& answers);

}
