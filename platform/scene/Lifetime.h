#pragma once

#include <type_traits>
#include <utility>

#include "platform/scene/Handle.h"

namespace platform {

// A life to tie listeners and completions to where the owner's own is too long: a view's time on the screen, a
// cell's time in one row. Hold it in a std::optional, and reset that to end whatever was tied to it.
struct Lifetime final : Tracked {};

// The function, as a completion that does nothing once `asker` is gone:
//
//     server.loadOffers(tiedTo(*this, [this] { showOffers(); }));
template <class F>
auto tiedTo(const Tracked& asker, F function) {
    return [life = asker.life(), function = std::move(function)]<class... Args>(Args&&... args) mutable
        requires std::is_invocable_v<F&, Args...>
    {
        if (!life.expired()) function(std::forward<Args>(args)...);
    };
}

}  // namespace platform
