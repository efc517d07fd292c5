#include "platform/program/Viewer.h"

#include "platform/render/Graphics.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"

namespace platform {
namespace {

std::filesystem::file_time_type lastChange(const std::filesystem::path& folder) {
    std::filesystem::file_time_type last{};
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
    guarded("scene_view", [&] {
        Template document = scenes.get(_document);
        Object& made = document.create(stage);
        made.complete();
        made.setActive(true);
        if (made.get<Canvas>() || !made.get<Element>()) return;
        // An element alone stands in the middle of a quiet canvas.
        made.destroy();
        stage.setActive(false);
        stage.add<Element>();
        stage.add<Canvas>();
        stage.add<CanvasScaler>();
        Image& back = stage.addChild("Back").add<Image>();
        back.colour = {0.62f, 0.66f, 0.78f, 1};
        back.anchorMin = {0, 0};
        back.anchorMax = {1, 1};
        document.create(stage).setActive(true);
        stage.setActive(true);
    });
}

}  // namespace platform
