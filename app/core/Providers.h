#pragma once

#include <span>
#include <string>
#include <string_view>

#include "app/models/AppTypes.h"
#include "framework/scene/AssetLibrary.h"

// Pictures, colours and templates by their keys (AppKeys.h), from libraries that the scene fills. A key that nobody
// knows gives no picture, white, no template.
namespace app {

class SpriteProvider : public platform::Component {
public:
    static constexpr std::string_view boostersImagePrefix = "boosters_";
    static constexpr std::string_view dailyBonusImagePrefix = "daily_bonus_";

    framework::SpriteAssetLibrary spriteLibrary;

    const platform::Picture* get(std::string_view key) const { return spriteLibrary.getDataByKey(key); }
    const platform::Picture* getRandom(platform::Rng& random, std::span<const std::string_view> keys) const;
    const platform::Picture* getDefaultAvatar(bool isFriend) const;

    // A prefix and the type's name in small letters: "boosters_line", "daily_bonus_powerupremoveone".
    static std::string getBoosterSpriteKey(BoosterType type);
    const platform::Picture* getBoosterResourceSprite(BoosterType type) const { return get(getBoosterSpriteKey(type)); }
    const platform::Picture* getDailyBonusResourceSprite(VirtualResourceType type) const;
};

class ColorProvider : public platform::Component {
public:
    framework::ColorAssetLibrary colorLibrary;

    platform::Colour get(std::string_view key) const { return colorLibrary.getDataByKey(key); }
};

class PrefabProvider : public platform::Component {
public:
    framework::PrefabAssetLibrary prefabLibrary;

    const platform::Template& get(std::string_view key) const { return prefabLibrary.getDataByKey(key); }
};

const platform::Type& typeOf(const SpriteProvider*);
const platform::Type& typeOf(const ColorProvider*);
const platform::Type& typeOf(const PrefabProvider*);

}  // namespace app
