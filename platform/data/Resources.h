#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// The packaged texts. They are asked for by a path without an extension, such as "GameData/lv1/config":
// a ".json" is taken first, then a ".txt", which the makers' tools write.
class Resources {
public:
    explicit Resources(std::filesystem::path folder) : _folder(std::move(folder)) {}

    // The whole text; absent when there is none. A path never leads out of the folder.
    std::optional<std::string> text(std::string_view path) const;
    bool has(std::string_view path) const { return find(path).has_value(); }

    // The file behind a path, for messages and for what is no text.
    std::optional<std::filesystem::path> find(std::string_view path) const;

    const std::filesystem::path& folder() const { return _folder; }

private:
    std::filesystem::path _folder;
};

// The folder "assets" beside the running program or above it.
std::filesystem::path assetsFolder();

// A whole file; absent when it can't be read.
std::optional<std::string> readFile(const std::filesystem::path& file);

// An atomic write: a new file beside the old one, then a rename, so that a crash leaves one of them whole.
// Missing folders are made. False when the disk refuses.
bool writeFile(const std::filesystem::path& file, std::string_view content);

}  // namespace platform
