#include "tools/seedgen/search/JobFolder.h"

#include <cerrno>
#include <fstream>
#include <string>
#include <system_error>

namespace tools {

namespace fs = std::filesystem;

namespace {

void put(const fs::path& file, std::string_view text, std::ios::openmode mode) {
    std::ofstream out(file, mode | std::ios::binary);
    out.write(text.data(), std::streamsize(text.size()));
    if (!out.flush()) throw std::system_error(errno, std::generic_category(), file.string());
}

}  // namespace

JobFolder::~JobFolder() {
    std::error_code ignored;
    fs::remove_all(unfinished(), ignored);
}

fs::path JobFolder::statesPack(int run, int branch) const {
    return _folder / "states" / std::to_string(run) / (std::to_string(branch) + ".txt");
}

fs::path JobFolder::trace(int run, int branch) const {
    return _folder / ("trace_log_" + std::to_string(run) + "[" + std::to_string(branch) + "].txt");
}

// A file is made apart from the others and joins them when it is whole. So a job that is killed leaves no half results,
// and the next one clears up behind it.
void JobFolder::write(const fs::path& file, std::string_view text) {
    const fs::path fresh = unfinished() / std::to_string(++_written);
    fs::create_directories(unfinished());
    put(fresh, text, std::ios::trunc);
    fs::create_directories(file.parent_path());
    fs::rename(fresh, file);
}

void JobFolder::removeStatesPacks(int run) { fs::remove_all(statesPack(run, 1).parent_path()); }

void JobFolder::traceToFile(int run, int branch, std::string_view text) {
    if (text.empty()) return;
    std::lock_guard lock(_lock);
    put(trace(run, branch), text, std::ios::app);
}

void JobFolder::traceToFile(std::string_view line) {
    std::lock_guard lock(_lock);
    put(trace(_run, _branch), std::string(line) + '\n', std::ios::app);
}

void JobFolder::setPlace(int run, int branch) {
    std::lock_guard lock(_lock);
    _run = run;
    _branch = branch;
}

}  // namespace tools
