/*
 * Opens a scene over the game and gives its one answer back to whoever asked. Buttons and the
 * Escape key both end in close(), which removes the scene before it calls the answer. The clip's
 * countdown runs beside this and raises watched at its end, without closing the sheet.
 */
#include "app/standins/Sheet.h"

#include <cmath>
#include <string>
#include <utility>

#include "app/core/AppKeys.h"
#include "framework/device/SoundManager.h"
#include "platform/input/Input.h"
#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"

namespace app {

BOOST_DESCRIBE_STRUCT(Sheet, (), (headline, detail, confirm, cancel))
BOOST_DESCRIBE_STRUCT(VideoSheet, (), (countdown, clicked, watched))
const platform::Type& typeOf(const Sheet*) { return platform::record<Sheet>("Sheet"); }
const platform::Type& typeOf(const VideoSheet*) { return platform::record<VideoSheet>("VideoSheet"); }

Sheet& Sheet::open(platform::World& world, std::string_view document, std::function<void(bool)> answer) {
    Sheet& sheet = *world.get<platform::Scenes>().create("outside/" + std::string(document)).get<Sheet>();
    sheet._answer = std::move(answer);
    // A world without a sound manager opens the sheet in silence.
    if (auto* sounds = world.root().find<framework::SoundManager>()) sounds->playSfx(AppSounds::PopupOpen, true);
    return sheet;
}

void Sheet::created() {
    auto& input = world().get<platform::Input>();
    input.pressed.connect(*this, [this, &input](const platform::KeyPress& press) {
        // A key that is held comes again and again, and another sheet may have had this press.
        if (press.key != platform::Key::Escape || !input.isPressed(press.key)) return;
        // Swallowed before closing, so that one press doesn't close a second sheet as well.
        input.swallow(press.key);
        cancel();
    });
}

void Sheet::close(bool isConfirmed) {
    constexpr float fadeSeconds = 0.15f;
    if (auto* graphics = world().root().get<platform::Graphics>()) graphics->dissolve(fadeSeconds);
    // Moved out first, because the sheet goes with its object and its members can't be relied on
    // after destroy(). The answer may open another sheet.
    auto answer = std::move(_answer);
    object().destroy();
    if (answer) answer(isConfirmed);
}

void VideoSheet::update() {
    if (isPaused || _left <= 0) return;
    // The label changes only with the whole second: from 4.02 to 3.99 the rounded value falls from
    // 5 to 4, from 3.99 to 3.96 it stays.
    double shown = std::ceil(_left);
    _left -= world().delta();
    if (std::ceil(_left) != shown) showTimeLeft();
    // Raised once, since the test at the top returns from then on.
    if (_left <= 0) watched.raise();
}

void VideoSheet::showTimeLeft() { countdown->text = _left > 0 ? std::to_string(int(std::ceil(_left))) : ""; }

}  // namespace app
