#pragma once
// How a server is run, as opposed to what it plays by (data.h).

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace server {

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

}  // namespace server
