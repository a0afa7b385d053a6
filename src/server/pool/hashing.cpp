/*
 * Queues password hashes and runs at most two at once on worker threads; each result goes back
 * through the post function, which calls the receiver and starts the next one.
 */
#include "server/pool/hashing.h"

namespace server {

void Hashing::Start(HashWanted what, Done done) {
  _waiting.push_back({std::move(what), std::move(done)});
  StartNext();
}

void Hashing::StartNext() {
  constexpr int atOnce = 2;
  if (_waiting.empty() || _running == atOnce) return;
  ++_running;
  auto task = std::make_shared<Task>(std::move(_waiting.front()));
  _waiting.pop_front();
  std::erase_if(_jobs, [](const auto& job) { return !job.IsRunning(); });
  _jobs.push_back(base::StartJob([this, task, post = _post](std::stop_token) {
    std::string hash = Stretch(task->what.password, task->what.salt, task->what.rounds);
    post([this, task, hash] {
      // Counted down in the posted work, not on the worker, so that counter and queue stay with
      // one thread.
      --_running;
      task->done(hash);
      StartNext();
    });
  }));
}

}  // namespace server
