#pragma once

#include <vector>

#include "framework/device/TapwiseInputManager.h"
#include "platform/render/Pictures.h"

namespace ui {

class MapComponent;

// Makes the scene "Map" work by itself: it scrolls before any application has attached, all its pictures are drawn
// before they come into sight, and they are let go with the scene. Of the pages only those that are near are held.
class MapInit : public platform::Component {
public:
    platform::Handle<MapComponent> mapComponent;
    platform::Handle<framework::TapwiseInputManager> inputManager;

protected:
    void created() override;
    void lateUpdate() override;
    void destroyed() override;

private:
    std::vector<const platform::Picture*> _ahead;
};
const platform::Type& typeOf(const MapInit*);

}  // namespace ui
