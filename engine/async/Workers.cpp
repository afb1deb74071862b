#include "engine/async/Async.h"

#include "engine/async/Scheduler.h"
#include "engine/core/EngineRun.h"
#include "engine/core/Phases.h"

#include <condition_variable>
#include <thread>

namespace engine {
namespace {

struct Job {
    Callback<> work;
    AnyTaskSource task;
    int run = EngineRun::CurrentNumber();
    std::exception_ptr error;
    bool finished = false;
};

// A few threads that live as long as the process and take jobs in order.
class Workers {
public:
    Workers() {
        unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 8u);
        for (unsigned i = 0; i < count; ++i)
            threads_.emplace_back([this](std::stop_token stop) { Run(stop); });
    }
    ~Workers() {
        for (auto& thread : threads_)
            thread.request_stop();
        queued_.notify_all();
    }

    void Add(std::shared_ptr<Job> job) {
        std::lock_guard lock(mutex_);
        queue_.push_back(job);
        asked_.push_back(std::move(job));
        queued_.notify_one();
    }

    // Waits for every job of the current EngineRun.
    void Finish() {
        std::unique_lock lock(mutex_);
        finished_.wait(lock, [&] {
            return std::ranges::all_of(
                asked_, [](auto& job) { return job->finished || job->run != EngineRun::CurrentNumber(); });
        });
    }

    // Returns the finished jobs of the current EngineRun, in the order in which the jobs were added.
    std::vector<std::shared_ptr<Job>> TakeFinished() {
        std::lock_guard lock(mutex_);
        std::vector<std::shared_ptr<Job>> jobs;
        std::erase_if(asked_, [&](auto& job) {
            bool isTaken = job->finished && job->run == EngineRun::CurrentNumber();
            if (isTaken) jobs.push_back(job);
            return isTaken;
        });
        return jobs;
    }

private:
    void Run(std::stop_token stop) {
        std::unique_lock lock(mutex_);
        while (queued_.wait(lock, stop, [&] { return !queue_.empty(); })) {
            std::shared_ptr<Job> job = std::move(queue_.front());
            queue_.pop_front();
            lock.unlock();
            try {
                job->work();
            } catch (...) {
                job->error = std::current_exception();
            }
            lock.lock();
            job->finished = true;
            int run = job->run;
            job.reset();
            finished_.notify_all();
            // Wakes the main thread if it is in Scheduler::WaitForPost.
            Scheduler::Post(run, [] {});
        }
    }

    std::mutex mutex_;
    std::condition_variable_any queued_;
    std::condition_variable finished_;
    std::deque<std::shared_ptr<Job>> queue_;
    std::vector<std::shared_ptr<Job>> asked_;
    std::vector<std::jthread> threads_;
};

Workers& Pool() {
    static Workers workers;
    return workers;
}

RunLocal<bool> deterministic;
bool started = false;

// Jobs may read RunLocal variables, so let the jobs finish before these variables get the values of another
// EngineRun.
const PhaseStep finishBeforeLeaving(Phase::Leave, [] {
    if (started) Pool().Finish();
});

}

void SetWorkersDeterministic(bool value) { *deterministic = value; }

void RunOnWorker(Callback<> work, AnyTaskSource task) {
    started = true;
    Pool().Add(std::make_shared<Job>(std::move(work), std::move(task)));
}

void DeliverWork() {
    if (!started) return;
    if (*deterministic) Pool().Finish();
    for (auto& job : Pool().TakeFinished())
        job->task.Complete(job->error);
}

void FinishWork() {
    if (started) Pool().Finish();
    DeliverWork();
}

}
