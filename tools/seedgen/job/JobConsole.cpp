#include "tools/seedgen/job/JobConsole.h"

#include <cstdio>
#include <unistd.h>

namespace tools {

void JobConsole::say(const std::string& line) {
    clear();
    std::printf("%s\n", line.c_str());
    std::fflush(stdout);  // whoever reads it from a pipe watches it too
}

void JobConsole::complain(const std::string& line) {
    clear();
    std::fprintf(stderr, "seedgen: %s\n", line.c_str());
    _hasComplained = true;
}

void JobConsole::showProgress(const std::string& line) {
    if (!isatty(STDERR_FILENO)) return;
    std::fprintf(stderr, "\r%s\033[K", line.c_str());
    _isProgressShown = true;
}

void JobConsole::clear() {
    if (_isProgressShown) std::fputs("\r\033[K", stderr);
    _isProgressShown = false;
}

}  // namespace tools
