#pragma once

#include <QString>

namespace velmo::shared {

/// Markup from elsewhere, such as news, hints and some texts of the server, as a document may show it: with the tags,
/// attributes and styles that such texts need and no others. Nothing is loaded: pictures may only lie in the text
/// itself, as data. Nothing keeps the client busy: numbers and pictures have limits, nobody reads the end of an endless
/// text, and tables that take too long to lay out become lines.
QString markupFromWeb(const QString& markup);

}
