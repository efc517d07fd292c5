#pragma once

#include <memory>
#include <variant>
#include <vector>

#include "engine/model/Package.h"

namespace level {

// What the engine did comes as trees of packages and units. They never change, and a pointer to any part keeps its
// whole tree (the aliasing constructor of std::shared_ptr), so an effect that still plays may hold on to its unit.
using PackagePtr = std::shared_ptr<const engine::Package>;
using UnitPtr = std::shared_ptr<const engine::ActionUnit>;
using ShufflePackagePtr = std::shared_ptr<const engine::PackagePowerUpShuffle>;

// Either kind; one of the two is present.
using AnyPackage = std::variant<PackagePtr, ShufflePackagePtr>;
using PackageList = std::vector<AnyPackage>;

inline UnitPtr unitOf(const PackagePtr& package, std::size_t index) { return {package, &package->packageUnits[index]}; }
inline PackagePtr chainOf(const UnitPtr& unit) { return {unit, unit->chain.get()}; }

// The package and all that it set off, breadth first; nothing for an absent one.
std::vector<PackagePtr> unpackActionPackage(const PackagePtr& root);
// Each tree in the list is replaced by its packages. A shuffle stays as it is.
PackageList unpackPackages(const PackageList& packages);
inline int getUnpackedActionPackagesCount(const PackagePtr& root) { return int(unpackActionPackage(root).size()); }
inline int getUnpackedPackagesCount(const PackageList& packages) { return int(unpackPackages(packages).size()); }

}  // namespace level
