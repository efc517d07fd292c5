#include "ui/level/EmoText.h"

#include <algorithm>
#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

using platform::Type;

BOOST_DESCRIBE_STRUCT(EmoWord, (), (picture, key))
BOOST_DESCRIBE_STRUCT(EmoTextItem_t, (), (picture, text, anim, animEx))
BOOST_DESCRIBE_STRUCT(EmoTextComponent_t, (), (emoTextItems, emoSprites, delay))
static const Type& typeOf(const EmoWord*) { return platform::record<EmoWord>("EmoWord"); }
const Type& typeOf(const EmoTextItem_t*) { return platform::record<EmoTextItem_t>("EmoTextItem_t"); }
const Type& typeOf(const EmoTextComponent_t*) { return platform::record<EmoTextComponent_t>("EmoTextComponent_t"); }

void EmoTextItem_t::play(const EmoWord& word, bool isExtraEffect, float countdown) {
    picture->picture = word.picture;
    text->key = word.key;
    _isExtraEffect = isExtraEffect;
    _countdown = countdown;
    _isPlay = true;
}

void EmoTextItem_t::advance(float seconds) {
    if (_countdown <= 0) {
        anim->setActive(true);
        animEx->setActive(_isExtraEffect);
    } else {
        _countdown -= seconds;
    }
    if (picture->colour.a == 0) stop();
}

void EmoTextItem_t::stop() {
    anim->setActive(false);
    animEx->setActive(false);
    picture->colour.a = 0.01f;  // or the next word would count as faded before it began
    _isPlay = false;
}

// ---------------------------------------------------------------------------------------------------

void EmoTextComponent_t::showMessage(EmoType text, bool isExtra, std::function<void()> showCallback) {
    _messagesQueue.push_back({std::clamp(int(text), 0, int(emoSprites.size()) - 1), isExtra, std::move(showCallback)});
}

void EmoTextComponent_t::reset() {
    for (const auto& item : emoTextItems) item->stop();
    _messagesQueue.clear();
    _totalDelay = -delay;
    _showPosition = {};
}

void EmoTextComponent_t::update() {
    const auto free = std::ranges::find_if(emoTextItems, [](const auto& item) { return !item->isPlay(); });
    if (!_messagesQueue.empty() && free != emoTextItems.end()) return showNext(**free);
    for (const auto& item : emoTextItems)
        if (item->isPlay()) item->advance(world().delta());
    if (_totalDelay > -delay) _totalDelay -= world().delta();
}

void EmoTextComponent_t::showNext(EmoTextItem_t& item) {
    const EmoMessage_t message = std::move(_messagesQueue.front());
    _messagesQueue.pop_front();
    _totalDelay += delay;
    item.object().setWorldPosition(platform::Vec3(_showPosition, item.object().worldPosition().z));
    item.play(emoSprites[std::size_t(message.messageText)], message.isExtra, _totalDelay);
    if (message.showCallback) message.showCallback();
}

}  // namespace ui
