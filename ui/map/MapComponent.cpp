#include "ui/map/MapComponent.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <limits>
#include <utility>

#include "framework/device/TapwiseInputManager.h"
#include "platform/input/TouchBox.h"
#include "platform/scene/Fields.h"
#include "ui/map/MapLocker.h"
#include "ui/map/MapNode.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(MapComponent, (),
                      (mapCamera, map, leftStopper, rightStopper, switchPropsDetector, backPlace0, backPlace1, backs,
                       nodesPanels, levelNodes, contentLockers, comingSoonBack, minCameraSize, maxCameraSize,
                       sensitivityScroll, filterScroll, filterGlide))
const Type& typeOf(const MapComponent*) { return record<MapComponent>("MapComponent"); }

namespace {

constexpr float glideStop = 0.004f;  // a step of one frame, in units of the world
constexpr float swipeUnits = 10;     // of the world, for a swipe as long as the screen is high
const Vec3 nextBackPlace{MapComponent::backWidth, -849, -10};

}  // namespace

// Not in `started`: the application sets camera and focus as soon as the scene is there.
void MapComponent::created() {
    backPlace1->object().setPosition(nextBackPlace);
    _defaultPos = map->worldPosition();
    setNumLoacatins(locationsCount, false);
    setLocation(0);
    setCameraSize(defaultCameraSize);
}

void MapComponent::initialize(framework::TapwiseInputManager& inputManager) {
    using enum GestureType;
    static constexpr std::pair<GestureType, void (MapComponent::*)(const Gesture&)> handlers[] = {
        {TouchDown, &MapComponent::onTouchDown}, {Swipe, &MapComponent::onSwipe},
        {SwipeEnd, &MapComponent::onSwipeEnd},   {TouchUp, &MapComponent::onTouchUp},
        {DoubleTap, &MapComponent::onDoubleTap},
    };
    release();
    for (const auto& handler : handlers)
        _gestures.push_back(inputManager.on(handler.first).connect(std::bind_front(handler.second, this)));
    // A second finger calls the first one off, and no TouchUp follows.
    _gestures.push_back(inputManager.on(TouchStart2Fingers).connect([this](const Gesture&) { press(nullptr); }));
}

void MapComponent::release() {
    _gestures.clear();
    press(nullptr);
}

void MapComponent::setCameraSize(float size) {
    if (size <= std::numeric_limits<float>::denorm_min()) size = defaultCameraSize;
    mapCamera->size = std::clamp(size, minCameraSize, maxCameraSize);
    measureView();
}

void MapComponent::measureView() {
    _vision = mapCamera->view();
    applyScroll();
}

void MapComponent::setNumLoacatins(int num, bool isShowCS) {
    _numLocations = std::max(2, std::min(num, int(nodesPanels.size()) + (isShowCS ? 1 : 0)));
}

void MapComponent::setLocation(int location) {
    const auto back = [this](int page) { return page < int(backs.size()) ? backs[std::size_t(page)] : comingSoonBack; };
    _currentLocation = location;
    backPlace0->picture = back(location);
    if (location < _numLocations - 1) backPlace1->picture = back(location + 1);
    for (int page = 0; page < int(nodesPanels.size()); ++page) {
        Object& panel = *nodesPanels[std::size_t(page)];
        const bool isNear = std::abs(page - location) <= 1 && page < _numLocations;
        if (isNear) panel.setPosition(Vec2{float(page - location) * backWidth, 0});
        panel.setActive(isNear);
    }
    onChangeLocation.raise(location);
}

void MapComponent::setMapPos(Vec3 position) {
    _lerpedPos -= position.flat();
    _virtualPos = _lerpedPos;
    _deltaPos = {};
    applyScroll();
}

void MapComponent::lateUpdate() {
    const auto share = [this](float rate) { return std::min(world().delta() * rate, 1.0f); };
    switch (_scrollType) {
        case ScrollType::Idle: return;
        case ScrollType::Scroll: _deltaPos = (_virtualPos - _lerpedPos) * share(filterScroll); break;
        case ScrollType::Glide:
            _deltaPos *= 1 - share(filterGlide);
            if (_deltaPos.length() < glideStop) {
                _deltaPos = {};
                _scrollType = ScrollType::Idle;
            }
            _virtualPos += _deltaPos;
            break;
    }
    _lerpedPos += _deltaPos;
    applyScroll();
}

// --- Fingers

void MapComponent::onTouchDown(const Gesture& gesture) {
    if (_scrollType != ScrollType::Idle && !_touchMade) {
        _touchMade = true;
        _scrollType = ScrollType::Idle;
        _deltaPos = {};
    }
    const std::vector<MapNode*> nodes = nodesAt(gesture.position);
    press(nodes.empty() ? nullptr : nodes.front());
}

void MapComponent::onSwipe(const Gesture& gesture) {
    press(nullptr);
    _virtualPos += gesture.delta / world().screen.y * swipeUnits * sensitivityScroll;
    _scrollType = ScrollType::Scroll;
}

void MapComponent::onSwipeEnd(const Gesture&) {
    _touchMade = false;
    _scrollType = ScrollType::Glide;
    _virtualPos = _lerpedPos;
}

void MapComponent::onTouchUp(const Gesture& gesture) {
    press(nullptr);
    if (_scrollType != ScrollType::Idle) return;
    for (MapNode* node : nodesAt(gesture.position)) node->onClick();
}

void MapComponent::onDoubleTap(const Gesture&) {
    mapCamera->size = defaultCameraSize;
    measureView();
}

std::vector<MapNode*> MapComponent::nodesAt(Vec2 screen) const {
    std::vector<MapNode*> nodes;
    for (const TouchBox* box : boxesAt(world(), mapCamera->toWorld(screen).flat()))
        if (auto* node = box->object().get<MapNode>()) nodes.push_back(node);
    return nodes;
}

void MapComponent::press(MapNode* node) {
    if (_pressed) _pressed->setPressed(false);
    _pressed = node;
    if (node) node->setPressed(true);
}

// --- Placing the pages

// The canvas moves first and is measured where it then stands, so no step is ever counted twice.
void MapComponent::applyScroll() {
    placeCanvas();
    if (_currentLocation > 0 && _vision.x < page().x)
        turnPage(-1);
    else if (_currentLocation < _numLocations - 1 && _vision.x > page().right())
        turnPage(1);

    if (_currentLocation == 0 && _vision.x < page().x) stopAtEdge(page().x - _vision.x);
    if (_currentLocation == _numLocations - 1 && _vision.right() > page().right())
        stopAtEdge(page().right() - _vision.right());
    if (_currentLocation > 0)
        nodesPanels[std::size_t(_currentLocation - 1)]->setActive(_vision.x < switchPropsDetector->worldPosition().x);
    backPlace1->object().setActive(_vision.right() > page().right());
    dampVertically();
}

void MapComponent::turnPage(int step) {
    const float jump = float(step) * page().width;
    _lerpedPos.x += jump;
    _virtualPos.x += jump;
    placeCanvas();
    setLocation(_currentLocation + step);
}

void MapComponent::stopAtEdge(float overshoot) {
    _lerpedPos.x -= overshoot;
    _virtualPos.x = _lerpedPos.x;
    placeCanvas();
}

// The map never moves up or down, but that part of a step counts when a glide decides to stop.
void MapComponent::dampVertically() {
    const float allowed = std::min(std::max(_deltaPos.y, _vision.top() - page().top()), _vision.y - page().y);
    if (allowed == _deltaPos.y) return;
    _lerpedPos.y += allowed - _deltaPos.y;
    _virtualPos.y = _lerpedPos.y;
    _deltaPos.y = 0;
}

void MapComponent::placeCanvas() { map->setWorldPosition(_defaultPos + Vec3(_lerpedPos.x, 0)); }

bool MapComponent::isNear(int location) const {
    const Rect current = page();
    const float left = current.x + float(location - _currentLocation) * current.width, margin = current.width / 4;
    return left < _vision.right() + margin && left + current.width > _vision.x - margin;
}

Rect MapComponent::page() const {
    const Vec3 from = leftStopper->worldPosition(), to = rightStopper->worldPosition();
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

}  // namespace ui
