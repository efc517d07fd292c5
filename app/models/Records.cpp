#include "app/models/Records.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "app/models/Bounded.h"
#include "platform/data/Utf8.h"

namespace app {

namespace {

char32_t smallLetter(char32_t c) {
    const bool isLatin = (c >= U'A' && c <= U'Z') || (c >= U'À' && c <= U'Þ' && c != U'×');
    if (isLatin || (c >= U'А' && c <= U'Я')) return c + 0x20;
    if (c >= U'Ѐ' && c <= U'Џ') return c + 0x50;
    return c;
}

std::u32string caseFolded(const std::string& name) {
    std::u32string folded;
    for (std::size_t at = 0; at < name.size();) folded += smallLetter(platform::nextCharacter(name, at));
    return folded;
}

}  // namespace

int VirtualResource::count() const {
    return std::isnan(amount) ? 0 : saturated(std::int64_t(std::clamp(amount, -1e10f, 1e10f)));
}

bool isNameBefore(const std::string& a, const std::string& b) { return caseFolded(a) < caseFolded(b); }

void sortByName(Friends& friends) { std::ranges::stable_sort(friends, isNameBefore, &Friend::name); }

LevelResult& Level::ensureResult() {
    if (!result) result = std::make_shared<LevelResult>();
    return *result;
}

void sortByScore(std::vector<LevelScore>& scores) {
    std::ranges::stable_sort(scores, std::greater(), &LevelScore::score);
}

BOOST_DESCRIBE_STRUCT(PowerUp, (), (Status, Type, Amount, FreeAmount, IsAllowed))
const platform::Type& typeOf(const PowerUp*) { return platform::record<PowerUp>("PowerUp"); }

bool Offer::isTickable() const {
    if (type == OfferType::Fixed) return startTime > 0 && endTime > 0;
    return (type == OfferType::Float || type == OfferType::Trigger) && durationType == OfferDurationType::DurationBased;
}

}  // namespace app
