#include "game/DataFolder.h"

#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <string>
#include <sys/file.h>
#include <system_error>
#include <unistd.h>
#include <utility>

#include "app/models/SqlGameService.h"
#include "platform/data/PrivateFolder.h"
#include "platform/sql/Database.h"

namespace game {

namespace fs = std::filesystem;

DataFolder::DataFolder(fs::path path) : _path(std::move(path)) {
    platform::makePrivateFolder(_path);
    _lock = open(_path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_lock < 0) throw std::system_error(errno, std::generic_category(), _path.string());

    // A file system that knows no locks is no reason not to play.
    if (flock(_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        close(_lock);
        throw std::runtime_error("a game is running on " + _path.string() + " already");
    }
}

DataFolder::~DataFolder() { close(_lock); }

std::optional<std::int32_t> DataFolder::storedUserId() const {
    const auto players = platform::Database::salvage<app::SqlPlayer>(_path / app::SqlGameService::fileName);
    if (players.empty() || players.front().UserId <= 0) return std::nullopt;
    return players.front().UserId;
}

// The store's files stay: what was paid for and never credited goes to the next player.
fs::path DataFolder::setPlayerAside() const {
    int number = 1;
    const auto aside = [&] { return _path / ("former_player_" + std::to_string(number)); };
    while (!fs::create_directory(aside())) ++number;

    for (const char* name : {"Data", "static_data.json", "shared"})
        if (fs::exists(_path / name)) fs::rename(_path / name, aside() / name);
    // The last, so that a start that is cut off here is followed by one that does the rest.
    platform::Database::rename(_path / app::SqlGameService::fileName, aside() / app::SqlGameService::fileName);
    return aside();
}

}  // namespace game
