#pragma once

#include <functional>
#include <optional>

#include "platform/scene/Event.h"
#include "platform/scene/Routine.h"

namespace platform {

class Object;
class World;
struct ComponentClass;

// A behaviour of an object, as in any component-based scene graph. A component lives and dies with its object,
// and the frame calls it back.
class Component : public Tracked {
public:
    virtual ~Component() = default;

    // Available from `created` on, not yet in a constructor.
    Object& object() const { return *_object; }
    World& world() const;

    // Its own switch. A component runs while this is on and its object is active in the tree.
    bool isEnabled() const { return _isEnabled; }
    void setEnabled(bool enabled);
    bool isRunning() const { return _isRunning; }

    // Runs a routine at once up to its first wait, and then from frame to frame. It ends silently when
    // the component stops running. The handle reads as absent once the routine has ended.
    Handle<Running> start(Routine routine);
    // For a lambda: it is kept, with all that it captured, as long as its routine needs it.
    Handle<Running> start(std::function<Routine()> routine);
    void stopRoutines();

protected:
    virtual void created() {}        // once, when the object is active for the first time
    virtual void enabled() {}        // each time it begins to run
    virtual void started() {}        // once, before its first update
    virtual void update() {}         // every frame
    virtual void lateUpdate() {}     // every frame, after all updates
    virtual void disabled() {}       // each time it ceases to run
    virtual void destroyed() {}      // once, if it was ever created
    virtual void parentChanged() {}  // the object has moved in the tree, active or not

private:
    friend class Object;
    friend class Running;
    friend class Scenes;
    friend class Template;
    friend class TemplateReader;
    friend struct Binding;
    friend class World;

    void create();
    void run();
    void rest();
    void call(void (Component::*callback)(), const char* name);
    Handle<Running> start(std::function<Routine()> function, std::optional<Routine> routine);

    Object* _object = nullptr;
    const ComponentClass* _kind = nullptr;  // if a document made it
    std::size_t _place = 0;                 // among the world's running components
    int _routines = 0;                      // that have not ended
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isRunning = false;
    bool _isStarted = false;
};

}  // namespace platform
