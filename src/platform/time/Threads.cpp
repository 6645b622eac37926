/*
 * Carries work between the main thread and a few detached workers. DoOnWorker queues work and
 * starts threads on demand; a worker takes the oldest item, runs it and waits for more. Results
 * come back through PostToMainThread, whose actions RunTasks runs ahead of the scheduler's tasks.
 * The two queues have separate locks, and neither lock is held while work or an action runs, so
 * both may post again.
 */
#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/time/Scheduler.h"
#include "platform/time/Task.h"
#include "platform/time/TimeWork.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace Vantor::Platform {

namespace {

struct Posted {
    std::mutex Lock;
    std::vector<std::function<void()>> Actions;
};

struct Workers {
    std::mutex Lock;
    std::condition_variable HasWork, IsIdle;
    std::deque<std::function<void()>> Waiting;
    size_t Count = 0, Busy = 0;

    void Run() {
        std::unique_lock lock(Lock);
        while (true) {
            HasWork.wait(lock, [&] { return !Waiting.empty(); });
            auto work = std::move(Waiting.front());
            Waiting.pop_front();
            ++Busy;
            lock.unlock();
            Guarded("Work on another thread", work);
            // Frees what the work captured while the lock is open and before Busy drops, so that
            // idle also means that those destructors have run.
            work = {};
            lock.lock();
            --Busy;
            IsIdle.notify_all();
        }
    }
};

// Never destroyed: a worker may still be at work when the program ends.
Posted& posted = *new Posted;
Workers& workers = *new Workers;

} // namespace

void PostToMainThread(std::function<void()> action) {
    std::lock_guard lock(posted.Lock);
    posted.Actions.push_back(std::move(action));
}

void DoOnWorker(std::function<void()> work) {
    static const size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 4u) - 1;
    std::lock_guard lock(workers.Lock);
    workers.Waiting.push_back(std::move(work));
    // A thread is added only when the present ones cannot take everything at once: with one worker
    // busy and one item waiting, 2 > 1 starts a second. The limit is 1 to 3, also where the number
    // of cores is reported as 0.
    if (workers.Count < most && workers.Busy + workers.Waiting.size() > workers.Count) {
        ++workers.Count;
        std::thread([] { workers.Run(); }).detach();
    }
    workers.HasWork.notify_one();
}

void TimeWork::RunTasks() {
    if (Clock::HasFixedDelta()) { // a repeatable run must not depend on the workers' speed
        std::unique_lock lock(workers.Lock);
        workers.IsIdle.wait(lock, [] { return workers.Waiting.empty() && workers.Busy == 0; });
    }
    static std::vector<std::function<void()>> actions;
    {
        std::lock_guard lock(posted.Lock);
        // Actions posted while these run land in the other vector and wait for the next call.
        std::swap(actions, posted.Actions);
    }
    for (const auto& action : actions) Guarded("An action from another thread", action);
    actions.clear();
    scheduler.RunTasks();
}

} // namespace Vantor::Platform
