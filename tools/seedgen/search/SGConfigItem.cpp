#include "tools/seedgen/search/SGConfigItem.h"

#include "platform/data/Record.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(SGConfigItem, (), (hasExtraStep, levelId, numberSeeds, limitation, balance, strategyOfBot))

const platform::Type& typeOf(const SGConfigItem*) { return platform::record<SGConfigItem>("SGConfigItem"); }

}  // namespace tools
