#pragma once

#include <fcntl.h>
#include <unistd.h>

namespace velmo::shared {

/// Called before anything is opened. When whoever started the program has closed its standard files, the next ones get
/// their numbers: messages would go into the connection to the display.
inline void openStandardFiles()
{
    int file = STDIN_FILENO;
    while (file >= 0 && file <= STDERR_FILENO)
        file = open("/dev/null", O_RDWR);
    close(file);
}

}
