#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "app/models/SqlRows.h"

namespace platform {
class Database;
}

namespace app {

// The local database, in the game's words. Once it is open nothing here throws: what fails is logged as an error and
// the game goes on. While it is closed it has no rows and takes none. Main thread only.
class SqlGameService {
public:
    static constexpr std::string_view fileName = "data.sqlite";

    // The file lies in the first folder. The second may hold one to begin with.
    SqlGameService(std::filesystem::path folder, std::filesystem::path packagedFolder);
    ~SqlGameService();

    // A damaged file is put aside and a new one begun, with the player's row if that can still be read. Throws when
    // the file can't be opened for another reason, and leaves it alone.
    void initializeConnection();
    void release();
    bool isOpen() const { return _database != nullptr; }

    // Stores all that the change writes, or nothing of it. Transactions nest.
    void transaction(const std::function<void()>& change);

    void resetAllDataBase();

    SqlDescription getDescription();  // makes the row if there is none
    void setDescription(const SqlDescription& description);
    std::optional<SqlPlayer> getPlayer() const;
    void updatePlayer(const SqlPlayer& player);
    std::optional<SqlSettings> getSettings() const;
    void updateSettings(const SqlSettings& settings);

    bool hasTutorialId(int id) const;
    bool hasTutorialLevel(int levelNumber) const;
    void setTutorialCompleted(int id, int levelNumber);  // a tutorial that is there keeps its row
    std::vector<SqlTutorialLevel> getAllTutorials() const;
    void deleteAllTutorialsResult();

    bool hasReward(int id) const;
    void setReward(int id);

    // The number of a purchase for coins that the server has yet to answer; empty for none.
    std::string getOpenPurchase(const std::string& goods) const;
    void setOpenPurchase(const std::string& goods, const std::string& number);

private:
    void open();
    template <class Query>
    auto ask(Query query) const;

    std::filesystem::path _file;
    std::filesystem::path _packagedFile;
    std::unique_ptr<platform::Database> _database;
};

}  // namespace app
