#pragma once
// Hashes passwords on other threads, a few at a time: bots want to think, too.

#include <deque>

#include "base/worker.h"
#include "server/pool/user_pool.h"

namespace server {

class Hashing {
 public:
  using Post = std::function<void(std::function<void()>)>;  // hands work to the thread that runs the server
  using Done = std::function<void(std::string hash)>;

  explicit Hashing(Post post) : _post(std::move(post)) {}
  bool IsFull() const { return _waiting.size() >= 50; }
  void Start(HashWanted what, Done done);

 private:
  struct Task {
    HashWanted what;
    Done done;
  };
  void StartNext();

  Post _post;
  std::deque<Task> _waiting;
  int _running = 0;
  std::vector<base::Job<std::monostate>> _jobs;
};

}  // namespace server
