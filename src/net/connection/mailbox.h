#pragma once
// What other threads leave for the main thread to do.

#include <deque>
#include <functional>
#include <mutex>

namespace net {

class Mailbox {
 public:
  using Task = std::function<void()>;

  void Post(Task task);  // from any thread

  // Does all that was there when it was called, in order. When a task throws, the rest waits for the next call.
  void Empty();

 private:
  std::mutex _lock;
  std::deque<Task> _posted;
  std::deque<Task> _taken;  // the main thread's own
};

}  // namespace net
