#include "level/presentation/Actors.h"

#include <stdexcept>

#include "framework/scene/TransformExtensions.h"
#include "platform/scene/Fields.h"

namespace level {

using platform::Among;
using platform::Colour;
using platform::Handle;
using platform::Object;
using platform::Type;

BOOST_DESCRIBE_STRUCT(GameActor, (), ())
BOOST_DESCRIBE_STRUCT(SpriteActor, (), (maskMaterial))
BOOST_DESCRIBE_STRUCT(MeshActor, (), ())
BOOST_DESCRIBE_STRUCT(EffectActor, (), (coloured, transformVFX, boosterSprite))
BOOST_DESCRIBE_STRUCT(VFXBBoosterActor, (EffectActor), (glowSprite, maskMaterial))
BOOST_DESCRIBE_STRUCT(SwapTwoPowerupActor, (EffectActor), (element))
BOOST_DESCRIBE_STRUCT(PowerText, (EffectActor), ())
BOOST_DESCRIBE_STRUCT(TutorialPointer, (EffectActor), (pointer))
const Type& typeOf(const GameActor*) { return platform::record<GameActor>("GameActor"); }
const Type& typeOf(const SpriteActor*) { return platform::record<SpriteActor>("SpriteActor"); }
const Type& typeOf(const MeshActor*) { return platform::record<MeshActor>("MeshActor"); }
const Type& typeOf(const EffectActor*) { return platform::record<EffectActor>("EffectActor"); }
const Type& typeOf(const VFXBBoosterActor*) { return platform::record<VFXBBoosterActor>("VFXBBoosterActor"); }
const Type& typeOf(const SwapTwoPowerupActor*) { return platform::record<SwapTwoPowerupActor>("SwapTwoPowerupActor"); }
const Type& typeOf(const PowerText*) { return platform::record<PowerText>("PowerText"); }
const Type& typeOf(const TutorialPointer*) { return platform::record<TutorialPointer>("TutorialPointer"); }

namespace {

// What an actor can't do without.
template <class C>
C* needed(const Object& object) {
    if (C* found = object.find<C>(Among::All)) return found;
    throw std::runtime_error(object.name() + " has no " + boost::core::demangle(typeid(C).name()));
}

}  // namespace

void GameActor::setColor(Colour color) {
    for (const auto& child : object().children())
        if (auto* actor = child->get<GameActor>()) actor->setColor(color);
}

void GameActor::setMask(bool isMasked) {
    for (const auto& child : object().children())
        if (auto* actor = child->get<GameActor>()) actor->setMask(isMasked);
}

void SpriteActor::created() {
    _spriteRenderer = needed<platform::SpriteRenderer>(object());
    _defaultMaterial = _spriteRenderer->material;
}

void SpriteActor::setMask(bool isMasked) {
    _spriteRenderer->material = isMasked ? maskMaterial : _defaultMaterial;
    GameActor::setMask(isMasked);
}

void MeshActor::created() { _meshRenderer = needed<platform::MeshRenderer>(object()); }

// ---------------------------------------------------------------------------------------------------

void EffectActor::created() {
    _particleSystems = object().findAll<platform::ParticleSystem>(Among::All);
    _animations = object().findAll<platform::ClipPlayer>(Among::All);
    _animator = object().find<platform::Animator>(Among::All);
}

void EffectActor::setColor(Colour color) {
    if (coloured.empty())
        for (auto* particles : _particleSystems) particles->startColour = color;
    for (const auto& visible : coloured) {
        if (auto* particles = dynamic_cast<platform::ParticleSystem*>(visible.get()))
            particles->startColour = color;
        else if (auto* sprite = dynamic_cast<platform::SpriteRenderer*>(visible.get()))
            sprite->colour = color;
        else if (auto* mesh = dynamic_cast<platform::MeshRenderer*>(visible.get()))
            mesh->colour = color;
    }
}

void EffectActor::setDirection(float degrees) {
    if (transformVFX) transformVFX->setRotation(degrees);
}

void EffectActor::setSize(bool isLarge) {
    if (transformVFX) transformVFX->setScale(isLarge ? 1.5f : 1);
}

void EffectActor::setSprites(const platform::Picture* now, const platform::Picture* later) {
    if (boosterSprite) boosterSprite->picture = now;
    _toSprite = later;
}

void EffectActor::changeSprite() {
    if (boosterSprite) boosterSprite->picture = _toSprite;
}

void EffectActor::setTrigger(const std::string& trigger) {
    if (_animator) _animator->setTrigger(trigger);
}

// Some parts begin by themselves as soon as they are switched on.
void EffectActor::play() {
    for (auto* particles : _particleSystems)
        if (!particles->isPlaying()) particles->play();
    for (auto* animation : _animations)
        if (!animation->isPlaying()) animation->play();
    if (!_animator || _animatorState.empty()) return;
    const std::string* triggered = _animator->triggers.find(_animatorState);
    const std::string& state = triggered ? *triggered : _animatorState;
    if (_animator->state() != state) _animator->play(state);
}

void EffectActor::stop() {
    for (auto* particles : _particleSystems) particles->stop();
    for (auto* animation : _animations) animation->stop();
}

// ---------------------------------------------------------------------------------------------------

void VFXBBoosterActor::created() {
    EffectActor::created();
    _defaultMaterial = boosterSprite->material;
    _defaultGlow = glowSprite->material;
    _rng.reseed(object().id());
}

void VFXBBoosterActor::configBomb(const platform::Picture* sprite, platform::Vec2 glow) {
    boosterSprite->picture = sprite;
    glowSprite->object().setPosition(glow);
    play();
}

void VFXBBoosterActor::play(const std::string& state) {
    if (!animator()) return;
    animator()->setFloat("sync", float(_rng.fraction()));
    animator()->play(state);
}

void VFXBBoosterActor::setMask(bool isMasked) {
    boosterSprite->material = isMasked ? maskMaterial : _defaultMaterial;
    glowSprite->material = isMasked ? maskMaterial : _defaultGlow;
    GameActor::setMask(isMasked);
}

void SwapTwoPowerupActor::clear() { framework::TransformExtensions::resetLocal(*element); }

void PowerText::created() {
    EffectActor::created();
    _textMesh = needed<platform::TextMesh>(object());
}

}  // namespace level
