#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "framework/core/Signal.h"
#include "platform/scene/Scenes.h"

namespace framework {

// What a limited pool does when all the instances that it may have are out.
enum class PoolLimitStrategy : std::int16_t {
    None,     // gives none
    Grow,     // makes another one all the same
    Recycle,  // gives one of those that are out once more
    Error,
};

enum class PoolEntryTag : std::int16_t {
    None,
    Pool,   // rests, switched off
    Spawn,  // is out
};

struct PoolEntry {
    std::uint32_t id;  // the object's
    PoolEntryTag tag;
    platform::Handle<platform::Object> objectInstance;
    double timestamp = 0;  // when the tag changed
};

// The instances of a pool, in the order in which they were made. Each kind is searched round-robin, so that all
// instances get their turn.
class PoolEntryRegistry {
public:
    int poolCount() const { return _poolCount; }
    int spawnCount() const { return _spawnCount; }
    int totalCount() const { return _poolCount + _spawnCount; }
    const std::vector<PoolEntry>& entries() const { return _entries; }

    PoolEntry* addPoolEntry(platform::Object& objectInstance);
    void replacePoolEntry(PoolEntry& entry, PoolEntryTag tag);

    PoolEntry* findFirstById(std::uint32_t id);
    // One that has been what it is for `pendingTime` seconds, or else any.
    PoolEntry* find(PoolEntryTag tag, double now, float pendingTime);

    void forgetDestroyed();
    std::vector<PoolEntry> clear();  // gives out what there was

private:
    std::vector<PoolEntry> _entries;
    std::unordered_map<std::uint32_t, std::size_t> _places;  // of the entries, by their ids
    int _poolCount = 0;
    int _spawnCount = 0;
    std::size_t _poolCursor = 0;
    std::size_t _spawnCursor = 0;
};

struct PoolPreloadState {
    int preloadCount = 0;   // how many instances there will be
    int preloadFrames = 0;  // over how many frames
    int perFrameCount = 0;
    int remaindForFramesCount = 0;  // frames that still make one more
    int preloadedCount = 0;
    int preloadedFrames = 0;
    bool isPrepared = false;
    bool isPreloaded = false;
};

// An object pool for one template: making an object is expensive, handing out an idle one costs next to nothing. The
// pool owns its instances; whoever spawns one keeps a handle at most.
class GameObjectPool {
public:
    explicit GameObjectPool(platform::Template prefab) : prefab(std::move(prefab)) {}
    ~GameObjectPool() { clear(); }

    const platform::Template prefab;

    // Set before the pool is added to the manager.
    std::string name;
    platform::OptionalHandle<platform::Object>
        parent;             // where instances rest; the manager's object where none is given
    bool grouping = false;  // they rest below an object of their own there
    bool limitObjects = false;
    int limitCount = -1;
    PoolLimitStrategy limitStrategy = PoolLimitStrategy::Error;
    int preloadCount = 0;
    bool preloadOverFrames = false;
    int preloadFrames = 0;
    float preloadDelay = 0;  // seconds from the start of preloading
    float pendingTime = 0;   // seconds that an instance should rest before it goes out again

    Signal<GameObjectPool&, platform::Object&> objectInstantiatedSignal;
    Signal<GameObjectPool&, platform::Object&> objectDespawnedSignal;

    // Makes one frame's share and returns how many that were. The pool counts as preloaded once a call finds nothing
    // left to make.
    int preload();
    const PoolPreloadState& preloadState() const { return _preloadState; }

    // Absent when the limit forbids it.
    platform::Object* spawn(bool isActive);
    platform::Object* spawn(platform::Object& parent, platform::Vec3 position, float rotation, bool isActive);
    // False for what is not out, or not from here.
    bool despawn(platform::Object& objectInstance);

    bool contains(const platform::Object& objectInstance) { return _registry.findFirstById(objectInstance.id()); }
    int poolCount() const { return _registry.poolCount(); }
    int spawnCount() const { return _registry.spawnCount(); }
    int totalCount() const { return _registry.totalCount(); }

    // Destroys all instances, also those that are out.
    void clear();

private:
    void preparePreload();
    PoolEntry* make();  // it rests
    PoolEntry* take();
    PoolEntry* findSpawned(const platform::Object& objectInstance);

    PoolEntryRegistry _registry;
    PoolPreloadState _preloadState;
};

}  // namespace framework
