#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "framework/pool/GameObjectPool.h"

namespace framework {

// Owns the pools of a level. They are added, preloaded over some frames while the player waits, and unloaded
// together when the level is over.
class PoolManager : public platform::Component {
public:
    // Preloading ends with the finished or the failed callback. Unloading clears all three callbacks.
    std::function<void()> onPreloadingStarted;
    std::function<void()> onPreloadingFinished;
    std::function<void(const std::string& reason)> onPreloadingFailed;

    GameObjectPool& addPool(std::unique_ptr<GameObjectPool> pool);
    void preload();  // nothing while it runs and after it has ended
    bool isPreloading() const { return _isPreloading; }
    bool isPreloaded() const { return _isPreloaded; }
    void unload();

    // By the name of the template; absent when there is no such pool or when its limit forbids it. The
    // instance stands at the world's origin.
    platform::Object* spawn(std::string_view prefabName, platform::Object& parent, bool isActive);
    void despawn(platform::Object& objectInstance);  // nothing for what came from no pool

    GameObjectPool* findPoolByName(std::string_view prefabKey) const;
    GameObjectPool* findPoolByInstanceId(std::uint32_t objectInstanceId) const;

protected:
    void disabled() override { _isPreloading = false; }  // the routine has ended

private:
    platform::Routine startPreloading();
    bool preloadFrame(double start);  // whether something is left to do
    void poolObjectInstantiated(GameObjectPool& pool, platform::Object& objectInstance);

    std::vector<std::unique_ptr<GameObjectPool>> _pools;
    std::unordered_map<std::string_view, GameObjectPool*> _poolsByName;  // of their templates, which hold the keys
    std::unordered_map<std::uint32_t, GameObjectPool*> _poolsByInstance;
    platform::Handle<platform::Running> _preloadingRoutine;
    bool _isPreloading = false;
    bool _isPreloaded = false;
};
const platform::Type& typeOf(const PoolManager*);

}  // namespace framework
