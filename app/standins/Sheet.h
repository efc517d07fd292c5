#pragma once

#include <functional>
#include <string_view>

#include "platform/ui/Label.h"

namespace app {

// What a stand-in shows where a real service would open a window of its own: a scene over everything, which takes all
// touches and the back key. It is no popup of the game, whose loading popup is up at that moment.
class Sheet : public platform::Component {
public:
    // Shows a document of "scenes/outside". The sheet is gone when the answer comes.
    static Sheet& open(platform::World& world, std::string_view document, std::function<void(bool isConfirmed)> answer);

    // What this time is about; set in the document.
    platform::Handle<platform::Label> headline, detail;

    void confirm() { close(true); }
    void cancel() { close(false); }  // also the back key

protected:
    void created() override;

private:
    void close(bool isConfirmed);

    std::function<void(bool)> _answer;
};

// The clip on a sheet, with its countdown.
class VideoSheet : public platform::Component {
public:
    static constexpr int seconds = 5;

    platform::Handle<platform::Label> countdown;
    platform::Event<> clicked;
    platform::Event<> watched;  // to its end

    bool isPaused = false;

protected:
    void created() override { showTimeLeft(); }
    void update() override;

private:
    void showTimeLeft();

    double _left = seconds;
};

const platform::Type& typeOf(const Sheet*);
const platform::Type& typeOf(const VideoSheet*);

}  // namespace app
