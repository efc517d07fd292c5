#include "platform/program/Viewer.h"

#include <algorithm>

#include "platform/render/Graphics.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"

namespace platform {
namespace {

std::filesystem::file_time_type lastChange(const std::filesystem::path& folder) {
    auto last = std::filesystem::file_time_type::min();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        std::error_code gone;
        last = std::max(last, entry.last_write_time(gone));
    }
    return last;
}

}  // namespace

void Viewer::started() {
    start([this]() -> Routine {
        for (;;) {
            auto seen = lastChange(world().get<Scenes>().assets().folder());
            show();
            while (seen == lastChange(world().get<Scenes>().assets().folder())) co_await seconds(0.3f);
        }
    });
}

void Viewer::show() {
    if (_shown) _shown->destroy();
    Scenes& scenes = world().get<Scenes>();
    scenes.forgetAll();
    world().get<Graphics>().reload();
    Object& stage = world().root().addChild("View");
    _shown = stage;
    stage.setActive(false);
    guarded("scene_view", [&] {
        Object& made = scenes.create(_document, stage);
        if (made.get<Element>() && !made.get<CanvasScaler>()) {
            // A part of a screen stands in the middle of a quiet canvas.
            stage.add<Element>();
            stage.add<Canvas>();
            stage.add<CanvasScaler>();
            Object& back = stage.addChild("Back");
            back.setOrder(0);
            auto& colour = back.add<Image>();
            colour.colour = {0.62f, 0.66f, 0.78f, 1};
            colour.anchorMin = {0, 0};
            colour.anchorMax = {1, 1};
        }
        made.setActive(true);
    });
    stage.setActive(true);
}

}  // namespace platform
