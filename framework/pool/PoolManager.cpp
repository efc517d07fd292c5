#include "framework/pool/PoolManager.h"

#include <algorithm>

namespace framework {

BOOST_DESCRIBE_STRUCT(PoolManager, (), ())
const platform::Type& typeOf(const PoolManager*) { return platform::record<PoolManager>("PoolManager"); }

using platform::Object;

GameObjectPool& PoolManager::addPool(std::unique_ptr<GameObjectPool> added) {
    GameObjectPool& pool = *_pools.emplace_back(std::move(added));
    if (!pool.parent) pool.parent = object();
    if (pool.grouping) {
        std::string group = pool.name + "_group";
        std::transform(group.begin(), group.end(), group.begin(), [](unsigned char c) { return std::tolower(c); });
        pool.parent = object().addChild(group);
    }
    pool.objectInstantiatedSignal.addListener<&PoolManager::poolObjectInstantiated>(this);
    if (pool.prefab) _poolsByName.try_emplace(pool.prefab.name(), &pool);
    return pool;
}

void PoolManager::preload() {
    if (!_isPreloading && !_isPreloaded) _preloadingRoutine = start(startPreloading());
}

platform::Routine PoolManager::startPreloading() {
    _isPreloading = true;
    double start = world().time();
    // Copies are called, here and below: whoever is told may unload, which forgets the callbacks.
    if (const auto started = onPreloadingStarted) started();
    if (!_isPreloading) co_return;  // unloaded by the listener

    try {
        while (preloadFrame(start)) co_await platform::frame();
    } catch (const std::exception& error) {
        _isPreloading = false;
        platform::logException("preloading");
        if (const auto failed = onPreloadingFailed) failed(error.what());
        co_return;
    }
    co_await platform::frame();
    _isPreloading = false;
    _isPreloaded = true;
    if (const auto finished = onPreloadingFinished) finished();
}

bool PoolManager::preloadFrame(double start) {
    for (const auto& pool : _pools)
        if (world().time() > start + pool->preloadDelay) pool->preload();
    return std::any_of(_pools.begin(), _pools.end(),
                       [](const auto& pool) { return !pool->preloadState().isPreloaded; });
}

void PoolManager::unload() {
    if (_preloadingRoutine) _preloadingRoutine->stop();
    _isPreloading = _isPreloaded = false;
    onPreloadingStarted = onPreloadingFinished = nullptr;
    onPreloadingFailed = nullptr;
    _poolsByName.clear();
    _poolsByInstance.clear();
    for (const auto& pool : std::exchange(_pools, {})) {
        pool->clear();
        if (pool->grouping && pool->parent) pool->parent->destroy();
    }
}

Object* PoolManager::spawn(std::string_view prefabName, Object& parent, bool isActive) {
    GameObjectPool* pool = findPoolByName(prefabName);
    return pool ? pool->spawn(parent, {}, 0, isActive) : nullptr;
}

void PoolManager::despawn(Object& objectInstance) {
    if (GameObjectPool* pool = findPoolByInstanceId(objectInstance.id())) pool->despawn(objectInstance);
}

GameObjectPool* PoolManager::findPoolByName(std::string_view prefabKey) const {
    auto found = _poolsByName.find(prefabKey);
    return found == _poolsByName.end() ? nullptr : found->second;
}

GameObjectPool* PoolManager::findPoolByInstanceId(std::uint32_t objectInstanceId) const {
    auto found = _poolsByInstance.find(objectInstanceId);
    return found == _poolsByInstance.end() ? nullptr : found->second;
}

void PoolManager::poolObjectInstantiated(GameObjectPool& pool, Object& objectInstance) {
    _poolsByInstance[objectInstance.id()] = &pool;
}

}  // namespace framework
