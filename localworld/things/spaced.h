#pragma once

#include <QString>

namespace localworld {

/// In the tables a blank ends a word, so that names of several words are written with underscores there.
inline QString spaced(QString name)
{
    return name.replace('_', ' ');
}

}
