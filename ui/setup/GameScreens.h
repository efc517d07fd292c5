#pragma once

#include <functional>
#include <memory>

#include "app/setup/Screens.h"
#include "platform/scene/Scenes.h"
#include "ui/base/UIContext.h"

namespace ui {

// The game's user interface, as the program hands it to the application: it gives every view of the scene "App" its
// mediator, and owns what the mediators share.
class GameScreens : public app::Screens {
public:
    GameScreens();
    ~GameScreens() override;

    // For a view that the program brings along, such as the cheats panel. Called while the mediators are made.
    std::function<void(const UIContext&)> addOwnViews;

    void initialize(app::AppContext& context) override;
    void release() override;

    const UIContext* context() const;  // from `initialize` until `release`

private:
    struct Members;
    std::unique_ptr<Members> _members;
};

// Makes every component known that the game's own scenes use, from the framework's up to the screens'.
void registerGameComponents(platform::Scenes& scenes);

}  // namespace ui
