/*
 * Builds the keys by which pictures are looked up and describes the three providers to the scene's
 * type system. A key made from an enum value goes through `keyOf`, so artwork must be filed under
 * a prefix and the lower-case name; every picture then comes through `get`.
 */
#include "app/core/Providers.h"

#include <cctype>

#include "app/core/AppKeys.h"
#include "platform/scene/Fields.h"

namespace app {

namespace {

// Falls back to the number if the value has no name, so the key doesn't shrink to the bare prefix.
template <class Choice>
std::string keyOf(std::string_view prefix, Choice choice) {
    std::string name(platform::nameOf(choice));
    if (name.empty()) name = std::to_string(int(choice));
    // `tolower` is undefined for a negative `char`, hence the cast.
    for (char& letter : name) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    return std::string(prefix) + name;
}

}  // namespace

const platform::Picture* SpriteProvider::getRandom(platform::Rng& random,
                                                   std::span<const std::string_view> keys) const {
    // No keys means no draw, so `below` isn't asked for a number under 0.
    return keys.empty() ? nullptr : get(keys[random.below(int(keys.size()))]);
}

const platform::Picture* SpriteProvider::getDefaultAvatar(bool isFriend) const {
    return get(isFriend ? AppSprites::AvatarDefaultFriends : AppSprites::AvatarDefaultPlayer);
}

std::string SpriteProvider::getBoosterSpriteKey(BoosterType type) { return keyOf(boostersImagePrefix, type); }

const platform::Picture* SpriteProvider::getDailyBonusResourceSprite(VirtualResourceType type) const {
    return get(keyOf(dailyBonusImagePrefix, type));
}

BOOST_DESCRIBE_STRUCT(SpriteProvider, (), (spriteLibrary))
BOOST_DESCRIBE_STRUCT(ColorProvider, (), (colorLibrary))
BOOST_DESCRIBE_STRUCT(PrefabProvider, (), (prefabLibrary))
const platform::Type& typeOf(const SpriteProvider*) { return platform::record<SpriteProvider>("SpriteProvider"); }
const platform::Type& typeOf(const ColorProvider*) { return platform::record<ColorProvider>("ColorProvider"); }
const platform::Type& typeOf(const PrefabProvider*) { return platform::record<PrefabProvider>("PrefabProvider"); }

}  // namespace app
