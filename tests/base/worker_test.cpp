/*
 * Starts jobs and checks how each one ends: with a result, with the text of its exception, or
 * cancelled through its stop token. An owner polls IsRunning until the job is over and reads
 * State, Result or Error after that.
 */
#include "base/worker.h"

#include <doctest/doctest.h>

#include <stdexcept>
#include <thread>
#include <vector>

namespace {

template <class Value>
base::JobState Wait(base::Job<Value>& job) {
  while (job.IsRunning()) std::this_thread::yield();
  return job.State();
}

}  // namespace

TEST_CASE("a job finishes, fails or is cancelled, and its owner can tell which") {
  auto finished = base::StartJob([text = std::make_unique<int>(6)](std::stop_token) { return *text * 7; });
  auto failed = base::StartJob([](std::stop_token) -> int { throw std::runtime_error("no map"); });
  auto cancelled = base::StartJob([](std::stop_token stop) {
    // The loop has no exit of its own; StopHere has to leave it once a stop is asked for.
    for (;;) base::StopHere(stop);
  });
  CHECK(cancelled.IsRunning());
  cancelled.Cancel();
  CHECK(Wait(finished) == base::JobState::Finished);
  CHECK(finished.Result() == 42);
  CHECK(Wait(failed) == base::JobState::Failed);
  CHECK(failed.Error() == "no map");
  CHECK(Wait(cancelled) == base::JobState::Cancelled);
}

TEST_CASE("letting go of a job stops it, also while it waits for its turn") {
  static std::atomic<int> running = 0;  // a late job may still look at it
  std::vector<base::Job<std::monostate>> jobs(100);
  for (auto& job : jobs)
    job = base::StartJob([](std::stop_token stop) {
      ++running;
      struct Done {
        // Runs however the job is left, so the count falls to 0 when the started jobs have ended.
        ~Done() { --running; }
      } done;
      for (;;) base::StopHere(stop);
    });
  while (running == 0) std::this_thread::yield();
  // Dropping the owners must free the workers, or the job started next would wait forever.
  jobs.clear();
  auto last = base::StartJob([](std::stop_token) {});
  CHECK(Wait(last) == base::JobState::Finished);
  while (running != 0) std::this_thread::yield();
}
