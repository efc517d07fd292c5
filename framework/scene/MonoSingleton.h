#pragma once

#include <boost/core/demangle.hpp>
#include <string>

#include "framework/scene/CachedBehaviour.h"

namespace framework {

// A singleton: a component of which a world has one, `class Weather : public MonoSingleton<Weather>`. Only for what
// belongs to the scene; rules, state and time are handed in. No caller yet.
template <class T>
class MonoSingleton : public platform::Component {
public:
    // The one that there is, or a new one on an object of its own. Absent only while the program ends.
    static T* instance(platform::World& world) {
        if (_instance && &_instance->world() == &world) return _instance.get();
        if (T* found = world.root().find<T>()) return (_instance = found).get();
        if (world.isQuitting()) return nullptr;
        std::string name = boost::core::demangle(typeid(T).name());
        return &world.root().addChild(name.substr(name.rfind(':') + 1)).template add<T>();
    }

protected:
    MonoSingleton() = default;
    virtual void initialize() {}

    // A second instance destroys its own object.
    void created() override {
        T* self = static_cast<T*>(this);
        if (_instance && _instance != self && &_instance->world() == &world()) return object().destroy();
        _instance = self;
        initialize();
    }

private:
    inline static platform::Handle<T> _instance;
};

// One that outlives the scene that brought it.
template <class T>
class MonoGlobalSingleton : public MonoSingleton<T> {
protected:
    void created() override {
        MonoSingleton<T>::created();
        if (this->life().expired()) return;  // it was a second one
        this->object().setParent(this->world().root());
    }
};

}  // namespace framework
