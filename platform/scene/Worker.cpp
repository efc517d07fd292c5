#include "platform/scene/Worker.h"

#include "platform/scene/Log.h"

namespace platform {

Worker::~Worker() {
    {
        std::lock_guard held(_lock);
        _isEnding = true;
    }
    _changed.notify_all();
    if (_thread.joinable()) _thread.join();
}

void Worker::run(std::function<void()> job) {
    {
        std::lock_guard held(_lock);
        _jobs.push_back(std::move(job));
        if (!_thread.joinable()) _thread = std::thread([this] { work(); });
    }
    _changed.notify_all();
}

void Worker::wait() {
    std::unique_lock held(_lock);
    _changed.wait(held, [this] { return _jobs.empty(); });
}

bool Worker::isIdle() const {
    std::lock_guard held(_lock);
    return _jobs.empty();
}

void Worker::work() {
    std::unique_lock held(_lock);
    for (;;) {
        _changed.wait(held, [this] { return _isEnding || !_jobs.empty(); });
        if (_jobs.empty()) return;
        // The queue may grow meanwhile, and leaves its first entry where it is.
        auto& job = _jobs.front();
        held.unlock();
        guarded("a job in the background", job);
        job = nullptr;
        held.lock();
        _jobs.pop_front();
        _changed.notify_all();
    }
}

}  // namespace platform
