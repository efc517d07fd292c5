#include "tools/seedgen/search/JobFolder.h"

#include <fstream>
#include <stdexcept>
#include <string>

#include "platform/data/Resources.h"

namespace tools {

namespace fs = std::filesystem;

fs::path JobFolder::statesPack(int run, int branch) const {
    return _folder / "states" / std::to_string(run) / (std::to_string(branch) + ".txt");
}

fs::path JobFolder::trace(int run, int branch) const {
    return _folder / ("trace_log_" + std::to_string(run) + "[" + std::to_string(branch) + "].txt");
}

void JobFolder::write(const fs::path& file, std::string_view text) const {
    if (!platform::writeFile(file, text)) throw std::runtime_error(file.string() + ": it can't be written");
}

void JobFolder::traceToFile(int run, int branch, std::string_view text) {
    if (text.empty()) return;
    const fs::path file = trace(run, branch);
    std::lock_guard lock(_lock);
    std::ofstream out(file, std::ios::app | std::ios::binary);
    out.write(text.data(), std::streamsize(text.size()));
    if (!out.flush()) throw std::runtime_error(file.string() + ": it can't be written");
}

void JobFolder::traceToFile(std::string_view line) {
    int run, branch;
    {
        std::lock_guard lock(_lock);
        run = _run;
        branch = _branch;
    }
    traceToFile(run, branch, std::string(line) + '\n');
}

void JobFolder::setPlace(int run, int branch) {
    std::lock_guard lock(_lock);
    _run = run;
    _branch = branch;
}

}  // namespace tools
