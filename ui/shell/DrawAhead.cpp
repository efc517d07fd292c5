#include "ui/shell/DrawAhead.h"

#include <cmath>
#include <initializer_list>
#include <string_view>

#include "platform/render/Graphics.h"
#include "platform/scene/World.h"
#include "platform/ui/Image.h"
#include "ui/base/Views.h"

namespace ui {

using namespace platform;

namespace {

// Paints into a list that nobody shows, as sharp as the popups' canvas needs it.
class Rehearsal {
public:
    explicit Rehearsal(const Object& overlay)
        : _graphics(overlay.world().get<Graphics>()), _painter(_graphics.pictures(), _graphics.fonts()) {
        const Camera* camera = _graphics.cameraOf(overlay);
        const float density = camera ? camera->pixelsPerUnit() * std::abs(overlay.worldScale().x) : 0;
        _painter.take({.toPixels = {{density, 0}, {0, density}, {}}, .place = {}, .density = density, .window = {}});
    }

    // All that their documents give them.
    void popups(std::initializer_list<Views::Popup> popups) {
        for (const Views::Popup& popup : popups)
            for (Visible* seen : popup->object().findAll<Element>(Among::All)) seen->draw(_painter);
    }

    // What the code puts in later, and how large it shows, also on its way there: one size serves those next to it.
    void pictures(std::initializer_list<std::string_view> names, std::initializer_list<float> scales) {
        for (std::string_view name : names)
            if (const Picture* picture = _graphics.pictures().find(name))
                for (float scale : scales)
                    _painter.picture(*picture, {0, 0, picture->size().x * scale, picture->size().y * scale});
    }

    // Room for what can't be foreseen, such as letters: the lobby and a level each come to need so many sheets.
    void keepRoom() { _graphics.sheets().reserve(5); }

private:
    Graphics& _graphics;
    Painter _painter;
};

}  // namespace

void drawAheadForMenu(const Views& views) { Rehearsal(*views.overlay).popups({views.gdprPopup, views.loadingPopup}); }

void drawAheadForLobby(const Views& views) {
    Rehearsal rehearsal(*views.overlay);
    rehearsal.popups({views.levelTargetPopup, views.shopPopup, views.getLivesPopup, views.gameSettingsPopup,
                      views.dailyLoginPopup, views.dailyRewardNormalPopup, views.rewardPopup, views.offerPopup,
                      views.rateUsPopup, views.loadingPopup});
    rehearsal.pictures({"goods/handful", "goods/stacks", "goods/purse", "goods/pot", "goods/chest"}, {1});
    rehearsal.pictures({"goods/coins"}, {0.62f, 1.55f});
    // The daily present swells before it opens, and so does a booster's lock with all around it.
    rehearsal.pictures({"icons/gift"}, {4.5f});
    rehearsal.pictures({"icons/lock"}, {1.9f, 3.1f});
    rehearsal.pictures({"boosters/plate_locked"}, {1.27f});
    rehearsal.pictures({"boosters/line_grey"}, {0.6f});
    rehearsal.keepRoom();
}

void drawAheadForLevel(const Views& views) {
    Rehearsal rehearsal(*views.overlay);
    rehearsal.popups({views.goalReinforcementStrip, views.tutorialPopup, views.preVictoryPopup, views.levelTargetPopup,
                      views.outOfMovesPopup, views.quitLevelPopup});
    rehearsal.pictures({"praise/great", "praise/super", "praise/awesome", "praise/amazing"}, {0.15f, 0.29f, 0.9f});
    rehearsal.pictures({"ui/ribbon"}, {1.2f});
    rehearsal.pictures({"ui/star_large"}, {2.3f});
    rehearsal.pictures({"tilmo/cheer"}, {0.22f});
    rehearsal.keepRoom();
}

}  // namespace ui
