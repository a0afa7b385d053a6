#pragma once
// What other threads leave to the one that runs the server.

#include <condition_variable>
#include <functional>
#include <mutex>
#include <vector>

namespace server {

class Tasks {
 public:
  void Post(std::function<void()> task) {
    std::scoped_lock guard(_lock);
    _tasks.push_back(std::move(task));
    _came.notify_one();
  }
  // In the order in which they came; waits for the first one.
  std::vector<std::function<void()>> Take(std::chrono::milliseconds atMost) {
    std::unique_lock guard(_lock);
    _came.wait_for(guard, atMost, [this] { return !_tasks.empty(); });
    return std::exchange(_tasks, {});
  }

 private:
  std::mutex _lock;
  std::condition_variable _came;
  std::vector<std::function<void()>> _tasks;
};

}  // namespace server
