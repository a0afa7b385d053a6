// Two players go on playing while others try to stop the server. It is a program of its own, so that its memory and its
// time can be counted; waits are told in seconds of its processor, which are the same on a busy machine.

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <time.h>

#include <atomic>
#include <boost/asio.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <filesystem>
#include <thread>

#include "base/encoding.h"
#include "base/files.h"
#include "base/text.h"
#include "clients.h"
#include "robot_player.h"
#include "server/host/host.h"
#include "web/http.h"
#include "web/inbox.h"
#include "web/socket.h"

extern char** environ;

#if __has_feature(address_sanitizer)
// The checks of types open a pipe now and then. Where a server has no file left, they would take that for a fault of
// its own and end it.
extern "C" int pipe(int ends[2]) noexcept {
  rlimit limit{};
  getrlimit(RLIMIT_NOFILE, &limit);
  rlimit lifted{limit.rlim_max, limit.rlim_max};
  setrlimit(RLIMIT_NOFILE, &lifted);
  int result = pipe2(ends, 0);
  setrlimit(RLIMIT_NOFILE, &limit);
  return result;
}
#endif

namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using namespace std::chrono_literals;

constexpr const char* folderVariable = "QUENVALE_BESIEGED";
#if __has_feature(address_sanitizer)
constexpr double slowness = 8;  // of a build with checks
#else
constexpr double slowness = 1;
#endif

struct Ports {
  int game = 0, pool = 0;
  FIELDS(Ports, game, pool)
};

struct Besieged {
  std::filesystem::path folder = [] {
    std::string name = std::filesystem::temp_directory_path() / "quenvale_siege_XXXXXX";
    REQUIRE(mkdtemp(name.data()));
    return name;
  }();
  pid_t process = 0;
  clockid_t processor = 0;
  Ports ports;

  Besieged() {
    setenv(folderVariable, folder.c_str(), 1);
    setenv("ASAN_OPTIONS", "quarantine_size_mb=4", 0);  // else what is freed is kept for a while
    std::string program = std::filesystem::read_symlink("/proc/self/exe");
    const char* arguments[] = {program.c_str(), "-ns", "-m", "-tc=own process: besieged server", nullptr};
    posix_spawn_file_actions_t quietly;
    posix_spawn_file_actions_init(&quietly);
    for (int output : {STDOUT_FILENO, STDERR_FILENO})
      posix_spawn_file_actions_addopen(&quietly, output, "/dev/null", O_WRONLY, 0);
    REQUIRE(posix_spawn(&process, program.c_str(), &quietly, nullptr, const_cast<char**>(arguments), environ) == 0);
    posix_spawn_file_actions_destroy(&quietly);
    REQUIRE(clock_getcpuclockid(process, &processor) == 0);
    while (ports.pool == 0) {
      REQUIRE(IsAlive());
      std::this_thread::sleep_for(10ms);
      base::ParseJson(base::ReadFile(folder / "ports.json").value_or("{}"), ports);
    }
  }
  ~Besieged() {
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    std::filesystem::remove_all(folder);
  }
  bool IsAlive() const { return waitpid(process, nullptr, WNOHANG) == 0; }
  double SecondsUsed() const {
    timespec used{};
    clock_gettime(processor, &used);
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) * 1e-9;
  }
  double Megabytes() const {
    std::string pages = base::ReadFile("/proc/" + std::to_string(process) + "/statm").value_or("0 0");
    return std::stod(pages.substr(pages.find(' '))) * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1 << 20);
  }
  double MegabytesStored() const {
    double bytes = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder)) bytes += static_cast<double>(file.file_size());
    return bytes / (1 << 20);
  }
  void Limit(__rlimit_resource resource, rlim_t most) const {
    rlimit limit{};
    prlimit(process, resource, nullptr, &limit);
    limit.rlim_cur = std::min(most, limit.rlim_max);
    REQUIRE(prlimit(process, resource, &limit, nullptr) == 0);
  }
};

struct Account {
  std::string userId, token;
};

// Somebody who means no good: he says what he wants, and reads nothing.
class Attacker {
 public:
  Attacker(const Besieged& server, const Account& account) : _socket(_io) {
    _socket.next_layer().connect({asio::ip::address_v4::loopback(), static_cast<unsigned short>(server.ports.game)});
    _socket.handshake("127.0.0.1", "/?token=" + base::PercentEncode(account.token) + "&device=x");
  }
  void Say(const std::string& message) { _socket.write(asio::buffer(message)); }
  void Begin(const std::string& message) { _socket.write_some(false, asio::buffer(message)); }

 private:
  asio::io_context _io;
  boost::beast::websocket::stream<tcp::socket> _socket;
};

class Siege {
 public:
  Besieged server;
  int turns = 0, matches = 0;
  double longestWait = 0;

  Siege() {
    for (Account& account : _accounts) {
      account = SignUp();
      Attacker(server, account).Say(R"({"action":"guestSetup"})");  // who has no name isn't let into a match
    }
    _enemy = SignUp();
    OpenDoorToWitness();
    for (int before = matches; matches < before + 1;) Live();  // what the first match takes is not counted
    _megabytesBefore = server.Megabytes();
  }

  double Growth() const { return server.Megabytes() - _megabytesBefore; }

  Account SignUp() {
    std::string email = "guest-" + std::to_string(++_guests) + "@guest.quenvale.example";
    Json user = Ask("SignUp", {{"Username", email}, {"Password", "Passw0rd!"}});
    Json tokens =
        Ask("InitiateAuth", {{"AuthFlow", "USER_PASSWORD_AUTH"},
                             {"AuthParameters", Json::Object({{"USERNAME", email}, {"PASSWORD", "Passw0rd!"}})}});
    return {std::string(user["UserSub"].Text()), std::string(tokens["AuthenticationResult"]["IdToken"].Text())};
  }

  // Missing when nobody answers.
  Json Ask(std::string_view operation, std::vector<Json::Member> keys) {
    std::optional<web::HttpAnswer> answer;
    Post(operation, Json::Object(std::move(keys)).Write(), [&](const web::HttpAnswer& came) { answer = came; });
    while (!answer) Live();
    return Json::Parse(answer->body).value_or(Json());
  }
  void Post(std::string_view operation, std::string body, web::HttpClient::Handler handler) {
    _http.Send({.url = "http://127.0.0.1:" + std::to_string(server.ports.pool) + "/",
                .headers = {{"X-Amz-Target", "AWSCognitoIdentityProviderService." + std::string(operation)}},
                .body = std::move(body)},
               std::move(handler));
  }

  // As many messages as are taken within two seconds, from somebody who comes again whenever he is thrown out, or for
  // each of them.
  void Attack(int count, const std::function<std::string(int)>& message, bool comesAnew = false) {
    constexpr auto longest = 2s;
    std::atomic<bool> isOver = false;
    std::jthread attack([&] {
      auto end = std::chrono::steady_clock::now() + longest;
      for (int said = 0; said < count && std::chrono::steady_clock::now() < end;) try {
          Attacker attacker(server, _enemy);
          do attacker.Say(message(said++));
          while (!comesAnew && said < count && std::chrono::steady_clock::now() < end);
        } catch (const std::exception&) { std::this_thread::sleep_for(20ms); }
      isOver = true;
    });
    while (!isOver) Live();
  }

  // Somebody begins a message, comes anew, and so on.
  void BeginMessages(int count) {
    std::vector<std::unique_ptr<Attacker>> attackers;
    for (int i = 0; i < count; ++i, Live()) try {
        attackers.push_back(std::make_unique<Attacker>(server, _enemy));
        for (int part = 0; part < 60; ++part) attackers.back()->Begin(std::string(64 << 10, 'x'));
      } catch (const std::exception&) {}  // thrown out
    CHECK(Growth() < 50);
  }

  void AskPool(int count, const std::function<std::string(int)>& question) {
    int refused = 0;
    for (int i = 0; i < count; ++i)
      Post("InitiateAuth", question(i), [&](const web::HttpAnswer& answer) { refused += !answer.IsSuccess(); });
    while (refused < count) Live();
  }

  void PlayOn() {
    constexpr int some = 3;
    for (int before = turns; turns < before + some;) Live();
  }

  void Live() {
    std::this_thread::sleep_for(2ms);
    if (!server.IsAlive()) FAIL("the server has given up");
    if (std::chrono::steady_clock::now() > _patienceEnds) FAIL("nobody can play any more");
    _http.Poll();
    if (_accounts[1].token.empty()) return;
    for (std::size_t i = 0; i < 2; ++i) {
      if (!_players[i])
        _players[i] = std::make_unique<RobotPlayer>(static_cast<int>(i), _accounts[i].userId, _accounts[i].token,
                                                    server.ports.game);
      int before = _players[i]->state.TurnNumber;
      _players[i]->Update();
      if (i == 0) turns += std::max(0, _players[i]->state.TurnNumber - before);
    }
    if (_players[0]->isDone && _players[1]->isDone) {
      ++matches;
      CHECK(_players[0]->winnerId == _players[1]->winnerId);
      for (auto& player : _players) player.reset();
    }
    Witness();
  }

 private:
  // Asks all the time, and notes how long he waits.
  void Witness() {
    if (!_witness) return;
    for (const auto& message : _heard->Take())
      if (message.bytes.find("currencyResult") != std::string::npos && _askedAt)
        longestWait = std::max(longestWait, server.SecondsUsed() - *std::exchange(_askedAt, std::nullopt));
    if (_heard->End()) OpenDoorToWitness();
    if (!_witness->IsOpen() || _askedAt) return;
    _askedAt = server.SecondsUsed();
    _witness->Send(R"({"action":"getCurrency"})");
  }
  void OpenDoorToWitness() {
    if (_witnessAccount.token.empty()) _witnessAccount = SignUp();
    _askedAt.reset();
    _heard = std::make_shared<web::SocketInbox>();
    _witness = std::make_unique<web::Socket>("ws://127.0.0.1:" + std::to_string(server.ports.game) +
                                                 "/?token=" + base::PercentEncode(_witnessAccount.token) + "&device=y",
                                             _heard);
  }

  base::LogCapture _logged;
  std::chrono::steady_clock::time_point _patienceEnds = std::chrono::steady_clock::now() + 10min;
  web::HttpClient _http;
  int _guests = 0;
  double _megabytesBefore = 0;
  Account _accounts[2], _witnessAccount, _enemy;
  std::unique_ptr<RobotPlayer> _players[2];
  std::shared_ptr<web::SocketInbox> _heard;
  std::unique_ptr<web::Socket> _witness;
  std::optional<double> _askedAt;
};

std::string Repeated(std::string_view part, int times) {
  std::string text;
  while (times-- > 0) text += part;
  return text;
}

}  // namespace

TEST_CASE("own process: besieged server" * doctest::skip()) {
  const char* folder = std::getenv(folderVariable);
  if (!folder) return;
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  signal(SIGXFSZ, SIG_IGN);
  server::Server server({.store = std::string(folder) + "/server.db", .passwordRounds = 1});
  server::Host host(server, {});
  base::WriteFile(std::string(folder) + "/ports.json", base::WriteJson(Ports{host.GamePort(), host.PoolPort()}));
  for (;;) host.Work(100ms);
}

TEST_CASE("while others do their worst two players go on, answers stay quick, and nothing fills up") {
  Siege siege;
  constexpr double mostMegabytes = 50, longestWait = 0.5 * slowness;
  auto check = [&](const std::string& attack) {
    CAPTURE(attack);
    siege.PlayOn();
    CHECK(siege.Growth() < mostMegabytes);
    CHECK(std::exchange(siege.longestWait, 0) < longestWait);
  };

  siege.Attack(20, [](int) { return R"({"action":"getAchievements","id":"")" + Repeated(",\"ID\":0", 36'000) + "}"; });
  check("keys in the wrong case");
  siege.Attack(1000, [](int) { return R"({"action":"ping","a":[0)" + Repeated(",0", 120'000) + "]}"; });
  check("long messages without a pause");
  siege.Attack(
      1000, [](int) { return R"({"action":"submitSprintResult","attempts":[{})" + Repeated(",{}", 80'000) + "]}"; },
      true);
  check("a new connection for each message");
  siege.Attack(300, [](int i) {
    return i % 2 ? R"({"action":"trackEvent","event":")" + std::string(250'000, 'x') + "\"}"
                 : R"({"action":"submitPuzzle","puzzle":{"PuzzleId":"p)" + std::to_string(i) +
                       R"(","GridWidth":3,"GridHeight":1,"WinConditions":[{"TargetPawnRef":")" +
                       std::string(230'000, 'x') + "\"}]}}";
  });
  check("endless texts to keep");
  siege.Attack(140, [made = 0](int) mutable {
    std::string deeds;
    for (int i = 0; i < 10'000; ++i)
      deeds += (i ? ",{\"PawnId\":\"" : "{\"PawnId\":\"") + std::to_string(made++) + "\"}";
    return R"({"action":"submitAction","gameId":"x","playerActions":{"Actions":[)" + deeds + "]}}";
  });
  check("made-up ids");
  siege.Attack(300, [](int) { return R"({"action":"getPublicPuzzles"})"; });
  check("answers that nobody reads");

  siege.BeginMessages(100);
  check("messages without an end");

  siege.AskPool(100, [](int i) {
    std::string name = std::to_string(i) + std::string(1'000'000, 'x');
    return R"({"AuthFlow":"USER_PASSWORD_AUTH","AuthParameters":{"USERNAME":")" + name + R"(","PASSWORD":"x"}})";
  });
  check("endless names");
  siege.AskPool(300, [](int) { return R"({"a":[0)" + Repeated(",0", 120'000) + "]}"; });
  check("long questions to the pool");

  siege.server.Limit(RLIMIT_FSIZE, 0);
  siege.Attack(20, [](int) { return R"({"action":"setLanguage","language":"de"})"; });
  siege.server.Limit(RLIMIT_FSIZE, RLIM_INFINITY);
  check("a full disk");

  constexpr int files = 100;
  siege.server.Limit(RLIMIT_NOFILE, files);
  asio::io_context io;
  std::vector<tcp::socket> silent;
  for (int i = 0; i < 2 * files; ++i)
    silent.emplace_back(io).connect(
        {asio::ip::address_v4::loopback(), static_cast<unsigned short>(siege.server.ports.game)});
  while (siege.SignUp().token.empty()) siege.Live();  // until somebody new gets in
  check("silent connections");
  CHECK(siege.server.MegabytesStored() < mostMegabytes);
}
