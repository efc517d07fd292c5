#pragma once

#include "platform/scene/World.h"

namespace framework {

// The base of the game's own components: actors, views, states. An override of either callback has to call the base
// too.
class CachedBehaviour : public platform::Component {
public:
    // The object that is moved when the whole thing moves.
    virtual platform::Object& getRootTransform() { return object(); }

protected:
    virtual void initialize() {}  // when it is created
    virtual void release() {}     // when it is destroyed

private:
    void created() final { initialize(); }
    void destroyed() final { release(); }
};

}  // namespace framework
