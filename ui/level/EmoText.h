#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "framework/scene/CachedBehaviour.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

namespace ui {

// A word of praise: the picture that it stands on, and the key of its text.
struct EmoWord {
    const platform::Picture* picture = nullptr;
    std::string key;
};

// A display for one word. Its clip plays when `anim` is switched on, and frees the display by bringing the picture's
// alpha to exactly 0.
class EmoTextItem_t : public framework::CachedBehaviour {
public:
    platform::Handle<platform::Image> picture;
    platform::Handle<platform::Label> text;
    platform::Handle<platform::Object> anim, animEx;  // the second for a word that is worth more

    bool isPlay() const { return _isPlay; }
    void play(const EmoWord& word, bool isExtraEffect, float countdown);
    void advance(float seconds);
    void stop();

private:
    bool _isPlay = false;
    bool _isExtraEffect = false;
    float _countdown = 0;  // seconds until it is seen
};
const platform::Type& typeOf(const EmoTextItem_t*);

// Shows words of praise over the field. A word after a quiet spell comes at once; those that follow it are staggered,
// and wait in a queue while all displays are busy.
class EmoTextComponent_t : public platform::Component {
public:
    enum class EmoType : std::int32_t { Great, Super, Amazing, Awesome, NoMoves, Empty };

    std::vector<platform::Handle<EmoTextItem_t>> emoTextItems;
    std::vector<EmoWord> emoSprites;  // by type; one beyond them takes the nearest
    float delay = 0;                  // seconds from word to word

    void setup(platform::Vec2 showPosition) { _showPosition = showPosition; }  // in the window's world
    // The callback comes when a display takes the word.
    void showMessage(EmoType text, bool isExtra, std::function<void()> showCallback);
    void reset();

protected:
    void created() override { reset(); }
    void update() override;

private:
    struct EmoMessage_t {
        int messageText;
        bool isExtra;
        std::function<void()> showCallback;
    };
    void showNext(EmoTextItem_t& item);

    std::deque<EmoMessage_t> _messagesQueue;
    float _totalDelay = 0;
    platform::Vec2 _showPosition;
};
const platform::Type& typeOf(const EmoTextComponent_t*);

}  // namespace ui
