/*
 * Queues tasks from any thread and runs them in order on the thread that calls Empty.
 */
#include "net/connection/mailbox.h"

namespace net {

void Mailbox::Post(Task task) {
  std::scoped_lock lock(_lock);
  _posted.push_back(std::move(task));
}

void Mailbox::Empty() {
  {
    // Held just for the move, so a running task can Post without a deadlock; its task waits for
    // the next call.
    std::scoped_lock lock(_lock);
    std::ranges::move(_posted, std::back_inserter(_taken));
    _posted.clear();
  }
  while (!_taken.empty()) {
    Task task = std::move(_taken.front());
    // Removed before it runs, so a task that throws isn't repeated.
    _taken.pop_front();
    task();
  }
}

}  // namespace net
