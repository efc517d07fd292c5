/*
 * Finds a power-up in the static data by its type's name, and gives the stored static version as
 * text.
 */
#include "app/models/StaticModel.h"

#include "app/models/Lookup.h"

namespace app {

const protocol::PowerUpData* StaticModel::findPowerUpItemByType(PowerUpType type) const {
    return findBy(_data.powerups, &protocol::PowerUpData::type, platform::nameOf(type));
}

// The open check comes first because `getDescription` may write a row.
std::string StaticModel::getStaticVersion() const {
    return _database.isOpen() ? std::to_string(_database.getDescription().StaticVersion) : std::string();
}

}  // namespace app
