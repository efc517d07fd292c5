/*
 * Describes the three structs of the booster tables to Boost.Describe and gives each its record
 * type through an overload of typeOf().
 */
#include "engine/config/ConnectedBoosters.h"

#include "platform/data/Record.h"

namespace engine {

// Scoresheet is not described here and has no typeOf().
BOOST_DESCRIBE_STRUCT(MatchTiedBooster, (), (typeMatch, booster))
BOOST_DESCRIBE_STRUCT(ComboBoosters, (), (boosterA, boosterB, combo))
BOOST_DESCRIBE_STRUCT(ConnectedBoosters, (), (tiedBoosters, combosBoosters))

const platform::Type& typeOf(const MatchTiedBooster*) { return platform::record<MatchTiedBooster>("MatchTiedBooster"); }
const platform::Type& typeOf(const ComboBoosters*) { return platform::record<ComboBoosters>("ComboBoosters"); }
const platform::Type& typeOf(const ConnectedBoosters*) {
    return platform::record<ConnectedBoosters>("ConnectedBoosters");
}

}  // namespace engine
