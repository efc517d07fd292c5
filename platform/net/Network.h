#pragma once

#include "platform/net/Http.h"
#include "platform/scene/Component.h"

namespace platform {

// A program's requests, moved on once a frame. A component of the root.
// In a repeatable world the frame waits for them: every answer is there in the frame after its request.
class Network : public Component {
public:
    Http http;

    // Starts a request. In a repeatable world it arrives after all that were started before it.
    HttpCall send(HttpRequest request);

protected:
    void update() override;

private:
    void waitIfRepeatable();
};

}  // namespace platform
