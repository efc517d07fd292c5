#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "level/core/DisplayActor.h"
#include "platform/animation/Animator.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/render/MeshRenderer.h"
#include "platform/render/ParticleSystem.h"
#include "platform/render/SpriteRenderer.h"
#include "platform/render/TextMesh.h"

// The actors that the documents in "scenes/level" are made of. An actor holds those below it: whoever takes it off the
// field takes them along.
namespace level {

enum class ActorMarker : std::int32_t { None, Registered, PendingUnregister, Unregistered };

class GameActor : public DisplayActor {
public:
    // Where it is on its way between the field and its pool. The ActorManagerService keeps it.
    ActorMarker marker = ActorMarker::None;

    virtual void setColor(platform::Colour color);  // like the next, of all actors below
    void setMask(bool isMasked) override;
    virtual void clear() {}  // forgets its parts; the actor is being put away
};
const platform::Type& typeOf(const GameActor*);

// A picture. Its SpriteRenderer is on the same object.
class SpriteActor : public GameActor {
public:
    std::shared_ptr<platform::Material> maskMaterial;  // shows it inside the board only

    platform::SpriteRenderer& spriteRenderer() const { return *_spriteRenderer; }
    void setSprite(const platform::Picture* sprite) { _spriteRenderer->picture = sprite; }
    void setColor(platform::Colour color) override { _spriteRenderer->colour = color; }
    void setMask(bool isMasked) override;
    void clear() override { setMask(false); }

protected:
    void created() override;

private:
    platform::SpriteRenderer* _spriteRenderer = nullptr;
    std::shared_ptr<platform::Material> _defaultMaterial;
};
const platform::Type& typeOf(const SpriteActor*);

// A mesh, on the same object or below it.
class MeshActor : public GameActor {
public:
    platform::MeshRenderer& meshRenderer() const { return *_meshRenderer; }
    void setMesh(std::shared_ptr<const platform::Mesh> mesh) { _meshRenderer->mesh = std::move(mesh); }
    void setColor(platform::Colour color) override { _meshRenderer->colour = color; }

protected:
    void created() override;

private:
    platform::MeshRenderer* _meshRenderer = nullptr;
};
const platform::Type& typeOf(const MeshActor*);

// An effect: whatever particle systems, clips and animator are on its object and below it. All of them begin together,
// when the effect is shown. What an effect can be told is up to the parts that its document names.
class EffectActor : public GameActor {
public:
    std::vector<platform::Handle<platform::Visible>> coloured;  // in the effect's colour; without any the particles are
    platform::OptionalHandle<platform::Object> transformVFX;    // what is turned, or is larger in a large effect
    platform::OptionalHandle<platform::SpriteRenderer> boosterSprite;  // the piece that it shows

    void setColor(platform::Colour color) override;
    void setDirection(float degrees);
    void setSize(bool isLarge);

    void setSprites(const platform::Picture* now, const platform::Picture* later);
    void changeSprite();

    // The state or the trigger that the animator begins with; otherwise it is in its first state.
    void setAnimatorState(std::string_view state) { _animatorState = state; }
    void setTrigger(const std::string& trigger);

    void play() override;
    void stop() override;

protected:
    void created() override;
    platform::Animator* animator() const { return _animator; }

private:
    std::vector<platform::ParticleSystem*> _particleSystems;
    std::vector<platform::ClipPlayer*> _animations;
    platform::Animator* _animator = nullptr;
    std::string _animatorState;
    const platform::Picture* _toSprite = nullptr;
};
const platform::Type& typeOf(const EffectActor*);

// A bomb booster that lies on the field and glows. Its animator has the states "BombIdle" and "BombBlink", which begin
// at the part of their clip that the number "sync" tells, so that no two bombs glow alike.
class VFXBBoosterActor : public EffectActor {
public:
    platform::Handle<platform::SpriteRenderer> glowSprite;
    std::shared_ptr<platform::Material> maskMaterial;

    void configBomb(const platform::Picture* sprite, platform::Vec2 glow);
    void play() override { play("BombIdle"); }
    void playBlink() { play("BombBlink"); }
    void setMask(bool isMasked) override;
    void clear() override { setMask(false); }

protected:
    void created() override;

private:
    void play(const std::string& state);

    std::shared_ptr<platform::Material> _defaultMaterial, _defaultGlow;
    platform::Rng _rng;
};
const platform::Type& typeOf(const VFXBBoosterActor*);

// Carries an element while two of them change places.
class SwapTwoPowerupActor : public EffectActor {
public:
    platform::Handle<platform::Object> element;  // what it is carried in

    void clear() override;
};
const platform::Type& typeOf(const SwapTwoPowerupActor*);

// Points that fly up. Its TextMesh is on the same object or below it.
class PowerText : public EffectActor {
public:
    void setText(std::string text) { _textMesh->text = std::move(text); }
    void setFaceColor(platform::Colour color) { _textMesh->style.colour = color; }
    void setOutlineColor(platform::Colour color) { _textMesh->style.outline = color; }
    void setUnderlayColor(platform::Colour color) { _textMesh->style.underlay = color; }

protected:
    void created() override;

private:
    platform::TextMesh* _textMesh = nullptr;
};
const platform::Type& typeOf(const PowerText*);

// Shows the player what to do.
class TutorialPointer : public EffectActor {
public:
    platform::Handle<SpriteActor> pointer;
};
const platform::Type& typeOf(const TutorialPointer*);

}  // namespace level
