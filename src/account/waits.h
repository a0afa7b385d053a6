#pragma once
// All that the service is waiting for. When it stops, whoever waits ends there and never sees it again.

#include <vector>

#include "engine/objects/task.h"

namespace account {

class Waits {
 public:
  Waits() = default;
  Waits(const Waits&) = delete;
  ~Waits() {
    for (engine::AnyTask& task : std::exchange(_tasks, {})) task.Cancel();
  }

  template <class T>
  engine::Task<T> For(engine::Task<T> task) {
    std::erase_if(_tasks, [](const engine::AnyTask& earlier) { return earlier.IsOver(); });
    _tasks.push_back(task);
    return task;
  }

 private:
  std::vector<engine::AnyTask> _tasks;
};

}  // namespace account
