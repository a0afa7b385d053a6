/*
 * Runs queued jobs on a fixed set of background threads. A job waits in one list, moves to another
 * while a thread runs it outside the lock, and leaves that when done; the mutex guards both lists.
 * The outcome goes into the job's state, which the owner looks at from its own thread.
 */
#include "base/worker.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace base::detail {
namespace {

void Finish(JobCore& job) {
  JobState state = JobState::Finished;
  try {
    // A job cancelled while it waited ends here without running.
    StopHere(job.stop.get_token());
    job.Run();
  } catch (const JobCancelled&) { state = JobState::Cancelled; } catch (const std::exception& error) {
    job.error = error.what();
    state = JobState::Failed;
  }
  // Must come last: the release pairs with the acquire in Job::State, so whoever sees the new
  // state also sees the result or error.
  job.state.store(state, std::memory_order_release);
}

class Pool {
 public:
  Pool() {
    // At least one thread, even where the number of cores is unknown and reads as 0.
    unsigned count = std::max(2u, std::thread::hardware_concurrency()) - 1;  // the main thread has one
    for (unsigned i = 0; i < count; ++i) std::thread([this] { Serve(); }).detach();
  }

  void Add(std::shared_ptr<JobCore> job) {
    std::scoped_lock lock(_mutex);
    _waiting.push_back(std::move(job));
    _changed.notify_one();
  }

  void WaitUntilIdle(std::chrono::duration<double> atMost) {
    std::unique_lock lock(_mutex);
    _changed.wait_for(lock, atMost, [this] { return _waiting.empty() && _running.empty(); });
  }

  // The program ends: jobs get a moment to stop, so that they don't outlive what they use.
  void End() {
    std::unique_lock lock(_mutex);
    _waiting.clear();
    for (auto& job : _running) job->stop.request_stop();
    _changed.wait_for(lock, std::chrono::seconds(1), [this] { return _running.empty(); });
  }

 private:
  void Serve() {
    std::unique_lock lock(_mutex);
    for (;;) {
      _changed.wait(lock, [this] { return !_waiting.empty(); });
      // A copy of the pointer, as _running may move its items while the lock is open.
      auto job = _running.emplace_back(std::move(_waiting.front()));
      _waiting.pop_front();
      lock.unlock();
      Finish(*job);
      lock.lock();
      std::erase(_running, job);
      _changed.notify_all();
    }
  }

  std::mutex _mutex;
  std::condition_variable _changed;
  std::deque<std::shared_ptr<JobCore>> _waiting;
  std::vector<std::shared_ptr<JobCore>> _running;
};

Pool& Workers() {
  static Pool& pool = *new Pool;  // its threads may outlive all else
  static struct AtEnd {
    ~AtEnd() { pool.End(); }
  } atEnd;
  return pool;
}

}  // namespace

void Enqueue(std::shared_ptr<JobCore> job) { Workers().Add(std::move(job)); }

}  // namespace base::detail

void base::WaitForJobs(double secondsAtMost) {
  detail::Workers().WaitUntilIdle(std::chrono::duration<double>(secondsAtMost));
}
