#pragma once

#include <sys/resource.h>

#include <csignal>

/// While it lives, no file can grow: every write fails as on a full disk.
class FullDisk {
public:
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &_before);
        _handlerBefore = std::signal(SIGXFSZ, SIG_IGN);
        const rlimit none{0, _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_before);
        std::signal(SIGXFSZ, _handlerBefore);
    }
    FullDisk(const FullDisk&) = delete;

private:
    rlimit _before{};
    void (*_handlerBefore)(int) = nullptr;
};
