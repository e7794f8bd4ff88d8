/*
 * Limits the size of files to one byte for the whole process, and puts limit and signal back at
 * the end.
 */
#pragma once

#include <sys/resource.h>

#include <csignal>

/// No file can grow while it lasts.
class FullDisk {
public:
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &unlimited_);
        // The hard limit stays, or the soft one couldn't be raised again.
        const rlimit full{1, unlimited_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &unlimited_);
        std::signal(SIGXFSZ, signalBefore_);
    }

private:
    rlimit unlimited_{};
    // Set before the constructor's body lowers the limit, since the signal's default action would
    // end the process instead of letting the write fail.
    void (*signalBefore_)(int) = std::signal(SIGXFSZ, SIG_IGN);
};
