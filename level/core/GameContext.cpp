#include "level/core/GameContext.h"

#include <optional>
#include <variant>

#include "platform/scene/Log.h"

namespace level {

GameContext::GameContext(Presentation& presentation, platform::Rng rng) : presentation(presentation), rng(rng) {}

GameContext::~GameContext() = default;

void GameContext::tick(double time, float deltaTime) {
    _time = time;
    _deltaTime = deltaTime;
    taskManager.tick();
    animationManager.tick();
    if (core.isLoaded()) presentation.tick();
    updateResultPackets();
}

void GameContext::removeHighlight() {
    for (const engine::GTile& tile : models.field.tiles)
        if (!tile.isEmpty()) presentation.setHighlight(tile.position(), HighlightType::None);
}

void GameContext::removeMasks() {
    for (const engine::GTile& tile : models.field.tiles)
        if (!tile.isEmpty()) presentation.setMasked(tile.position(), false);
}

namespace {

// One event for each kind of packet.
struct PacketEvents {
    GameContext& context;

    void operator()(const CoreFillPacket& packet) { context.events.fillProcessSuccessSignal.dispatch(packet); }
    void operator()(const CoreInputPacket& packet) { context.events.inputProcessSuccessSignal.dispatch(packet); }
    void operator()(const CorePossibleStepsPacket& packet) {
        context.events.possibleStepsProcessSuccessSignal.dispatch(packet);
    }
    void operator()(const CoreShufflePacket& packet) { context.events.shuffleProcessSuccessSignal.dispatch(packet); }
    void operator()(const CorePlaceBoostersPacket& packet) {
        context.events.placeBoostersProcessSuccessSignal.dispatch(packet);
    }
    void operator()(const CorePackagesPacket& packet) {
        EventSignalScope& events = context.events;
        context.models.coreProcess.packages = packet.packages;
        switch (packet.type) {
            case CorePackagesPacket::ActionMatches: return events.matchesProcessSuccessSignal.dispatch(packet);
            case CorePackagesPacket::ActionBoosters: return events.boostersProcessSuccessSignal.dispatch(packet);
            case CorePackagesPacket::ActionFireworks: return events.fireworksProcessSuccessSignal.dispatch(packet);
        }
    }
};

}  // namespace

// A listener may start the next phase, and without a thread that one is ready here and now.
void GameContext::updateResultPackets() {
    std::optional<CoreProcessPacket> packet;
    do {
        try {
            packet = core.takePacket();
        } catch (const std::exception& error) {
            platform::logException("a phase of the engine");
            return events.coreProcessFailedSignal.dispatch(error.what());
        }
        if (packet) std::visit(PacketEvents{*this}, *packet);
    } while (packet);
}

}  // namespace level
