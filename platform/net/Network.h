#pragma once

#include "platform/net/Http.h"
#include "platform/scene/Component.h"

namespace platform {

// A program's requests, moved on once a frame. A component of the root.
class Network : public Component {
public:
    Http http;

protected:
    void update() override { http.update(); }
};

}  // namespace platform
