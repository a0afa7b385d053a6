// The game server for one machine. ./play --server starts it.

#include <csignal>
#include <iostream>

#include "base/files.h"
#include "base/text.h"
#include "server/host/host.h"

namespace {

constexpr std::string_view usage = R"(standin [OPTIONS]
  --dev          takes control commands on a port of its own, and lets clients decide matches
  --lan          lets phones in the local network play
  --store FILE   where players and matches are kept (server.db in the data folder)
  --port NUMBER  of the game; the user pool has the next one, control commands the one after it (7410)
  --script FILE  control commands to begin with, one a line
Control commands go to their port: curl -d help localhost:7412
)";

volatile std::sig_atomic_t isWanted = 1;

struct Options {
  server::Settings settings{.store = base::DataFolder() + "/server.db"};
  server::Host::Ports ports;
  std::string script;
};

std::optional<Options> Read(std::span<char*> words) {
  Options options;
  int port = 7410;
  for (std::size_t i = 1; i < words.size(); ++i) {
    std::string_view word = words[i];
    bool hasValue = i + 1 < words.size();
    if (word == "--dev") options.settings.isDev = true;
    else if (word == "--lan") options.ports.game.isOpenToNetwork = options.ports.pool.isOpenToNetwork = true;
    else if (word == "--store" && hasValue) options.settings.store = words[++i];
    else if (word == "--script" && hasValue) options.script = words[++i];
    else if (word == "--port" && hasValue) port = base::ParseNumber<int>(words[++i]).value_or(0);
    else return std::nullopt;
  }
  options.ports.game.port = port;
  options.ports.pool.port = port + 1;
  if (options.settings.isDev) options.ports.control = port + 2;
  options.settings.mail = [](const std::string& email, const std::string& code) {
    std::cout << "Mail to " << email << ": your code is " << code << std::endl;
  };
  return options;
}

void Run(const Options& options) {
  server::Server server(options.settings);
  server::Host host(server, options.ports);
  std::cout << "Game on port " << host.GamePort() << ", user pool on " << host.PoolPort();
  if (host.ControlPort()) std::cout << ", control on " << host.ControlPort();
  std::cout << std::endl;
  std::string script = options.script.empty() ? "" : base::ReadFile(options.script).value_or("");
  for (std::string_view line : base::Split(script, "\n"))
    if (std::string answer = line.empty() ? "" : server.Command(line); !answer.empty())
      std::cout << line << ": " << answer << std::endl;
  while (isWanted) host.Work(std::chrono::milliseconds(200));
}

}  // namespace

int main(int count, char** words) {
  std::signal(SIGINT, [](int) { isWanted = 0; });
  std::signal(SIGTERM, [](int) { isWanted = 0; });
  auto options = Read({words, static_cast<std::size_t>(count)});
  if (!options) {
    std::cout << usage;
    return 2;
  }
  try {
    Run(*options);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
