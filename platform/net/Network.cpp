/*
 * Moves a program's requests on once a frame, and in a repeatable world keeps doing so, in waits
 * of up to 100 milliseconds, until none is under way.
 */
#include "platform/net/Network.h"

#include "platform/scene/World.h"

namespace platform {

HttpCall Network::send(HttpRequest request) {
    waitIfRepeatable();
    return http.start(std::move(request));
}

void Network::update() {
    http.update();
    waitIfRepeatable();
}

void Network::waitIfRepeatable() {
    while (world().isRepeatable && http.isBusy()) http.update(std::chrono::milliseconds(100));
}

}  // namespace platform
