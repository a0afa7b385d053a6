#pragma once
// Work on other threads. The owner starts a job, looks at it now and then, and takes what came of it.
//
//   _search = base::StartJob([state](std::stop_token stop) { return FindPlan(state, stop); });
//   ...
//   if (_search.State() == base::JobState::Finished) Play(_search.Result());

#include <atomic>
#include <exception>
#include <memory>
#include <optional>
#include <stop_token>
#include <string>
#include <type_traits>
#include <utility>
#include <variant>

namespace base {

enum class JobState { Running, Finished, Failed, Cancelled };

// What a job throws to end early after its owner asked for it.
struct JobCancelled {};
inline void StopHere(const std::stop_token& stop) {
  if (stop.stop_requested()) throw JobCancelled();
}

// For tests, whose time runs faster than any thread thinks.
void WaitForJobs(double secondsAtMost);

namespace detail {

struct JobCore {
  virtual ~JobCore() = default;
  virtual void Run() = 0;

  std::stop_source stop;
  std::string error;
  std::atomic<JobState> state = JobState::Running;
};

template <class Value>
struct JobWithResult : JobCore {
  std::optional<Value> result;
};

void Enqueue(std::shared_ptr<JobCore> job);

}  // namespace detail

// Letting go of a job cancels it.
template <class Value>
class Job {
 public:
  Job() = default;
  explicit Job(std::shared_ptr<detail::JobWithResult<Value>> core) : _core(std::move(core)) {}
  Job(Job&&) = default;
  Job& operator=(Job&& other) {
    Cancel();
    _core = std::move(other._core);
    return *this;
  }
  ~Job() { Cancel(); }

  explicit operator bool() const { return _core != nullptr; }
  JobState State() const { return _core->state.load(std::memory_order_acquire); }
  bool IsRunning() const { return _core && State() == JobState::Running; }
  void Cancel() {
    if (_core) _core->stop.request_stop();
  }
  Value& Result() { return *_core->result; }                // of a finished job
  const std::string& Error() const { return _core->error; }  // of a failed one

 private:
  std::shared_ptr<detail::JobWithResult<Value>> _core;
};

// The work must not touch what the main thread may change meanwhile: give it copies.
template <class Work>
auto StartJob(Work work) {
  using Returned = std::invoke_result_t<Work&, std::stop_token>;
  using Value = std::conditional_t<std::is_void_v<Returned>, std::monostate, Returned>;
  struct Core : detail::JobWithResult<Value> {
    explicit Core(Work given) : work(std::move(given)) {}
    void Run() override {
      if constexpr (std::is_void_v<Returned>) {
        work(this->stop.get_token());
        this->result.emplace();
      } else {
        this->result = work(this->stop.get_token());
      }
    }
    Work work;
  };
  auto core = std::make_shared<Core>(std::move(work));
  detail::Enqueue(core);
  return Job<Value>(core);
}

}  // namespace base
