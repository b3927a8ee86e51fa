#pragma once

#include <QString>

namespace velmo::shared {

/// Markup from elsewhere, such as news, hints and some texts of the server, as a document may show it: with the tags,
/// attributes and styles that such texts need and no others. Pictures lie in the text itself, as data, in the program,
/// or where TPictureAccess permits it; others would tell a stranger the player's own address. Nothing keeps the client
/// busy: numbers and pictures have limits, nobody reads the end of an endless text, and tables that take too long to
/// lay out become lines.
QString markupFromWeb(const QString& markup);

}
