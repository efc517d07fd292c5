/*
 * Keeps objects made from a prefab for reuse. The registry holds an entry for each object, tagged
 * as pooled or spawned, with a count and a search cursor for each tag; the pool moves objects
 * between the two. Spawning takes a pooled object first, makes one when none is left, and falls
 * back on the limit's strategy when the limit is reached. Entries live in a vector, so a pointer
 * to one is good only until an entry is added or the registry is rebuilt, and callbacks can cause
 * both.
 */
#include "framework/pool/GameObjectPool.h"

#include <algorithm>
#include <stdexcept>

namespace framework {

using platform::Object;

// ---------------------------------------------------------------------------------------------------

PoolEntry* PoolEntryRegistry::addPoolEntry(Object& objectInstance) {
    // The size before the entry is added is the index it will have.
    _places[objectInstance.id()] = _entries.size();
    ++_poolCount;
    return &_entries.emplace_back(PoolEntry{objectInstance.id(), PoolEntryTag::Pool, objectInstance});
}

// The entry must have the other tag before, or the counts go wrong, and its object must be alive,
// as the time is read from its world.
void PoolEntryRegistry::replacePoolEntry(PoolEntry& entry, PoolEntryTag tag) {
    entry.tag = tag;
    entry.timestamp = entry.objectInstance->world().time();
    int spawned = tag == PoolEntryTag::Spawn ? 1 : -1;
    _spawnCount += spawned;
    _poolCount -= spawned;
    // The cursor of the state that the entry leaves moves on by one, so the next search for that
    // state starts further along.
    std::size_t& cursor = tag == PoolEntryTag::Spawn ? _poolCursor : _spawnCursor;
    cursor = (cursor + 1) % _entries.size();
}

PoolEntry* PoolEntryRegistry::findFirstById(std::uint32_t id) {
    auto found = _places.find(id);
    return found == _places.end() ? nullptr : &_entries[found->second];
}

// Goes around the entries once from the cursor. An entry that has had its tag for `pendingTime`
// wins; otherwise the first with the tag is returned, and null only if there is none. At time 10
// with a pending time of 3, an entry stamped 9 is passed over for a later one stamped 6.
PoolEntry* PoolEntryRegistry::find(PoolEntryTag tag, double now, float pendingTime) {
    PoolEntry* fallback = nullptr;
    std::size_t at = tag == PoolEntryTag::Spawn ? _spawnCursor : _poolCursor;
    for (std::size_t left = _entries.size(); left > 0; --left) {
        PoolEntry& entry = _entries[at];
        if (entry.tag == tag) {
            if (now - entry.timestamp >= pendingTime) return &entry;
            if (!fallback) fallback = &entry;
        }
        at = at + 1 < _entries.size() ? at + 1 : 0;
    }
    return fallback;
}

// Rebuilds the registry from the living objects, as removing entries shifts the indices in
// `_places`. Order, tags and timestamps stay; the cursors start anew.
void PoolEntryRegistry::forgetDestroyed() {
    std::vector<PoolEntry> entries = clear();
    for (PoolEntry& entry : entries) {
        if (!entry.objectInstance) continue;
        _places[entry.id] = _entries.size();
        ++(entry.tag == PoolEntryTag::Spawn ? _spawnCount : _poolCount);
        _entries.push_back(std::move(entry));
    }
}

std::vector<PoolEntry> PoolEntryRegistry::clear() { return std::exchange(*this, {})._entries; }

// ---------------------------------------------------------------------------------------------------

void GameObjectPool::preparePreload() {
    PoolPreloadState& state = _preloadState;
    state.isPrepared = true;
    state.preloadCount = limitObjects ? std::min(limitCount, preloadCount) : preloadCount;
    state.preloadFrames = preloadFrames;
    if (!preloadOverFrames) return;
    // At least 1, so that a count of zero doesn't divide by zero. Ten objects over four frames
    // give 2 each and a remainder of 2, which `preload` spreads as 3, 3, 2, 2.
    state.preloadFrames = std::max(1, std::min(state.preloadCount, preloadFrames));
    state.perFrameCount = state.preloadCount / state.preloadFrames;
    state.remaindForFramesCount = state.preloadCount % state.preloadFrames;
}

int GameObjectPool::preload() {
    PoolPreloadState& state = _preloadState;
    if (state.isPreloaded) return 0;
    if (!state.isPrepared) preparePreload();
    ++state.preloadedFrames;

    int count = state.preloadCount - totalCount();
    if (count <= 0) {
        // Noticed by the call after the one that made the last object.
        state.isPreloaded = true;
        return 0;
    }
    if (preloadOverFrames) {
        count = std::min(count, state.perFrameCount + (state.remaindForFramesCount > 0));
        state.remaindForFramesCount = std::max(0, state.remaindForFramesCount - 1);
    }
    for (int i = 0; i < count; ++i) make();
    state.preloadedCount += count;
    return count;
}

PoolEntry* GameObjectPool::make() {
    if (!prefab) throw std::runtime_error("Prefab with key: '" + name + "' not added in the object pool");
    Object& made = prefab.create(*parent);
    made.setName(made.name() + "_" + std::to_string(poolCount()));
    // Listeners get the object before it is switched off and before the registry knows it, so
    // despawning it here does nothing.
    objectInstantiatedSignal.dispatch(*this, made);
    made.setActive(false);
    return _registry.addPoolEntry(made);
}

Object* GameObjectPool::spawn(bool isActive) {
    PoolEntry* entry = take();
    if (!entry) return nullptr;
    Object& spawned = *entry->objectInstance;
    if (entry->tag == PoolEntryTag::Pool) _registry.replacePoolEntry(*entry, PoolEntryTag::Spawn);
    if (isActive) spawned.setActive(true);  // its callbacks may spawn others, and the entry has moved
    return &spawned;
}

PoolEntry* GameObjectPool::take() {
    double now = parent->world().time();
    if (poolCount() > 0) {
        PoolEntry* entry = _registry.find(PoolEntryTag::Pool, now, pendingTime);
        // Never null here, as the pool count is above zero. The object may have been destroyed
        // from outside, though; forgetting it removes at least this entry, so the repeated calls
        // come to an end.
        if (entry->objectInstance) return entry;
        _registry.forgetDestroyed();
        return take();
    }
    // The spawn count may still include destroyed objects, so the costly rebuild waits until the
    // limit seems to be reached.
    if (!limitObjects || limitStrategy == PoolLimitStrategy::Grow || spawnCount() < limitCount) return make();

    // Those that were destroyed with what they were put on don't count.
    _registry.forgetDestroyed();
    if (spawnCount() < limitCount) return make();
    // Hands out an object that is still in use; null when nothing is spawned, as with a limit of
    // zero.
    if (limitStrategy == PoolLimitStrategy::Recycle) return _registry.find(PoolEntryTag::Spawn, now, pendingTime);
    if (limitStrategy == PoolLimitStrategy::Error)
        throw std::runtime_error("Pool max instances limit error, pool prefab: " + prefab.name() + ", max instances: " +
                                 std::to_string(limitCount) + ", pool count: " + std::to_string(poolCount()) +
                                 ", spawn count: " + std::to_string(spawnCount()));
    return nullptr;
}

Object* GameObjectPool::spawn(Object& parent, platform::Vec3 position, float rotation, bool isActive) {
    // Taken without activation, so that a pooled object is in place before its callbacks run. The
    // new parent comes after them.
    Object* spawned = spawn(false);
    if (!spawned) return nullptr;
    spawned->setWorldPosition(position);
    spawned->setWorldRotation(rotation);
    if (isActive) spawned->setActive(true);
    spawned->setParent(parent);
    return spawned;
}

bool GameObjectPool::despawn(Object& objectInstance) {
    // An object of another pool, or one that is back already, is refused without being touched.
    if (!findSpawned(objectInstance)) return false;
    objectInstance.setActive(false);
    // Its callbacks may have taken it back already, destroyed it, or spawned others.
    PoolEntry* entry = findSpawned(objectInstance);
    if (!entry) return false;
    _registry.replacePoolEntry(*entry, PoolEntryTag::Pool);
    objectInstance.setParent(*parent);
    // Last, so that a listener finds the object pooled and may spawn it again.
    objectDespawnedSignal.dispatch(*this, objectInstance);
    return true;
}

PoolEntry* GameObjectPool::findSpawned(const Object& objectInstance) {
    PoolEntry* entry = _registry.findFirstById(objectInstance.id());
    return entry && entry->tag == PoolEntryTag::Spawn && entry->objectInstance ? entry : nullptr;
}

void GameObjectPool::clear() {
    // The registry is emptied first, so a callback that despawns an object during the destruction
    // finds no entry. Spawned objects are destroyed as well.
    for (PoolEntry& entry : _registry.clear())
        if (entry.objectInstance) entry.objectInstance->destroy();
}

}  // namespace framework
