#include "level/core/Packages.h"

namespace level {

std::vector<PackagePtr> unpackActionPackage(const PackagePtr& root) {
    std::vector<PackagePtr> packages;
    if (root) packages.push_back(root);
    for (std::size_t next = 0; next < packages.size(); ++next)
        for (const engine::ActionUnit& unit : packages[next]->packageUnits)
            if (unit.chain) packages.emplace_back(root, unit.chain.get());
    return packages;
}

PackageList unpackPackages(const PackageList& packages) {
    PackageList unpacked;
    for (const AnyPackage& package : packages) {
        if (const auto* root = std::get_if<PackagePtr>(&package))
            for (PackagePtr& part : unpackActionPackage(*root)) unpacked.emplace_back(std::move(part));
        else
            unpacked.push_back(package);
    }
    return unpacked;
}

}  // namespace level
