#include "level/tasks/ProcessPacketTask.h"

#include <algorithm>
#include <memory>
#include <variant>
#include <vector>

namespace level {

using engine::CoreLoop;
using engine::Package;

void ProcessPacketTask::run() {
    _context.models.gameState.turnLoop = TurnLoopType::Working;
    _phaseNumber = _context.core.startPhase(std::move(_phase), _useThread);
}

namespace {

// Elements that a combination has turned into boosters are shown to gain their power.
void applyPreModification(Package& package) {
    if (package.preModification) {
        for (const engine::ActionUnit& modified : package.preModification->packageUnits) {
            auto unit = std::ranges::find_if(package.packageUnits, [&](const engine::ActionUnit& unit) {
                return unit.getPosition() == modified.getPosition();
            });
            if (unit != package.packageUnits.end()) unit->typeModified = engine::TypeModified::UPDATE_POWER;
        }
    }
    for (engine::ActionUnit& unit : package.packageUnits)
        if (unit.chain) applyPreModification(*unit.chain);
}

PackagePtr share(Package package) {
    applyPreModification(package);
    return std::make_shared<const Package>(std::move(package));
}

PackageList share(std::vector<engine::PhasePackage> packages) {
    PackageList shared;
    for (engine::PhasePackage& package : packages) {
        if (auto* plain = std::get_if<Package>(&package))
            shared.emplace_back(share(std::move(*plain)));
        else
            shared.emplace_back(std::make_shared<const engine::PackagePowerUpShuffle>(
                std::get<engine::PackagePowerUpShuffle>(std::move(package))));
    }
    return shared;
}

template <class T>
std::shared_ptr<const std::vector<T>> shareIfAny(std::vector<T> list) {
    return list.empty() ? nullptr : std::make_shared<const std::vector<T>>(std::move(list));
}

}  // namespace

namespace phases {

CoreProviderService::Phase fill() {
    return [](CoreLoop& loop) { return CoreFillPacket{shareIfAny(loop.fillGameField())}; };
}

CoreProviderService::Phase possibleSteps() {
    return [](CoreLoop& loop) { return CorePossibleStepsPacket{loop.findStepMatches()}; };
}

CoreProviderService::Phase input(CoreInput input) {
    return [input = std::move(input)](CoreLoop& loop) { return CoreInputPacket{input, loop.input(input.coords)}; };
}

CoreProviderService::Phase matches() {
    return [](CoreLoop& loop) {
        return CorePackagesPacket{CorePackagesPacket::ActionMatches, share(loop.activateMatches())};
    };
}

CoreProviderService::Phase boosters() {
    return [](CoreLoop& loop) {
        return CorePackagesPacket{CorePackagesPacket::ActionBoosters, share(loop.detonateBoosters())};
    };
}

CoreProviderService::Phase fireworks() {
    return [](CoreLoop& loop) {
        CorePackagesPacket packet{CorePackagesPacket::ActionFireworks, {}};
        if (auto package = loop.fireworksStep()) packet.packages.emplace_back(share(std::move(*package)));
        return packet;
    };
}

CoreProviderService::Phase shuffle() {
    return [](CoreLoop& loop) {
        auto elements = shareIfAny(loop.shufflingField());
        return CoreShufflePacket{std::move(elements), loop.isLevelComplete() != engine::LevelState::NO_MORE_MOVES};
    };
}

CoreProviderService::Phase placeBoosters(BoostersToPlace boostersToPlace) {
    return [boosters = std::move(boostersToPlace)](CoreLoop& loop) {
        auto package = loop.placeBoosters(boosters);
        return CorePlaceBoostersPacket{package ? share(std::move(*package)) : nullptr, loop.findStepMatches()};
    };
}

}  // namespace phases
}  // namespace level
