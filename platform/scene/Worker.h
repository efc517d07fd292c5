#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace platform {

// A background thread with a job queue, for work that would hold up the frame. Jobs run one after the other, and
// hand their results over by a queue or an atomic flag. An error in a job becomes a log line.
class Worker {
public:
    ~Worker();  // finishes all queued jobs, then joins

    void run(std::function<void()> job);
    void wait();  // until nothing is left to do
    bool isIdle() const;

private:
    void work();

    mutable std::mutex _lock;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _jobs;  // the first is being done
    bool _isEnding = false;
    std::thread _thread;  // begins with the first job
};

}  // namespace platform
