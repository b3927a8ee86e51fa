#pragma once

#include <QString>

namespace velmo::shared {

/// Markup from elsewhere, such as news, hints and some texts of the server, as a document may show it: with the tags,
/// attributes and styles that such texts need and no others. Pictures lie in the text itself, as data, in the program,
/// or where TPictureAccess permits it; others would tell a stranger the player's own address. So that it is laid out
/// quickly, numbers and pictures have limits, a long text loses its end, and slow tables become lines.
QString markupFromWeb(const QString& markup);

}
