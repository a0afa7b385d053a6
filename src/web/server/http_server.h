#pragma once
// HTTP requests answered on this machine, for stand-ins of outside services and for tests. They are short, and have to
// come in time.

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "web/server/listen.h"

namespace web {

struct HttpCall {
  std::string method, target, body;
  std::string caller;                          // his address
  std::map<std::string, std::string> headers;  // names in lower case
};

struct HttpReply {
  int status = 200;
  std::string body;
  std::map<std::string, std::string> headers = {{"Content-Type", "application/json"}};
};

class HttpServer {
 public:
  using Id = std::uint64_t;  // of a call, never used again

  class Listener {
   public:
    virtual ~Listener() = default;
    virtual void Called(Id id, const HttpCall& call) = 0;  // on the server's thread; waits for `Answer`
  };

  explicit HttpServer(Listener& listener, Listen listen = {});  // throws when the port is taken
  ~HttpServer();                                                // breaks off what is open; nothing is told any more
  int Port() const;

  // Any thread may call these, at once or later. Unknown ids and callers that are gone are let pass.
  void Answer(Id id, HttpReply reply);
  void BreakOff(Id id);

 private:
  class Impl;
  std::unique_ptr<Impl> _impl;
};

}  // namespace web
