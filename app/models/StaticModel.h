#pragma once

#include <string>
#include <utility>

#include "app/models/AppTypes.h"
#include "app/models/SqlGameService.h"
#include "app/protocol/StaticData.h"

namespace app {

// The static data as the server delivered it. `StaticController` turns it into the other models.
class StaticModel {
public:
    explicit StaticModel(SqlGameService& database) : _database(database) {}

    void init(protocol::StaticData staticData) { _data = std::move(staticData); }
    const protocol::StaticData& data() const { return _data; }  // empty before the first
    int staticVersion() const { return _data.static_version; }

    const protocol::PowerUpData* findPowerUpItemByType(PowerUpType type) const;
    std::string getStaticVersion() const;  // the one in the database; empty while that is closed

private:
    SqlGameService& _database;
    protocol::StaticData _data;
};

}  // namespace app
