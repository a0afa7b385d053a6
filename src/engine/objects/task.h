#pragma once
// Results that come later. Everything goes on on the main thread; only sources may be used from others.
//
//   Task<Reply> Server::Ask(std::string question) {
//     Send(question);
//     if (!co_await Within(reply, 5)) co_return Reply::TimedOut();
//     co_return co_await reply;
//   }
//
// The body runs at once, and a task may be over when the call returns. A member function of a component is not
// resumed once the component is gone. Awaiting a failed task throws what it failed with; awaiting a cancelled one
// ends whoever waits. A failure that nobody looks at goes to the log, so a task may simply be dropped.
// For work on other threads see base/worker.h: a sequence waits for it with Until.

#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <variant>
#include <vector>

#include "engine/objects/component.h"

namespace engine {

struct TaskCancelled {};

namespace detail {

struct TaskState : std::enable_shared_from_this<TaskState> {
  enum Is { Pending, Done, Failed, Cancelled };
  Is is = Pending;
  std::exception_ptr error;
  bool isErrorSeen = false;
  std::vector<std::function<void()>> then;

  ~TaskState();
  void End(Is how, std::exception_ptr fault = nullptr);  // the first end counts; from any thread
  void Throw();                                          // why there is no result
};

TaskState::Is HowItEnded(std::exception_ptr error);  // failed or cancelled

template <class T>
using ValueOf = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

template <class T>
struct TaskValue : TaskState {
  std::optional<ValueOf<T>> value;
};

template <class T>
struct TaskPromise;

}  // namespace detail

class AnyTask {
 public:
  bool IsOver() const { return _state->is != detail::TaskState::Pending; }
  bool IsDone() const { return _state->is == detail::TaskState::Done; }
  bool HasFailed() const { return _state->is == detail::TaskState::Failed; }
  bool WasCancelled() const { return _state->is == detail::TaskState::Cancelled; }
  void Cancel() { _state->End(detail::TaskState::Cancelled); }
  void Then(std::function<void()> call) const;  // when it is over, however; at once if it is

 protected:
  explicit AnyTask(std::shared_ptr<detail::TaskState> state) : _state(std::move(state)) {}
  std::shared_ptr<detail::TaskState> _state;
};

template <class T = void>
class Task : public AnyTask {
 public:
  using promise_type = detail::TaskPromise<T>;
  using Value = detail::ValueOf<T>;

  explicit Task(std::shared_ptr<detail::TaskValue<T>> state) : AnyTask(std::move(state)) {}
  static Task Of(Value value) {  // over from the start
    auto state = std::make_shared<detail::TaskValue<T>>();
    state->value = std::move(value);
    state->is = detail::TaskState::Done;
    return Task(std::move(state));
  }

  T Result() const {  // of a task that is over
    if (!IsDone()) _state->Throw();
    if constexpr (!std::is_void_v<T>) return *static_cast<detail::TaskValue<T>&>(*_state).value;
  }

  struct Awaiter final : Waiter {
    explicit Awaiter(Task awaited) : task(std::move(awaited)) { _isSignal = true; }
    Task task;
    bool await_ready() const { return task.IsOver(); }
    bool IsOver(const Clock&) override { return task.IsOver(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> waiting) {
      if constexpr (requires { waiting.promise().run; }) Waiter::await_suspend(waiting);
      else task.Then([waiting] { waiting.promise().GoOn(waiting); });
    }
    T await_resume() const { return task.Result(); }
  };
  Awaiter operator co_await() const { return Awaiter(*this); }
};

// The other end: whoever holds it will bring the result, from any thread. When all copies are gone without one,
// the task is cancelled.
template <class T = void>
class TaskSource {
 public:
  using Value = detail::ValueOf<T>;

  TaskSource() : _end(std::make_shared<Ending>()) {}
  Task<T> GetTask() const { return Task<T>(_end->state); }
  bool IsWanted() const { return _end->state->is == detail::TaskState::Pending; }  // main thread

  void Complete(Value value = {}) const {  // once; a later one does nothing
    if (_end->isUsed.exchange(true)) return;
    _end->state->value = std::move(value);
    _end->state->End(detail::TaskState::Done);
  }
  void Fail(std::exception_ptr error) const {
    if (!_end->isUsed.exchange(true)) _end->state->End(detail::TaskState::Failed, error);
  }
  void Cancel() const { _end->state->End(detail::TaskState::Cancelled); }

 private:
  struct Ending {
    std::shared_ptr<detail::TaskValue<T>> state = std::make_shared<detail::TaskValue<T>>();
    std::atomic<bool> isUsed = false;
    ~Ending() {
      if (!isUsed) state->End(detail::TaskState::Cancelled);
    }
  };
  std::shared_ptr<Ending> _end;
};

// Over after some real seconds, whatever the time scale.
Task<> Delay(double seconds);
// Whether the task is over in time. It goes on if it isn't.
Task<bool> Within(AnyTask task, double seconds);

// Runs a function on the main thread, in the step of the sequences; for other threads.
void OnMainThread(std::function<void()> call);
void RunMainThreadCalls(double realSeconds);  // the frame does

// --- coroutines ---

namespace detail {

struct TaskPromiseBase {
  Ref<Component> owner;
  bool isOwned = false;
  std::exception_ptr error;

  TaskPromiseBase() = default;
  template <class Self, class... Args>
  explicit TaskPromiseBase(Self& self, Args&...) {
    if constexpr (std::is_base_of_v<Component, Self>) {
      owner = self;
      isOwned = true;
    }
  }
  std::suspend_never initial_suspend() const noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }
};

template <class T>
struct TaskPromiseValue : TaskPromiseBase {
  using TaskPromiseBase::TaskPromiseBase;
  std::shared_ptr<TaskValue<T>> state = std::make_shared<TaskValue<T>>();
  void return_value(T value) { state->value = std::move(value); }
};
template <>
struct TaskPromiseValue<void> : TaskPromiseBase {
  using TaskPromiseBase::TaskPromiseBase;
  std::shared_ptr<TaskValue<void>> state = std::make_shared<TaskValue<void>>();
  void return_void() {}
};

template <class T>
struct TaskPromise : TaskPromiseValue<T> {
  using TaskPromiseValue<T>::TaskPromiseValue;
  using Handle = std::coroutine_handle<TaskPromise>;

  struct Final {  // the frame goes before anybody hears of the end
    bool await_ready() const noexcept { return false; }
    void await_suspend(Handle ended) noexcept {
      auto state = ended.promise().state;
      auto error = ended.promise().error;
      ended.destroy();
      state->End(error ? HowItEnded(error) : TaskState::Done, error);
    }
    void await_resume() const noexcept {}
  };
  Task<T> get_return_object() { return Task<T>(this->state); }
  Final final_suspend() const noexcept { return {}; }

  void GoOn(Handle waiting) {
    if (this->state->is == TaskState::Pending && (!this->isOwned || this->owner)) return waiting.resume();
    auto state = this->state;
    waiting.destroy();
    state->End(TaskState::Cancelled);
  }
};

}  // namespace detail
}  // namespace engine

template <class T, class First, class... Rest>
struct std::coroutine_traits<engine::Task<T>, First, Rest...> : engine::detail::CoroutineRules<First, Rest...> {
  using promise_type = engine::detail::TaskPromise<T>;
};
