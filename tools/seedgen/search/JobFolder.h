#pragma once

#include <atomic>
#include <filesystem>
#include <mutex>
#include <string_view>

namespace tools {

// Where a job writes. Each run (one seed) has a trace file and a state pack for each of its branches, both counted from
// 1. Any thread may write.
class JobFolder {
public:
    explicit JobFolder(std::filesystem::path folder = ".") : _folder(std::move(folder)) {}
    ~JobFolder();

    std::filesystem::path file(std::string_view path) const { return _folder / path; }
    std::filesystem::path statesPack(int run, int branch) const;
    std::filesystem::path trace(int run, int branch) const;

    // Each of these throws std::system_error when the disk refuses.
    void write(const std::filesystem::path& file, std::string_view text);  // whole or not at all
    void traceToFile(int run, int branch, std::string_view text);          // appended whole
    void removeStatesPacks(int run);  // those of an earlier job, which may have had more branches

    // A line of those who are no search. It goes behind what the run that is being dealt with has traced.
    void traceToFile(std::string_view line);
    void setPlace(int run, int branch);

private:
    std::filesystem::path unfinished() const { return _folder / ".seedgen"; }

    std::filesystem::path _folder;
    std::atomic<int> _written = 0;
    std::mutex _lock;
    int _run = 0;
    int _branch = 1;
};

}  // namespace tools
