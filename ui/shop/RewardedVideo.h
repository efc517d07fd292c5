#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "app/commands/CommandInvoker.h"
#include "platform/scene/Lifetime.h"
#include "ui/base/UIContext.h"

namespace ui {

class VideoOfferPopup;

// A popup's video button, and the video behind it from the press to the reward. A video that plays is followed to its
// end whatever happens to the popup. The popup's mediator owns it, and hands it the answers that come as signals.
class RewardedVideo : public platform::Tracked, UIContext {
public:
    using Command = void (app::CommandInvoker::*)(app::CommandInvoker::Action, app::CommandInvoker::OnFail);

    // What differs between the popups: the commands, and how their lines in the log begin.
    struct Kind {
        Command check;  // none where the models know the answer
        Command accept;
        std::string_view mediator, clicked, tryShow, adAvailable, validated, checked, accepted;
    };
    static const Kind forLives, forMoves, forPowerUp;

    RewardedVideo(const UIContext& context, VideoOfferPopup& popup, const Kind& kind);

    void check();
    void onChecked(bool isAvailable);  // shows or hides the button
    // Hides the loading popup and opens the reward's. Close the popup before, if it is to go.
    void onAccepted(bool isAccepted, const std::shared_ptr<app::Reward>& reward);

    bool isPlaying() const { return _isPlaying; }

private:
    void tryLoad();
    void watch();
    void tryShow();
    void follow(const platform::Lifetime& video);
    void onClosed();
    void setVolume(float volume);

    void log(std::string_view line, std::string_view value = {}) const;

    VideoOfferPopup& _popup;
    const Kind& _kind;
    std::optional<platform::Lifetime> _offer;  // while the button is seen
    std::optional<platform::Lifetime> _video;  // from the press until the video has closed
    bool _isPlaying = false;
    bool _isRewardVideoValidated = false;
};

}  // namespace ui
