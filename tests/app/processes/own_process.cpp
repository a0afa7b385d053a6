#include "app/processes/own_process.h"

#include <signal.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <time.h>
#include <unistd.h>

#include <thread>

namespace {

constexpr const char* folderVariable = "QUENVALE_OWN_PROCESS";
constexpr int lineOfChild = 3;
constexpr std::int64_t firstMoment = 1'906'545'600'000;

// Since the machine's start, which all processes count from.
double RealSeconds() {
  timespec now;
  clock_gettime(CLOCK_MONOTONIC, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

bool Write(int line, std::string text) {
  text += '\n';
  return send(line, text.data(), text.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(text.size());
}

}  // namespace

void LetPass(double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds / OwnProcess::Speed)); }

OwnProcess::OwnProcess(std::string role, std::filesystem::path folder)
    : _role(std::move(role)), _folder(std::move(folder)) {
  std::filesystem::create_directories(_folder);
  Start();
}

void OwnProcess::Start() {
  int ends[2];
  REQUIRE(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) == 0);
  std::string program = std::filesystem::read_symlink("/proc/self/exe"), filter = "-tc=own process: " + _role;
  _process = fork();
  REQUIRE(_process >= 0);
  if (_process == 0) {
    dup2(ends[1], lineOfChild);
    setenv(folderVariable, _folder.c_str(), 1);
    execl(program.c_str(), program.c_str(), "-ns", "-m", filter.c_str(), nullptr);
    _exit(1);
  }
  close(ends[1]);
  _line = ends[0];
}

void OwnProcess::Kill() {
  if (!_process) return;
  kill(_process, SIGKILL);
  waitpid(std::exchange(_process, 0), nullptr, 0);
  close(_line);
}

void OwnProcess::Freeze(bool isFrozen) { kill(_process, isFrozen ? SIGSTOP : SIGCONT); }

std::string OwnProcess::Ask(const std::string& question, std::source_location where) {
  constexpr timeval patience{.tv_sec = 60};
  setsockopt(_line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  std::string answer;
  char letter = 0;
  bool isHeard = Write(_line, question);
  while (isHeard && (isHeard = recv(_line, &letter, 1, 0) == 1) && letter != '\n') answer += letter;
  if (!isHeard) FAIL(where.file_name() << ":" << where.line() << " " << _role << " doesn't answer \"" << question << "\"");
  return answer;
}

void OwnProcess::Do(const std::string& script, std::source_location where) {
  std::string fault = Ask("do " + script, where);
  if (fault != "done") FAIL(where.file_name() << ":" << where.line() << " " << fault);
}

void OwnProcess::Until(const std::string& question, const std::string& answer, double seconds,
                       std::source_location where) {
  std::string last;
  for (double end = RealSeconds() + seconds / Speed; RealSeconds() < end; LetPass(0.2))
    if ((last = Ask(question, where)) == answer) return;
  FAIL(where.file_name() << ":" << where.line() << " " << _role << ": " << question << " is \"" << last << "\", not \""
                         << answer << "\"");
}

// --- in the process itself --------------------------------------------------------------------------------------

OwnLife::OwnLife() : _clock(firstMoment) { Pass(); }

std::filesystem::path OwnLife::Folder() {
  const char* folder = std::getenv(folderVariable);
  return folder ? folder : "";
}

double OwnLife::Pass() {
  double passed = RealSeconds() * OwnProcess::Speed - _shown;
  _shown += passed;
  _clock.Advance(passed);
  return passed;
}

void OwnLife::Live(const std::function<void(double)>& frame,
                   const std::function<std::string(const std::string&)>& answer) {
  std::string heard;
  for (;;) {
    frame(Pass());
    char letters[256];
    ssize_t count = recv(lineOfChild, letters, sizeof letters, MSG_DONTWAIT);
    if (count == 0) return;
    if (count > 0) heard.append(letters, static_cast<std::size_t>(count));
    for (std::size_t end; (end = heard.find('\n')) != heard.npos; heard.erase(0, end + 1))
      if (!Write(lineOfChild, answer(heard.substr(0, end)))) return;
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
}
