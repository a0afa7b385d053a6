#pragma once
// The game server for one machine, in place of the real one: real rules and real state. Texts go in and packets come
// out, whoever carries them, so tests need neither sockets nor waiting:
//
//   server::Server server({.startTime = 0, .thinksAtOnce = true});
//   server.Open(1, "/?token=" + token + "&device=test");
//   server.Receive(1, R"({"action":"joinGame"})");
//   server.Advance(10'000);
//   for (const server::Packet& packet : server.Take()) ...
//
// It runs on one thread, that of its calls.

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "server/connections/packet.h"
#include "server/tasks.h"

namespace base {
class Json;
}

namespace server {

// How a server is run, as opposed to what it plays by (data.h).
struct Settings {
  std::string store = ":memory:";  // the file that keeps everything
  std::string data = "assets/server";
  bool isDev = false;  // takes control commands and debugging requests
  // Delivers codes, which nobody else may read.
  std::function<void(const std::string& email, const std::string& code)> mail;

  // Tests: time stands still but for `Advance`, bots answer before the next call returns, and matches repeat.
  std::optional<std::int64_t> startTime;
  bool thinksAtOnce = false;
  std::optional<std::uint64_t> seed;
  int passwordRounds = 210'000;
};

struct HashWanted;
struct PoolQuestion;

class Server {
 public:
  static constexpr std::size_t longestMessage = 256 << 10;

  explicit Server(Settings settings = {});
  ~Server();

  // Whose token it is that somebody knocks with; none for one that isn't sound. Any thread may ask.
  std::string AccountIn(std::string_view target) const;
  // Somebody knocks: 101 lets him in, anything else is the refusal's status.
  int Open(ConnectionId id, std::string_view target);
  void Receive(ConnectionId id, std::string_view text);
  void Closed(ConnectionId id);

  std::vector<Packet> Take() { return std::exchange(_outgoing, {}); }  // all that is to go out, in order

  struct Answer {
    int status = 200;  // 0: no answer at all
    std::string body;
  };
  Answer AskPool(std::string_view target, std::string_view body);  // "AWSCognitoIdentityProviderService.SignUp"
  // The same for somebody in the network: passwords are hashed on other threads, and the answer comes when they are.
  void AskPool(std::string_view target, std::string_view body, std::string caller,
               std::function<void(const Answer&)> reply);
  std::string Command(std::string_view line);  // see control.h

  void Advance(std::int64_t milliseconds);
  // For a clock that runs by itself: does what is due and one thing that was posted, and waits for that a while.
  void Work(std::chrono::milliseconds atMost);
  std::shared_ptr<Tasks> tasks = std::make_shared<Tasks>();

 private:
  enum class Outcome { Done, Ignored, Failed };
  template <class What>
  Outcome Carry(const std::string& subject, What what);
  void DoTasks();
  void Hear(ConnectionId id, const std::string& action, const base::Json& message);
  void Apologize(ConnectionId id, const base::Json& message);
  void ResumeThoseBehind();
  std::optional<HashWanted> TryToAnswer(const PoolQuestion& question, Answer& answer);  // or what is missing for that
  void AnswerLater(std::shared_ptr<PoolQuestion> question, std::function<void(const Answer&)> reply);

  struct Parts;
  std::unique_ptr<Parts> _parts;
  bool _isDev;
  bool _isAtTasks = false;
  std::vector<Packet> _outgoing;
};

}  // namespace server
