#pragma once

#include <QString>

namespace localworld {

/// Where the tables list words, a blank ends one: names of several words are written with underscores there.
inline QString spaced(QString name)
{
    return name.replace('_', ' ');
}

}
