#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "platform/scene/Component.h"
#include "platform/scene/Geometry.h"

namespace platform {

enum class Among { Active, All };            // whether a search passes over what is not active in the tree
enum class Keep { WorldPlace, LocalPlace };  // what a new parent leaves as it was

// A node of the scene graph: a name, an active switch, a transform, a parent, ordered children, and components
// that make it do something. The interface and the playing field are made of the same objects. An object
// belongs to its parent and to the main thread.
class Object : public Tracked {
public:
    ~Object();

    World& world() const { return _world; }
    std::uint32_t id() const { return _id; }  // never given twice
    const std::string& name() const { return _name; }
    void setName(std::string name) { _name = std::move(name); }
    std::string path() const;  // "App/Popups/Quit", for messages

    // Its own switch, whatever the parents say. Switching on creates and enables what had been waiting
    // for it, before it returns.
    bool isActive() const { return _isActive; }
    bool isActiveInTree() const { return _isInTree; }
    void setActive(bool active);

    // --- the tree
    Object* parent() const { return _parent; }                     // none for the root
    void setParent(Object& parent, Keep keep = Keep::WorldPlace);  // becomes the last child
    const std::vector<std::unique_ptr<Object>>& children() const { return _children; }
    int order() const;                        // among the parent's children
    void setOrder(int order);                 // a place beyond the last is the last
    bool isBelow(const Object& other) const;  // true for the object itself too

    Object& addChild(std::string name);          // empty and active, at the end
    Object* child(std::string_view path) const;  // "Panel/Close"; the first of that name

    // Leaves the tree at once, with all below it. Handles read as absent when this returns; the memory
    // goes at the end of the frame, so that a callback may destroy its own object.
    void destroy();
    void destroyChildren();

    // Lazy content: what is below may be made only when the object is about to be active for the first time, or
    // earlier by a call of `complete`.
    void setContent(std::function<void(Object&)> make) { _content = std::move(make); }
    void complete();
    bool hasContent() const { return _content != nullptr; }

    // --- components
    template <class C, class... Args>
    C& add(Args&&... args) {
        auto component = std::make_unique<C>(std::forward<Args>(args)...);
        C& added = *component;
        add(std::unique_ptr<Component>(std::move(component)));
        return added;
    }
    Component& add(std::unique_ptr<Component> component);  // created and enabled on return, if the object is active
    const std::vector<std::unique_ptr<Component>>& components() const { return _components; }

    // The first component of a type on this object. The type may be any class that a component derives from.
    template <class C>
    C* get() const {
        for (const auto& component : _components)
            if (C* found = as<C>(*component)) return found;
        return nullptr;
    }
    // The same, on this object or below it, from the top down.
    template <class C>
    C* find(Among among = Among::Active) const {
        if (among == Among::Active && !_isInTree) return nullptr;
        if (C* found = get<C>()) return found;
        for (const auto& child : _children)
            if (C* found = child->find<C>(among)) return found;
        return nullptr;
    }
    template <class C>
    std::vector<C*> findAll(Among among = Among::Active) const {
        std::vector<C*> found;
        collect(found, among);
        return found;
    }
    // On this object or the nearest one above it.
    template <class C>
    C* findAbove() const {
        for (const Object* object = this; object; object = object->_parent)
            if (C* found = object->get<C>()) return found;
        return nullptr;
    }

    // --- its place in the parent
    Vec3 position() const { return _position; }
    void setPosition(Vec3 position);
    void setPosition(Vec2 position) { setPosition(Vec3(position, _position.z)); }
    float rotation() const { return _rotation; }  // degrees
    void setRotation(float degrees);
    Vec3 scale() const { return _scale; }  // a negative one mirrors
    void setScale(Vec3 scale);
    void setScale(float scale) { setScale({scale, scale, scale}); }
    // Where positions in the parent are counted from. The interface moves it when a parent changes its size.
    Vec2 origin() const { return _origin; }
    void setOrigin(Vec2 origin);

    // --- its place in the world
    const Affine& place() const;  // the local-to-world transform
    Vec3 worldPosition() const { return place().origin; }
    void setWorldPosition(Vec3 position);
    float worldRotation() const;
    void setWorldRotation(float degrees);
    Vec3 worldScale() const;
    Vec3 toWorld(Vec3 point) const { return place()(point); }
    Vec3 toLocal(Vec3 point) const { return place().inverse()(point); }

private:
    friend class Template;  // whose originals never enter the tree
    friend class TemplateReader;
    friend class World;

    Object(World& world, std::string name);

    template <class C>
    static C* as(Component& component) {
        if constexpr (std::is_base_of_v<Component, C>)
            if (typeid(component) == typeid(C)) return static_cast<C*>(&component);  // by far the quickest
        return dynamic_cast<C*>(&component);
    }
    template <class C>
    void collect(std::vector<C*>& found, Among among) const {
        if (among == Among::Active && !_isInTree) return;
        for (const auto& component : _components)
            if (C* one = as<C>(*component)) found.push_back(one);
        for (const auto& child : _children) child->collect(found, among);
    }

    Object& adopt(std::unique_ptr<Object> child);
    void arrive();  // below its new parent
    std::unique_ptr<Object> leaveParent();
    void gather(std::vector<Object*>& into, bool all);
    void completeActive();
    bool belongsInTree() const;
    void enterOrLeaveTree();
    void moved();

    World& _world;
    Object* _parent = nullptr;
    std::vector<std::unique_ptr<Object>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    std::function<void(Object&)> _content;

    Vec3 _position;
    Vec2 _origin;
    Vec3 _scale{1, 1, 1};
    float _rotation = 0;
    mutable bool _isPlaceOld = true;  // a dirty flag; then it is set in all objects below too
    mutable Affine _place;

    bool _isActive = true;
    bool _isInTree = false;
    bool _isLeaving = false;  // it is being destroyed, and its parent has let go of it
    bool _isDestroyed = false;
    std::uint32_t _id;
    std::string _name;
};

}  // namespace platform
