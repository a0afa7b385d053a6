#pragma once
// What other threads leave to the one that runs the server.

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>

namespace server {

class Tasks {
 public:
  void Post(std::function<void()> task) {
    std::scoped_lock guard(_lock);
    _tasks.push_back(std::move(task));
    _came.notify_one();
  }
  // The oldest one, as soon as there is one; none when nothing came.
  std::function<void()> Take(std::chrono::milliseconds atMost) {
    std::unique_lock guard(_lock);
    if (!_came.wait_for(guard, atMost, [this] { return !_tasks.empty(); })) return {};
    std::function<void()> task = std::move(_tasks.front());
    _tasks.pop_front();
    return task;
  }

 private:
  std::mutex _lock;
  std::condition_variable _came;
  std::deque<std::function<void()>> _tasks;
};

}  // namespace server
