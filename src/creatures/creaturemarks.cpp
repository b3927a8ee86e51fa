#include "creatures/creaturemarks.h"

namespace velmo::creatures {

std::vector<QColor> collectCreatureMarkColors(const TCreatureMarks& marks, bool leaveOutWhite)
{
    std::vector<QColor> colors;
    if (marks.showsFrame() && !(leaveOutWhite && marks.frame == Qt::white))
        colors.push_back(marks.frame);
    if (marks.showsSecondary())
        colors.push_back(marks.secondary);
    if (marks.showsTemporary())
        colors.push_back(marks.temporary);
    return colors;
}

}
