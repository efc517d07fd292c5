#pragma once

#include <optional>
#include <string>

#include "app/services/IAPAdapter.h"
#include "platform/scene/Scenes.h"

namespace tools {

// A bench for the store adapter: it writes what the adapter tells as lines on the screen.
class IAP_Demo : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<platform::Object> messageRoot;
    platform::Template line;  // a label
    float buttonPercent = 0.6f;
    float buttonSize = 58;
    float offset = 58;

    // Opens the bench as a scene. The adapter may be absent.
    static IAP_Demo& open(platform::World& world, app::IAPAdapter* adapter);

    void uiStart();
    void uiReload();

    // Where the next row of buttons would stand, in pixels; absent until the products are loaded.
    std::optional<float> currentRow() const;

protected:
    void started() override;

private:
    void log(const std::string& text);

    platform::Handle<app::IAPAdapter> _adapter;
    bool _isLoaded = false;
};

const platform::Type& typeOf(const IAP_Demo*);

}  // namespace tools
