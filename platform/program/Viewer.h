#pragma once

#include <string>

#include "platform/scene/Scenes.h"

namespace platform {

// Shows one document, and makes it again whenever a file among the assets changes. What belongs to a canvas
// gets one.
class Viewer : public Component {
public:
    explicit Viewer(std::string document) : _document(std::move(document)) {}

protected:
    void started() override;

private:
    void show();

    std::string _document;
    Handle<Object> _shown;
};

}  // namespace platform
