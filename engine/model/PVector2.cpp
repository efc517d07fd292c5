/*
 * Registers the two components of a cell as a record and gives the cell its text form, which
 * GoogleTest output shares.
 */
#include "engine/model/PVector2.h"

#include <ostream>

#include "platform/data/Record.h"

namespace engine {

BOOST_DESCRIBE_STRUCT(PVector2, (), (i, j))
const platform::Type& typeOf(const PVector2*) { return platform::record<PVector2>("PVector2"); }

std::string PVector2::text() const { return "PVector2 (" + std::to_string(i) + ", " + std::to_string(j) + ")"; }

void PrintTo(PVector2 cell, std::ostream* out) { *out << cell.text(); }

}  // namespace engine
