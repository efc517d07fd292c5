#include "tools/soak/game/Journal.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(Belongings, (), (coins, lives, unlockedLevel, powerUps, boosters, stars))
BOOST_DESCRIBE_STRUCT(Win, (), (level, score, stars))
BOOST_DESCRIBE_STRUCT(Entry, (), (kind, frame, time, logLines, subject, detail))
using Kind = Entry::Kind;
BOOST_DESCRIBE_ENUM(Kind, Step, Mishap, Sent, Answered, Fetched, Spoilt, Won, WinShown, LoggedIn, Settled, Fault, Ended)

const platform::Type& typeOf(const Belongings*) { return platform::record<Belongings>("Belongings"); }
const platform::Type& typeOf(const Win*) { return platform::record<Win>("Win"); }
const platform::Type& typeOf(const Kind*) { return platform::enumeration<Kind>("EntryKind"); }
const platform::Type& typeOf(const Entry*) { return platform::record<Entry>("Entry"); }

}  // namespace tools
