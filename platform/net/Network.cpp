#include "platform/net/Network.h"

#include "platform/scene/World.h"

namespace platform {

void Network::update() {
    http.update();
    while (world().isRepeatable && http.isBusy()) http.update(std::chrono::milliseconds(100));
}

}  // namespace platform
