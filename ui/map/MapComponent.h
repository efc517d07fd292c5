#pragma once

#include <vector>

#include "platform/render/Camera.h"
#include "platform/render/SpriteRenderer.h"

namespace framework {
class TapwiseInputManager;
}
namespace platform {
struct Gesture;
}

namespace ui {

class MapLocker;
class MapNode;

// Scrolls the map: a row of pages that follows the finger, glides on, and turns a tap into a click on a node.
// The camera stands still. Only the page under the view's left edge and its neighbours are laid out, around the
// canvas's origin, so the canvas jumps by a page whenever another one becomes current. The view must not be wider than
// a page.
class MapComponent : public platform::Component {
public:
    static constexpr float backWidth = 1535;  // of a page, in units of the canvas
    static constexpr float defaultCameraSize = 10;
    static constexpr int locationsCount = 6;

    platform::Handle<platform::Camera> mapCamera;
    platform::Handle<platform::Object> map;                        // the canvas
    platform::Handle<platform::Object> leftStopper, rightStopper;  // the current page's lower left and upper right
    platform::Handle<platform::Object> switchPropsDetector;  // as far as the page before reaches into the current one
    platform::Handle<platform::SpriteRenderer> backPlace0, backPlace1;  // the current page and the next
    std::vector<const platform::Picture*> backs;
    std::vector<platform::Handle<platform::Object>> nodesPanels;
    std::vector<platform::Handle<MapNode>> levelNodes;  // in the order of their levels
    std::vector<platform::Handle<MapLocker>> contentLockers;
    const platform::Picture* comingSoonBack = nullptr;  // a closing page without levels

    float minCameraSize = 6, maxCameraSize = 10.23f;
    float sensitivityScroll = 1;
    float filterScroll = 9;    // how quickly the map catches up with the finger, per second
    float filterGlide = 2.2f;  // how quickly a glide dies down, per second

    platform::Event<int> onChangeLocation;  // after every layout, with the current page

    void initialize(framework::TapwiseInputManager& inputManager);  // in place of the last one
    void release();

    void setCameraSize(float size);  // 0 is the default size
    void measureView();              // after the camera or its viewport has changed
    void setNumLoacatins(int num, bool isShowCS);
    void setLocation(int location);
    int currentLocation() const { return _currentLocation; }
    bool isNear(int location) const;  // in sight, or soon when the map is dragged
    // Brings a point of the world to the middle of the view, as far as the map's ends allow.
    void setMapPos(platform::Vec3 position);

protected:
    void created() override;
    void lateUpdate() override;
    void destroyed() override { _gestures.clear(); }

private:
    enum class ScrollType { Idle, Scroll, Glide };

    void onTouchDown(const platform::Gesture& gesture);
    void onSwipe(const platform::Gesture& gesture);
    void onSwipeEnd(const platform::Gesture& gesture);
    void onTouchUp(const platform::Gesture& gesture);
    void onDoubleTap(const platform::Gesture& gesture);
    std::vector<MapNode*> nodesAt(platform::Vec2 screen) const;
    void press(MapNode* node);

    void applyScroll();
    void turnPage(int step);
    void stopAtEdge(float overshoot);
    void dampVertically();
    void placeCanvas();
    platform::Rect page() const;  // the current one, in the world

    // Offsets of the canvas from where it began, in units of the world.
    platform::Vec3 _defaultPos;
    platform::Vec2 _virtualPos;  // what the finger asks for
    platform::Vec2 _lerpedPos;   // what is shown
    platform::Vec2 _deltaPos;    // the last frame's step, which a glide goes on with

    platform::Rect _vision;
    int _currentLocation = 0;
    int _numLocations = 0;
    ScrollType _scrollType = ScrollType::Idle;
    bool _touchMade = false;  // a finger has stopped this scroll or glide already
    platform::Handle<MapNode> _pressed;
    std::vector<platform::Connection> _gestures;
};
const platform::Type& typeOf(const MapComponent*);

}  // namespace ui
