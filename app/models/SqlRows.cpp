/*
 * Tells the platform's record layer how each row struct maps to a table. Boost.Describe lists the
 * fields, and the `typeOf` overloads join a struct with its table name and the marks of its key.
 * Code that has only a row type finds its table through these overloads.
 */
#include "app/models/SqlRows.h"

namespace app {

namespace {

// `Id` is the primary key in each table. `keyMarks` is or-ed onto that mark: 0 leaves a plain key
// that the caller must fill, `AutoIncrement` gives the key both marks.
template <class Row>
const platform::Type& table(std::string_view name, int keyMarks = 0) {
    return platform::record<Row>(name, {{"Id", platform::PrimaryKey | keyMarks}});
}

}  // namespace

using platform::AutoIncrement;
using platform::Type;

// The lists are kept by hand: a field that is added to a struct but not here is not described. The
// macro must stand in the struct's own namespace.
BOOST_DESCRIBE_STRUCT(SqlPlayer, (),
                      (Id, UserId, LocalId, SocialId, Name, CountryCode, IsTester, Coins, Lives, SocialLevel,
                       SocialPoints, LastUnlockedLevel, PowerUps, TimeToFullLifes, TimeToFullLifesServer, HasHookLife,
                       IsFreeCoinsShowed, RateUsChoice, RateUsTimestamp, InAppsCount, Age, GdprStatus, LastLevel,
                       IsHardTutorialCompleted, DailyBonusOffsetTime, AnnouncedWin))
BOOST_DESCRIBE_STRUCT(SqlSettings, (), (Id, IsSfxEnabled, IsMusicEnabled, CameraSize))
BOOST_DESCRIBE_STRUCT(SqlDescription, (), (Id, StaticVersion, LocaleVersion))
BOOST_DESCRIBE_STRUCT(SqlTutorialLevel, (), (Id, LevelNumber))
BOOST_DESCRIBE_STRUCT(SqlReward, (), (Id, RewardId))
BOOST_DESCRIBE_STRUCT(SqlOpenPurchase, (), (Id, Number))
BOOST_DESCRIBE_STRUCT(SqlLevelResult, (),
                      (Id, LevelId, HighScore, StarsAmount, PlayedTimes, NumberOfWins, NumberOfWinsWith3Stars,
                       NumberOfLose))
BOOST_DESCRIBE_STRUCT(SqlPurchase, (), (Id, PurchaseId, PurchaseCount))

const Type& typeOf(const SqlPlayer*) { return table<SqlPlayer>("SqlPlayer"); }
// The pointer has no name and is not read, it only selects the overload.
const Type& typeOf(const SqlSettings*) { return table<SqlSettings>("SqlSettings"); }
const Type& typeOf(const SqlDescription*) { return table<SqlDescription>("SqlDescription"); }
const Type& typeOf(const SqlTutorialLevel*) { return table<SqlTutorialLevel>("SqlTutorialLevel"); }
// The key is a mere row number here, the reward's own id stands in `RewardId`.
const Type& typeOf(const SqlReward*) { return table<SqlReward>("SqlReward", AutoIncrement); }
const Type& typeOf(const SqlOpenPurchase*) { return table<SqlOpenPurchase>("SqlOpenPurchase"); }
const Type& typeOf(const SqlLevelResult*) { return table<SqlLevelResult>("SqlLevelResult", AutoIncrement); }
const Type& typeOf(const SqlPurchase*) { return table<SqlPurchase>("SqlPurchase", AutoIncrement); }

}  // namespace app
