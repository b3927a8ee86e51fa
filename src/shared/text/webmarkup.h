#pragma once

#include <QString>

namespace velmo::shared {

/// Markup from the web, such as news and hints, as a document may show it. What could load something is left out:
/// pictures may only lie in the text itself, as data. So is what would keep the client busy: nobody reads the end of an
/// endless text, and tables that take too long to lay out become lines.
QString markupFromWeb(const QString& markup);

}
