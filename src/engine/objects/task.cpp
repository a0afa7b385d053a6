/*
 * Brings the ends of tasks to the main thread and to whoever waits there. An End from another
 * thread posts itself through OnMainThread, and RunMainThreadCalls runs what was posted, then
 * counts down the timers behind Delay and Within. Timers are kept without the lock, so they belong
 * to the main thread.
 */
#include "engine/objects/task.h"

#include <mutex>
#include <thread>

#include "base/log.h"
#include "engine/objects/callbacks.h"

namespace engine {
namespace {

const std::thread::id mainThread = std::this_thread::get_id();

struct Timer {
  double left;
  TaskSource<> source;
};

struct Queue {
  std::mutex mutex;
  std::vector<std::function<void()>> calls;  // under the mutex
  std::vector<Timer> timers;
};
Queue& MainQueue() {
  // Never destroyed, so it can still be used while other statics are torn down.
  static Queue& queue = *new Queue;
  return queue;
}

void Call(const std::function<void()>& call) {
  try {
    call();
  } catch (...) { base::LogError("After a task: " + WhatOf(std::current_exception())); }
}

}  // namespace

void OnMainThread(std::function<void()> call) {
  Queue& queue = MainQueue();
  std::scoped_lock lock(queue.mutex);
  queue.calls.push_back(std::move(call));
}

void RunMainThreadCalls(double realSeconds) {
  Queue& queue = MainQueue();
  std::vector<std::function<void()>> calls;
  {
    std::scoped_lock lock(queue.mutex);
    // Swapped out so that the calls run without the lock: one may post another, which then waits
    // for the next round.
    calls.swap(queue.calls);
  }
  for (const auto& call : calls) Call(call);
  for (std::size_t i = 0; i < queue.timers.size(); ++i) {
    queue.timers[i].left -= realSeconds;
    // Completing runs callbacks that may call Delay and move the vector's elements, hence the
    // index and the copied source.
    if (queue.timers[i].left <= 0) TaskSource(queue.timers[i].source).Complete();
  }
  std::erase_if(queue.timers, [](const Timer& timer) { return timer.left <= 0 || !timer.source.IsWanted(); });
}

Task<> Delay(double seconds) {
  TaskSource<> source;
  MainQueue().timers.push_back({seconds, source});
  return source.GetTask();
}

Task<bool> Within(AnyTask task, double seconds) {
  TaskSource<bool> inTime;
  Task<> delay = Delay(seconds);
  delay.Then([inTime, delay] {
    // Cancelling the delay also lands here, so IsDone tells time running out from a cancel.
    if (delay.IsDone()) inTime.Complete(false);
  });
  task.Then([inTime, delay]() mutable {
    inTime.Complete(true);
    delay.Cancel();
  });
  return inTime.GetTask();
}

void AnyTask::Then(std::function<void()> call) const {
  if (IsOver()) return call();
  _state->then.push_back(std::move(call));
}

namespace detail {

TaskState::~TaskState() {
  if (is == Failed && !isErrorSeen) base::LogError("A task failed: " + WhatOf(error));
}

void TaskState::End(Is how, std::exception_ptr fault) {
  // The posted call shares ownership, which keeps the state alive until the main thread gets to
  // it.
  if (std::this_thread::get_id() != mainThread)
    return OnMainThread([self = shared_from_this(), how, fault] { self->End(how, fault); });
  if (is != Pending) return;
  is = how;
  error = fault;
  // Taking the list out also frees what its calls hold, such as the delay that Within captures in
  // its own callback.
  for (const auto& call : std::exchange(then, {})) Call(call);
}

TaskState::Is HowItEnded(std::exception_ptr error) {
  // An exception_ptr shows its type only when rethrown. A coroutine left by TaskCancelled thus
  // ends as cancelled, not failed.
  try {
    std::rethrow_exception(error);
  } catch (const TaskCancelled&) { return TaskState::Cancelled; } catch (...) {
    return TaskState::Failed;
  }
}

void TaskState::Throw() {
  if (is != Failed) throw TaskCancelled();
  isErrorSeen = true;
  std::rethrow_exception(error);
}

}  // namespace detail
}  // namespace engine
