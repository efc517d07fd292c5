#include "level/presentation/Views.h"

#include "platform/data/Record.h"

namespace level {

BOOST_DESCRIBE_STRUCT(TileView, (), ())
BOOST_DESCRIBE_STRUCT(ElementView, (), ())
const platform::Type& typeOf(const TileView*) { return platform::record<TileView>("TileView"); }
const platform::Type& typeOf(const ElementView*) { return platform::record<ElementView>("ElementView"); }

}  // namespace level
