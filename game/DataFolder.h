#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>

namespace game {

// The folder in which a game stores, held for that game alone as long as this lives. The lock is the kernel's and no
// file, so a game that is killed leaves none behind.
class DataFolder {
public:
    // Makes the folder if need be. Throws when it can't be used, or while another game holds it.
    explicit DataFolder(std::filesystem::path path);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    const std::filesystem::path& path() const { return _path; }

    // Of the stored player; absent without one, and before he has registered.
    std::optional<std::int32_t> storedUserId() const;

    // Moves the player's files into a new folder within this one, and gives that. No game may have them open.
    std::filesystem::path setPlayerAside() const;

private:
    std::filesystem::path _path;
    int _lock = -1;
};

}  // namespace game
