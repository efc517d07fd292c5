/*
 * Keeps a tree of objects that own their children and components, and tells the components when
 * they enter the active tree, leave it or are destroyed. A change of switch, parent or life ends
 * in enterOrLeaveTree, which compares belongsInTree with the _isInTree flag and acts on a
 * difference. It and destroy list the objects concerned in the world's shared _walk; each call
 * uses the stretch above where it began and cuts it off again, so calls can nest. Transforms are
 * cached: moved marks them old and place computes them anew.
 */
#include "platform/scene/Object.h"

#include <algorithm>
#include <stdexcept>

#include "platform/scene/World.h"

namespace platform {

Object::Object(World& world, std::string name) : _world(world), _id(++world._lastId), _name(std::move(name)) {}

Object::~Object() = default;

std::string Object::path() const { return _parent && _parent->_parent ? _parent->path() + '/' + _name : _name; }

// ---------------------------------------------------------------------------------------------------
// Being active.

void Object::setActive(bool active) {
    if (active == _isActive) return;
    _isActive = active;
    enterOrLeaveTree();
}

// The object with all below it; or only what its own switches leave in the tree.
void Object::gather(std::vector<Object*>& into, bool all) {
    // This object goes in whatever its own switch says: when it has just been switched off, it
    // must still be found in order to leave.
    into.push_back(this);
    for (const auto& child : _children)
        if (all || child->_isActive) child->gather(into, all);
}

void Object::complete() {
    // The function is taken out before it runs, so that a call of complete from inside it does
    // nothing. If it throws, it is gone and isn't tried again.
    if (auto make = std::exchange(_content, nullptr)) make(*this);
}

void Object::completeActive() {
    if (_content) guarded(path(), [&] { complete(); });
    for (std::size_t i = 0; i < _children.size(); ++i)
        if (_children[i]->_isActive) _children[i]->completeActive();
}

bool Object::belongsInTree() const { return _isActive && !_isLeaving && (!_parent || _parent->_isInTree); }

// The callbacks may switch, move, add and destroy whatever they like. Each step therefore looks at how
// things are by then; the memory of what they destroy stays until the end of the frame.
void Object::enterOrLeaveTree() {
    // Content has to be there before gather, or the new children would miss the entry. Making it
    // may have switched off or destroyed this object, so belongsInTree is asked again afterwards.
    if (belongsInTree() && !_isInTree) completeActive();
    bool inTree = belongsInTree();
    if (inTree == _isInTree) return;
    auto& walk = _world._walk;
    std::size_t first = walk.size();
    gather(walk, false);
    std::size_t end = walk.size();
    // All flags change before the first callback, so that a callback which switches a part back
    // finds a difference and handles that part itself.
    for (std::size_t i = first; i < end; ++i) walk[i]->_isInTree = inTree;

    // Goes by index because callbacks may add components or make _walk grow. An object whose flag
    // has been turned back meanwhile gets no further calls from here.
    auto each = [&](void (Component::*step)()) {
        for (std::size_t i = first; i < end; ++i)
            for (std::size_t c = 0; c < walk[i]->_components.size() && walk[i]->_isInTree == inTree; ++c)
                ((*walk[i]->_components[c]).*step)();
    };
    // All are created before the first one runs, so run may rely on components elsewhere in the
    // part that enters. An object that returns to the tree passes through create again.
    if (inTree) {
        each(&Component::create);
        each(&Component::run);
    } else {
        each(&Component::rest);
    }
    walk.resize(first);
}

// ---------------------------------------------------------------------------------------------------
// The tree.

Object& Object::adopt(std::unique_ptr<Object> child) {
    Object& added = *child;
    added._parent = this;
    _children.push_back(std::move(child));
    added.arrive();
    return added;
}

void Object::arrive() {
    moved();
    enterOrLeaveTree();
    if (_parent->_isDestroyed) destroy();  // it came too late to go with the others
}

std::unique_ptr<Object> Object::leaveParent() {
    auto& siblings = _parent->_children;
    auto place = siblings.begin() + order();
    auto self = std::move(*place);
    siblings.erase(place);
    return self;
}

void Object::setParent(Object& parent, Keep keep) {
    if (&parent == _parent || _isDestroyed || _isLeaving) return;
    if (!_parent || parent.isBelow(*this)) throw std::logic_error(path() + " can't move below itself");
    // Measured before the move, as afterwards the new parent would already count.
    Vec3 position = worldPosition(), scale = worldScale();
    float rotation = worldRotation();
    parent._children.push_back(leaveParent());
    _parent = &parent;
    for (std::size_t i = 0; i < _components.size(); ++i)
        _components[i]->call(&Component::parentChanged, "parentChanged");
    if (keep == Keep::WorldPlace) {
        // A parent scale of 0 can't be divided out, so the old local scale stays. Otherwise a
        // world scale of 2 below a parent of 4 becomes 0.5.
        auto unscaled = [](float whole, float outer, float old) { return outer == 0 ? old : whole / outer; };
        Vec3 outer = _parent->worldScale();
        _scale = {unscaled(scale.x, outer.x, _scale.x), unscaled(scale.y, outer.y, _scale.y),
                  unscaled(scale.z, outer.z, _scale.z)};
        setWorldRotation(rotation);
        setWorldPosition(position);
    }
    arrive();
}

int Object::order() const {
    if (!_parent) return 0;
    const auto& siblings = _parent->_children;
    return int(std::ranges::find(siblings, this, &std::unique_ptr<Object>::get) - siblings.begin());
}

void Object::setOrder(int order) {
    // A leaving object is no longer among the siblings: order would give the place past the end,
    // and the rotation would run out of the list.
    if (!_parent || _isLeaving) return;
    auto& siblings = _parent->_children;
    auto from = siblings.begin() + this->order();
    auto to = siblings.begin() + std::clamp(order, 0, int(siblings.size()) - 1);
    // Of A B C D, moving B to 3 turns the stretch B C D into C D B; moving D to 0 turns all four
    // into D A B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

bool Object::isBelow(const Object& other) const {
    for (const Object* object = this; object; object = object->_parent)
        if (object == &other) return true;
    return false;
}

Object& Object::addChild(std::string name) {
    return adopt(std::unique_ptr<Object>(new Object(_world, std::move(name))));
}

Object* Object::child(std::string_view path) const {
    std::string_view name = path.substr(0, path.find('/'));
    for (const auto& child : _children) {
        if (child->_name != name) continue;
        if (name.size() == path.size()) return child.get();
        if (Object* found = child->child(path.substr(name.size() + 1))) return found;
    }
    return nullptr;
}

void Object::destroy() {
    if (_isDestroyed || std::exchange(_isLeaving, true)) return;
    std::unique_ptr<Object> self = _parent ? leaveParent() : nullptr;  // the root ends with its world
    enterOrLeaveTree();

    auto& walk = _world._walk;
    std::size_t first = walk.size();
    gather(walk, true);
    std::size_t end = walk.size();
    // Marked before any destroyed callback: a child added from then on is not in this list, and
    // arrive destroys it instead.
    for (std::size_t i = first; i < end; ++i) {
        walk[i]->_isDestroyed = true;
        walk[i]->_isInTree = false;  // what is just moving here has yet to leave it
    }
    for (std::size_t i = first; i < end; ++i)
        for (std::size_t c = 0; c < walk[i]->_components.size(); ++c) {
            Component& component = *walk[i]->_components[c];
            component.rest();  // if somebody is just switching it off and has not come to it yet
            if (component._isCreated) component.call(&Component::destroyed, "destroyed");
        }
    for (std::size_t i = first; i < end; ++i) {
        for (const auto& component : walk[i]->_components) component->vanish();
        walk[i]->vanish();
    }
    walk.resize(first);
    if (self) _world._destroyed.push_back(std::move(self));
}

// Asks anew each time, as callbacks may add or remove children. Without the check of _isDestroyed
// the loop would not end in a destroyed object: its children are marked too, and their destroy
// returns without removing them.
void Object::destroyChildren() {
    while (!_isDestroyed && !_children.empty()) _children.back()->destroy();
}

Component& Object::add(std::unique_ptr<Component> component) {
    Component& added = *component;
    added._object = this;
    _components.push_back(std::move(component));
    if (_isInTree) {
        added.create();
        added.run();
    }
    return added;
}

// ---------------------------------------------------------------------------------------------------
// Places.

void Object::moved() {
    // place brings everything above up to date first, so nothing below an old place is up to date
    // and the walk can stop here.
    if (_isPlaceOld) return;
    _isPlaceOld = true;
    for (const auto& child : _children) child->moved();
}

void Object::setPosition(Vec3 position) {
    if (position == _position) return;
    _position = position;
    moved();
}

void Object::setRotation(float degrees) {
    if (degrees == _rotation) return;
    _rotation = degrees;
    moved();
}

void Object::setScale(Vec3 scale) {
    if (scale == _scale) return;
    _scale = scale;
    moved();
}

void Object::setOrigin(Vec2 origin) {
    if (origin == _origin) return;
    _origin = origin;
    moved();
}

const Affine& Object::place() const {
    if (_isPlaceOld) {
        Affine own = Affine::of(_position + Vec3(_origin), _rotation, _scale);
        _place = _parent ? _parent->place() * own : own;
        _isPlaceOld = false;
    }
    return _place;
}

void Object::setWorldPosition(Vec3 position) {
    setPosition((_parent ? _parent->toLocal(position) : position) - Vec3(_origin));
}

// A mirrored parent turns its children the other way round.
float Object::worldRotation() const {
    // A rotation of 30 below a mirrored parent at 10 gives 10 - 30 = -20.
    float degrees = _rotation;
    for (const Object* above = _parent; above; above = above->_parent)
        degrees = above->_rotation + (above->_scale.x * above->_scale.y < 0 ? -degrees : degrees);
    return degrees;
}

// Undoes worldRotation. The flips above multiply, so the sign of the whole scale decides: -20
// below that same parent leaves -30, which is set as 30.
void Object::setWorldRotation(float degrees) {
    if (!_parent) return setRotation(degrees);
    Vec3 outer = _parent->worldScale();
    float left = degrees - _parent->worldRotation();
    setRotation(outer.x * outer.y < 0 ? -left : left);
}

Vec3 Object::worldScale() const {
    Vec3 scale = _scale;
    for (const Object* above = _parent; above; above = above->_parent)
        scale = {scale.x * above->_scale.x, scale.y * above->_scale.y, scale.z * above->_scale.z};
    return scale;
}

}  // namespace platform
