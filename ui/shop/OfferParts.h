#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "app/models/Records.h"
#include "framework/text/DateTimeUtils.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

// What all views of an offer are made of.
namespace ui {

// How many of a thing a bundle holds. A refill gives whatever is missing, and has no number.
using ShownCount = std::optional<std::int64_t>;
ShownCount countOf(const app::VirtualResource& resource);
inline std::string countText(ShownCount count) { return count ? std::to_string(*count) : ""; }

// A picture that the server supplies. It may be late or missing: then the placeholder is seen. The document says how
// large it is, so that no download can push a popup out of shape.
class OfferImage : public platform::Component {
public:
    platform::Handle<platform::Image> image;
    const platform::Picture* placeholder = nullptr;

    void show(const platform::Picture* picture) { image->picture = picture ? picture : placeholder; }
};

struct OfferTime {
    framework::TimeSpan left{};
    std::string text;
};

// The plate with the time that an offer has left.
class OfferCountdown : public platform::Component {
public:
    platform::Handle<platform::Label> timerText;

    void setTime(const OfferTime& time);  // one below zero leaves the text as it is
};

const platform::Type& typeOf(const OfferImage*);
const platform::Type& typeOf(const OfferCountdown*);

}  // namespace ui
