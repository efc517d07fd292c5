/*
 * Finds packaged texts below a folder, and reads and writes whole files. Resources::text passes
 * what find returns to readFile, and a miss in either gives nullopt.
 */
#include "platform/data/Resources.h"

#include <fcntl.h>
#include <fstream>
#include <unistd.h>

namespace platform {

namespace fs = std::filesystem;

std::optional<fs::path> Resources::find(std::string_view path) const {
    // Normalising folds inner steps first, so "a/../../b" becomes "../b" and a climb shows in the
    // first part.
    fs::path relative = fs::path(path).lexically_normal();
    if (relative.empty() || relative.is_absolute() || *relative.begin() == "..") return std::nullopt;
    for (const char* ending : {".json", ".txt"}) {
        fs::path file = _folder / relative;
        // Appends rather than replaces, so "a.b" becomes "a.b.json".
        file += ending;
        std::error_code ignored;
        if (fs::is_regular_file(file, ignored)) return file;
    }
    return std::nullopt;
}

std::optional<std::string> Resources::text(std::string_view path) const {
    std::optional<fs::path> file = find(path);
    return file ? readFile(*file) : std::nullopt;
}

fs::path assetsFolder() {
    std::error_code ignored;
    fs::path folder = fs::read_symlink("/proc/self/exe", ignored);
    // Ends at the root, which has no relative part; an unreadable link leaves an empty path and
    // skips the loop.
    while (folder.has_relative_path()) {
        folder = folder.parent_path();
        if (fs::is_directory(folder / "assets", ignored)) return folder / "assets";
    }
    return "assets";
}

std::optional<std::string> readFile(const fs::path& file) {
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    // A directory can be opened as a stream on Linux, hence the second test.
    if (!in || !fs::is_regular_file(file)) return std::nullopt;
    std::string content(std::size_t(in.tellg()), '\0');
    in.seekg(0);
    in.read(content.data(), std::streamsize(content.size()));
    if (!in) return std::nullopt;
    return content;
}

bool writeFile(const fs::path& file, std::string_view content) {
    std::error_code error;
    if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);

    fs::path fresh = file;
    fresh += ".new";
    int out = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (out < 0) return false;
    bool written = true;
    while (written && !content.empty()) {
        // One call may take only part of the content; the rest goes round again.
        ssize_t count = ::write(out, content.data(), content.size());
        written = count > 0;
        if (written) content.remove_prefix(std::size_t(count));
    }
    // The calls stand left of the && so that the file is closed even after a failed write. Syncing
    // before the rename keeps the new name from pointing at unwritten data.
    written = ::fsync(out) == 0 && written;
    written = ::close(out) == 0 && written;
    if (written) fs::rename(fresh, file, error);
    if (!written || error) {
        fs::remove(fresh, error);
        return false;
    }
    return true;
}

}  // namespace platform
