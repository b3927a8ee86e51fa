#pragma once

#include <csignal>
#include <sys/resource.h>

/// While it lives no file grows beyond so many bytes: writing fails halfway, as it does on a full disk.
class TFullDisk {
public:
    explicit TFullDisk(rlim_t bytes)
    {
        getrlimit(RLIMIT_FSIZE, &previousLimit);
        const rlimit full{bytes, previousLimit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }

    ~TFullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &previousLimit);
        std::signal(SIGXFSZ, previousHandler);
    }

private:
    rlimit previousLimit;
    void (*const previousHandler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};
