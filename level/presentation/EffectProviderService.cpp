#include "level/presentation/EffectProviderService.h"

#include <algorithm>
#include <array>
#include <string>
#include <string_view>

#include "framework/scene/TransformExtensions.h"
#include "level/core/EffectConfigs.h"
#include "level/core/SortingLayers.h"
#include "level/presentation/BlastEffect.h"

namespace level {

using namespace EffectConfigs;
using engine::TypePower;
using platform::Vec2;
using platform::Vec3;

struct EffectProviderService::Kind {
    int label;
    float duration;
    float depth;
    std::string_view state;  // of its animator, or a trigger
    // One, or one for each colour or number of layers, from 0.
    std::array<std::string_view, 8> prefabs;
    bool isByColor = false;
    BlastWave wave = {};  // over the pieces around it
};

namespace {

constexpr float vertical = 90;

class RemoveLineEffect : public RemoveLinePowerupEffect {
public:
    using RemoveLinePowerupEffect::RemoveLinePowerupEffect;
    void playHide() override {
        if (auto* actor = static_cast<EffectActor*>(effectActor())) actor->setTrigger("is_hide");
    }
};

class SwapTwoEffect : public SwapTwoPowerupEffect {
public:
    using SwapTwoPowerupEffect::SwapTwoPowerupEffect;

    void setTarget(DisplayActor* element) override {
        resetTarget();
        auto* actor = static_cast<SwapTwoPowerupActor*>(effectActor());
        if (!actor || !element) return;
        _target = element;
        element->object().setParent(*actor->element);
        element->object().setPosition(Vec3(element->object().position().flat()));
    }

    // The element stands where the effect does, whatever that has done with it.
    void resetTarget() override {
        DisplayActor* element = _target.get();
        _target = {};
        if (!element) return;
        const Vec2 position = effectActor()->object().position().flat();
        element->object().setParent(*_context.models.settings.fieldSettings.stage);
        framework::TransformExtensions::resetLocal(element->object());
        element->object().setPosition(position);
    }

protected:
    void release() override {
        resetTarget();
        SwapTwoPowerupEffect::release();
    }

private:
    ActorHandle<> _target;
};

}  // namespace

// clang-format off
const EffectProviderService::Kind& EffectProviderService::kindOf(int label) {
    using namespace EntityLabels;
    using namespace SortingLayers;
    static const Kind kinds[] = {
        {ScoresEffect, scoresDuration, SortingLayers::scoresEffect, "", {"level/scores_text"}},
        {GemDestructionEffect, gemDestructionDuration, gemDestructionEffect, "",
         {"", "level/gem_destruction_blue", "level/gem_destruction_green", "level/gem_destruction_orange",
          "level/gem_destruction_violet", "level/gem_destruction_red", "level/gem_destruction_yellow",
          "level/gem_destruction_moss"}, true},
        {GemDestructionSuperEffect, gemDestructionSuperDuration, gemDestructionSuperEffect, "", {"level/gem_destruction_super"}},
        {GemBottomDestructionEffect, gemBottomDestructionDuration, gemBottomDestructionEffect, "", {"level/gem_destruction_bottom"}},
        {BaseDestructionEffect, baseDestructionDuration, baseDestructionEffect, "",
         {"", "level/base_destruction_1", "level/base_destruction_2", "level/base_destruction_3"}},
        {LockDestructionEffect, lockDestructionDuration, lockDestructionEffect, "", {"level/lock_destruction"}},
        {StoneDestructionEffect, stoneDestructionDuration, stoneDestructionEffect, "StoneDestruct",
         {"level/stone_destruction_1", "level/stone_destruction_1", "level/stone_destruction_2", "level/stone_destruction_3"}},
        {StopperDestructionEffect, stopperDestructionDuration, stopperDestructionEffect, "",
         {"level/stopper_destruction_1", "level/stopper_destruction_1", "level/stopper_destruction_2", "level/stopper_destruction_3"}},
        {FreezeDestructionEffect, freezeDestructionDuration, freezeDestructionEffect, "",
         {"", "level/freeze_destruction_1", "level/freeze_destruction_2", "level/freeze_destruction_3"}},
        {PlagueDestructionEffect, plagueDestructionDuration, plagueDestructionEffect, "is_destruction", {"level/plague_destruction"}},
        {PlagueAppearanceEffect, plagueAppearanceDuration, plagueAppearanceEffect, "is_appearance", {"level/plague_appearance"}},
        {HVBoosterAppearanceEffect, hvBoosterAppearanceDuration, hvBoosterAppearanceEffect, "BoosterLine", {"level/hv_booster_appearance"}},
        {BBoosterAppearanceEffect, bBoosterAppearanceDuration, bBoosterAppearanceEffect, "BoosterBomb", {"level/b_booster_appearance"}},
        {SBoosterAppearanceEffect, sBoosterAppearanceDuration, sBoosterAppearanceEffect, "BoosterSuper", {"level/s_booster_appearance"}},
        {HVBoosterActivationEffect, hvBoosterActivationDuration, hvBoosterActivationEffect, "BoosterLineActive", {"level/hv_booster_activation"}, false,
         {0, 1 / hvBoosterActivationActionDelayTime, 3}},
        {BBoosterActivationEffect, bBoosterActivationDuration, bBoosterActivationEffect, "BoosterBombActive", {"level/b_booster_activation"}, false, {0, 30, 4.5f}},
        {SBoosterActivationEffect, sBoosterActivationDuration, sBoosterActivationEffect, "BoosterSuperActive", {"level/s_booster_activation"}, false, {0, 21, 12}},
        {SSComboActivationEffect, ssComboActivationDuration, ssComboActivationEffect, "BoosterSuperSuper", {"level/ss_combo_activation"}, false, {0.36f, 24, 14}},
        {RemoveOnePowerupEffect, removeOnePowerupDuration, removeOnePowerupEffect, "", {"level/remove_one_powerup"}, false,
         {removeOnePowerupActionTime, 30, 3}},
        {EntityLabels::RemoveLinePowerupEffect, removeLinePowerupDuration, SortingLayers::removeLinePowerupEffect, "is_show", {"level/remove_line_powerup"}},
        {Remove3Group3x3PowerupEffect, remove3Group3x3PowerupDuration, remove3Group3x3PowerupEffect, "", {"level/powerup_3x3"}, false,
         {remove3Group3x3PowerupActionTime, 30, 4.5f}},
        {ShufflePowerupEffect, shufflePowerupDuration, shufflePowerupEffect, "", {"level/shuffle_powerup"}},
        {EntityLabels::SwapTwoPowerupEffect, swapTwoPowerupDuration, SortingLayers::swapTwoPowerupEffect, "", {"level/swap_powerup"}},
    };
    return *std::ranges::find(kinds, label, &Kind::label);
}
// clang-format on

void EffectProviderService::setup(EffectAnimation& effect, int label, Vec2 position, const EffectLook& look,
                                  int layers) {
    const Kind& kind = kindOf(label);
    std::string_view prefab = kind.prefabs[0];
    if (!kind.prefabs[1].empty()) {
        const int which = kind.isByColor ? look.color : layers;
        prefab = which >= 0 && std::size_t(which) < kind.prefabs.size() ? kind.prefabs[std::size_t(which)] : "";
    }

    EffectActor* actor = prefab.empty() ? nullptr : _actors.create<EffectActor>(prefab, false);
    if (actor) {
        actor->setAnimatorState(kind.state);
        configure(*actor, label, look);
    }
    effect.setLabel(label);
    effect.setLevel(std::max(layers, 1));  // 0 layers are one too
    effect.setDuration(kind.duration);
    effect.setRemoveOnRelease(true);
    effect.setPlayOnRun(true);
    effect.setup(actor, Vec3(position, kind.depth));
}

void EffectProviderService::configure(EffectActor& actor, int label, const EffectLook& look) const {
    auto become = [&](TypePower power) {
        actor.setSprites(_assets.gemSprite(look.color, TypePower::NO_POWER), _assets.gemSprite(look.color, power));
    };
    switch (label) {
        case EntityLabels::HVBoosterAppearanceEffect:
            become(look.isHorizontal ? TypePower::BOOSTER_LINE_HOR : TypePower::BOOSTER_LINE_VER);
            return actor.setDirection(look.isHorizontal ? 0 : vertical);
        case EntityLabels::BBoosterAppearanceEffect: return become(TypePower::BOOSTER_BOMB_3x3);
        case EntityLabels::SBoosterAppearanceEffect:
            return actor.setSprites(_assets.gemSprite(0, TypePower::BOOSTER_SUPER), nullptr);
        case EntityLabels::HVBoosterActivationEffect:
            actor.setColor(_assets.gemDestructionColor(look.color));
            return actor.setDirection(look.isHorizontal ? 0 : vertical);
        case EntityLabels::BBoosterActivationEffect:
            actor.setColor(_assets.gemDestructionColor(look.color));
            return actor.setSize(look.isLarge);
        case EntityLabels::RemoveOnePowerupEffect: return actor.setColor(_assets.gemDestructionColor(look.color));
        case EntityLabels::RemoveLinePowerupEffect: return actor.setDirection(look.isHorizontal ? 0 : -vertical);
        default: return;
    }
}

EffectPtr EffectProviderService::effect(int label, Vec2 position, const EffectLook& look, int layers) {
    EffectPtr effect;
    if (BlastWave wave = kindOf(label).wave; wave.reach > 0) {
        if (look.isLarge) wave.reach *= 1.5f;
        Vec2 line;
        if (label == EntityLabels::HVBoosterActivationEffect) line = look.isHorizontal ? Vec2{1, 0} : Vec2{0, 1};
        effect = std::make_shared<BlastEffect>(_context, _actors, wave, line);
    } else {
        effect = std::make_shared<EffectAnimation>(_context);
    }
    setup(*effect, label, position, look, layers);
    return effect;
}

EffectPtr EffectProviderService::scoresEffect(int scores, int color, Vec2 position, float size) {
    auto effect = std::make_shared<EffectAnimation>(_context);
    setup(*effect, EntityLabels::ScoresEffect, position, {});
    if (auto* text = dynamic_cast<PowerText*>(effect->effectActor())) {
        text->setText(std::to_string(scores));
        text->object().setScale(size);
        text->setFaceColor(_assets.scoresFaceColor(color));
        text->setOutlineColor(_assets.scoresOutlineColor(color));
        text->setUnderlayColor(_assets.scoresOutlineColor(color));
    }
    return effect;
}

std::shared_ptr<RemoveLinePowerupEffect> EffectProviderService::removeLinePowerupEffect(Vec2 position,
                                                                                        bool isHorizontal) {
    auto effect = std::make_shared<RemoveLineEffect>(_context);
    setup(*effect, EntityLabels::RemoveLinePowerupEffect, position, {.isHorizontal = isHorizontal});
    return effect;
}

std::shared_ptr<SwapTwoPowerupEffect> EffectProviderService::swapTwoPowerupEffect(Vec2 position) {
    auto effect = std::make_shared<SwapTwoEffect>(_context);
    setup(*effect, EntityLabels::SwapTwoPowerupEffect, position, {});
    return effect;
}

}  // namespace level
