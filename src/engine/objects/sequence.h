#pragma once
// Sequences: coroutines that belong to a component and pace what is seen.
//
//   Sequence Fade() {
//     co_await Seconds(holdSeconds);
//     co_await Tween(0.5f, [group = group](float t) { SetAlpha(group, 1 - t); });
//     Destroy(object());
//   }
//   Start(Fade());
//
// The body runs at once up to its first wait. `co_await Other()` nests a sequence: it goes on in the same frame if
// the other never waited, and stopping the outer one stops it. Take parameters by value, keep only Refs across a
// wait, and look things up again after it. A guard (any local with a destructor) runs before `Stop` returns.

#include <coroutine>
#include <cstdint>
#include <exception>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/objects/clock.h"

namespace engine {

class Component;
class SequenceRun;

// What a suspended sequence waits for: asked once a frame. Lives in the sequence's own frame.
class Waiter {
 public:
  virtual void Begin(const Clock&) {}
  virtual bool IsOver(const Clock& clock) = 0;
  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiting) {
    Suspend(*waiting.promise().run, waiting);
  }
  void await_resume() const {}

 protected:
  ~Waiter() = default;
  bool _isSignal = false;  // ends with another sequence or task, so it may still be over in the same frame
  bool _isAfterDraw = false;

 private:
  friend class SequenceRun;
  friend class Sequencer;
  void Suspend(SequenceRun& run, std::coroutine_handle<> waiting);
};

// A sequence that has not been started. Dropping it does nothing.
class [[nodiscard]] Sequence {
 public:
  struct promise_type {
    SequenceRun* run = nullptr;
    std::coroutine_handle<> outer;
    std::exception_ptr error;

    struct Final {
      bool await_ready() const noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> ended) noexcept {
        return ended.promise().outer ? ended.promise().outer : std::noop_coroutine();
      }
      void await_resume() const noexcept {}
    };
    Sequence get_return_object() { return Sequence(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    Final final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { error = std::current_exception(); }
    static void* operator new(std::size_t size);  // from a pool
    static void operator delete(void* frame, std::size_t size);
  };

  Sequence() = default;
  Sequence(Sequence&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
  Sequence& operator=(Sequence&& other) noexcept {
    std::swap(_frame, other._frame);
    return *this;
  }
  ~Sequence() {
    if (_frame) _frame.destroy();
  }

  // Nesting.
  bool await_ready() const { return !_frame; }
  std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> outer) {
    _frame.promise().run = outer.promise().run;
    _frame.promise().outer = outer;
    return _frame;
  }
  void await_resume() const {
    if (_frame && _frame.promise().error) std::rethrow_exception(_frame.promise().error);
  }

 private:
  friend class SequenceRun;
  explicit Sequence(std::coroutine_handle<promise_type> frame) : _frame(frame) {}
  std::coroutine_handle<promise_type> _frame;
};

// A started sequence. The handle may be dropped or outlive it. Inside a sequence, `bool ended = co_await handle`
// goes on when that one ended (true) or was stopped (false).
class SequenceHandle {
 public:
  SequenceHandle() = default;
  SequenceHandle(const SequenceHandle& other);
  SequenceHandle(SequenceHandle&& other) noexcept : _run(std::exchange(other._run, nullptr)) {}
  SequenceHandle& operator=(SequenceHandle other) noexcept {
    std::swap(_run, other._run);
    return *this;
  }
  ~SequenceHandle();

  bool IsRunning() const;
  bool WasStopped() const;
  // Its frames are gone and their guards have run when this returns; one that is running right now goes on
  // to its next wait. Stopping an ended one does nothing.
  void Stop();
  // Stops this one and starts the next in its place.
  void Restart(Component& owner, Sequence next);

  struct Awaiter final : Waiter {
    explicit Awaiter(SequenceRun* awaited) : run(awaited) { _isSignal = true; }
    SequenceRun* run;
    bool await_ready() const;
    bool IsOver(const Clock&) override { return await_ready(); }
    bool await_resume() const;
  };
  Awaiter operator co_await() const { return Awaiter(_run); }

 private:
  friend class SequenceRun;
  explicit SequenceHandle(SequenceRun* run);
  SequenceRun* _run = nullptr;
};

// --- waits ------------------------------------------------------------------------------------------

// One frame; gives the game time that it took.
struct NextFrame final : Waiter {
  bool IsOver(const Clock& clock) override;
  float await_resume() const { return _delta; }

 private:
  float _delta = 0;
};

// Game time. Ends in the first frame whose clock has reached the end; 0 takes one frame.
struct Seconds final : Waiter {
  explicit Seconds(double seconds) : _end(seconds) {}
  void Begin(const Clock& clock) override;
  bool IsOver(const Clock& clock) override;

 private:
  double _end;
};

// The same, whatever the time scale.
struct RealSeconds final : Waiter {
  explicit RealSeconds(double seconds) : _end(seconds) {}
  void Begin(const Clock& clock) override;
  bool IsOver(const Clock& clock) override;

 private:
  double _end;
};

// Until the condition holds, tested each frame. Goes on at once where it holds already.
template <class Condition>
struct Until final : Waiter {
  explicit Until(Condition condition) : _condition(std::move(condition)) {}
  bool await_ready() { return _condition(); }
  bool IsOver(const Clock&) override { return _condition(); }

 private:
  Condition _condition;
};

// Until this frame is drawn.
struct AfterDraw final : Waiter {
  AfterDraw() { _isAfterDraw = true; }
  bool IsOver(const Clock&) override { return true; }
};

// Calls `place` with 0 to 1 over some seconds of game time, the last time with exactly 1.
template <class Place>
Sequence Tween(float seconds, Place place) {
  for (float time = Time().delta; time < seconds; time += co_await NextFrame()) place(time / seconds);
  place(1.0f);
}

// A call that can be put off again with `Restart` and called off with `Stop`.
template <class Call>
Sequence After(double seconds, Call call) {
  co_await Seconds(seconds);
  call();
}

namespace detail {

// What a coroutine may take: values that live in its frame. Its own component comes by reference.
template <class T>
constexpr bool outlivesWaits = !std::is_reference_v<T> && !std::is_same_v<std::remove_cv_t<T>, std::string_view>;
template <class T>
constexpr bool isLambda = !requires { sizeof(T); };  // the only class that isn't finished inside its own function

template <class First, class... Rest>
struct CoroutineRules {
  static_assert(!isLambda<std::remove_cvref_t<First>>,
                "the captures of a lambda are gone after its first wait: write a function with parameters");
  static_assert(!std::is_same_v<std::remove_cvref_t<First>, std::string_view> && (outlivesWaits<Rest> && ...),
                "a coroutine takes its parameters by value: texts as std::string, objects as Ref");
};

}  // namespace detail
}  // namespace engine

template <class First, class... Rest>
struct std::coroutine_traits<engine::Sequence, First, Rest...> : engine::detail::CoroutineRules<First, Rest...> {
  using promise_type = engine::Sequence::promise_type;
};
