#pragma once

#include <cstdint>
#include <memory>

#include "level/core/AnimationBase.h"
#include "level/core/DisplayActor.h"

namespace level {

enum class FollowType : std::int16_t { None, X, XY, XYZ };

// Shows one actor for as long as it runs.
class EffectAnimation : public AnimationBase {
public:
    using AnimationBase::AnimationBase;

    // The actor waits, switched off, until the effect runs. An effect without one takes its time all the same.
    void setup(DisplayActor* effectActor, platform::Vec3 position);
    DisplayActor* effectActor() const { return _effectActor.get(); }

    // How many layers there were of what it destroys, from 1 to 3. Each sounds differently.
    int level() const { return _level; }
    void setLevel(int level) { _level = level; }

    void setRemoveOnRelease(bool removeOnRelease) { _removeOnRelease = removeOnRelease; }  // or somebody else does
    void setPlayOnRun(bool playOnRun) { _playOnRun = playOnRun; }
    void setFollowTarget(DisplayActor* target, FollowType followType);

    bool containsTarget(int actorId) const override;

protected:
    void run() override;
    void tickEnter(float deltaTime) override;
    void release() override;

private:
    ActorHandle<> _effectActor;
    ActorHandle<> _followTarget;
    FollowType _followType = FollowType::None;
    int _level = 0;
    bool _removeOnRelease = false;
    bool _playOnRun = false;
};

using EffectPtr = std::shared_ptr<EffectAnimation>;

}  // namespace level
