#pragma once

#include "platform/ui/Image.h"

namespace ui {

class MapComponent;

// What lies around the map on a wide screen. It keeps the map to its column, and takes the touches beside it.
class MapEnvironment : public platform::Component {
public:
    platform::Handle<MapComponent> mapComponent;
    platform::Handle<platform::Image> background, character;
    platform::Handle<platform::Element> leftSide, rightSide;

    void setBackground(const platform::Picture* picture) { background->picture = picture; }
    void setCharacter(const platform::Picture* picture);

protected:
    void created() override;

private:
    void fitColumn();
};
const platform::Type& typeOf(const MapEnvironment*);

}  // namespace ui
