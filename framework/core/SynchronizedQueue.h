#pragma once

#include <deque>
#include <mutex>
#include <optional>

namespace framework {

// A thread-safe FIFO queue, guarded by a mutex. Any thread may call any operation.
template <class T>
class SynchronizedQueue {
public:
    int count() const {
        std::lock_guard lock(_mutex);
        return int(_queue.size());
    }

    void enqueue(T item) {
        std::lock_guard lock(_mutex);
        _queue.push_back(std::move(item));
    }

    // The oldest item: the first operation only looks at it, the second removes it.
    std::optional<T> tryPeek() const {
        std::lock_guard lock(_mutex);
        return _queue.empty() ? std::nullopt : std::optional<T>(_queue.front());
    }
    std::optional<T> tryDequeue() {
        std::lock_guard lock(_mutex);
        if (_queue.empty()) return std::nullopt;
        std::optional<T> item(std::move(_queue.front()));
        _queue.pop_front();
        return item;
    }

    void clear() {
        std::lock_guard lock(_mutex);
        _queue.clear();
    }

private:
    mutable std::mutex _mutex;
    std::deque<T> _queue;
};

}  // namespace framework
