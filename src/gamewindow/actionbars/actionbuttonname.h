#pragma once

#include <QString>

namespace velmo::gamewindow {

/// Counted from 1.
using TActionButtonID = int;

/// "Button 1.04".
inline QString actionButtonName(int bar, TActionButtonID button)
{
    return qtTrId("actionbar_button_identifier")
        .arg(QString::number(bar), QString::number(button).rightJustified(2, '0'));
}

}
