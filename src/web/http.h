#pragma once
// HTTPS requests. They run on a thread of their own; answers wait until `Poll` hands them over.

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "web/address.h"

namespace web {

struct HttpRequest {
  std::string url;
  std::vector<std::pair<std::string, std::string>> headers;
  std::optional<std::string> body;  // posted when set
  double seconds = 15;              // for the whole exchange
  std::size_t maxBytes = 64 << 20;  // a longer answer is given up
  bool isShared = false;            // joins a running shared request to the same address
};

struct HttpAnswer {
  int status = 0;     // none when no answer came
  std::string body;   // of refusals, too
  std::string error;  // why no answer came

  bool Arrived() const { return status != 0; }
  bool IsSuccess() const { return status >= 200 && status < 300; }
};

class HttpClient {
 public:
  using Ticket = std::uint64_t;
  using Handler = std::function<void(const HttpAnswer&)>;

  explicit HttpClient(Trust trust = {});
  ~HttpClient();  // gives up what runs; no handler is called any more
  HttpClient(const HttpClient&) = delete;

  Ticket Send(HttpRequest request, Handler handler);
  void Cancel(Ticket ticket);  // its handler is not called any more
  void Poll();  // calls the handlers of all answers that have come; they may do anything with the client

 private:
  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace web
