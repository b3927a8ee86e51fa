#pragma once

#include <map>
#include <QImage>
#include <vector>

namespace localworld {

/// The sheets that pictures are cut from: those of the installed tile package ("main", "player", "feat", "floor",
/// "wall"), and "own", which is drawings.png beside this file and was drawn for this client.
class TPictureSheets {
public:
    /// Throws std::runtime_error when the package is missing, or of a version that has its pictures elsewhere.
    TPictureSheets();

    /// `count` pictures of a row, the first at `place`, in Format_ARGB32. Throws std::out_of_range for an unknown
    /// sheet.
    std::vector<QImage> cut(const QString& sheet, const QRect& place, int count) const;

private:
    struct TSheet {
        QImage picture;
        /// Pixels between the pictures of a row.
        int gap = 0;
    };
    std::map<QString, TSheet> sheets;
};

}
