#include <gmock/gmock.h>

#include "level/core/Packages.h"

namespace level {
namespace {

// Adds a unit that sets off a package of that index.
engine::Package& chain(engine::Package& package, int index) {
    auto& chained = package.packageUnits.emplace_back().chain = std::make_unique<engine::Package>();
    chained->packageIndex = index;
    return *chained;
}

TEST(Packages, ATreeIsUnpackedBreadthFirst) {
    auto root = std::make_shared<engine::Package>();
    root->packageIndex = 1;
    chain(chain(*root, 2), 4);
    root->packageUnits.emplace_back();
    chain(*root, 3);
    const PackageList phase{std::make_shared<engine::PackagePowerUpShuffle>(), PackagePtr(), root};

    std::vector<int> indices;
    for (const AnyPackage& package : unpackPackages(phase))
        indices.push_back(std::holds_alternative<PackagePtr>(package) ? std::get<PackagePtr>(package)->packageIndex
                                                                      : 0);
    EXPECT_THAT(indices, testing::ElementsAre(0, 1, 2, 3, 4));
    EXPECT_EQ(getUnpackedPackagesCount(phase), 5);
    EXPECT_EQ(getUnpackedActionPackagesCount(root), 4);
}

}  // namespace
}  // namespace level
