#pragma once

#include <csignal>
#include <sys/resource.h>

// While it lives, no file grows beyond a size: a write ends there, and the next one fails.
class FullDisk {
public:
    explicit FullDisk(rlim_t size = 0) : _handler(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &_limit);
        const rlimit full{size, _limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_limit);
        std::signal(SIGXFSZ, _handler);
    }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    void (*_handler)(int);
    rlimit _limit{};
};
