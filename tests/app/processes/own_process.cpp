/*
 * Runs further copies of the test program as server or player and lets them live on a time that
 * this process hands out. Both sides speak in lines over a socket pair: a question or a new moment
 * goes out, and one line comes back. LetPass moves all awake processes on together, while Do and
 * Until call it between their questions. In the child, OwnLife reads the starting moment, which
 * gets no answer, and Live then answers line by line.
 */
#include "app/processes/own_process.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <thread>
#include <vector>

#include "base/files.h"

namespace {

// Tells the child its folder; where it isn't set, OwnLife::Folder() is empty.
constexpr const char* folderVariable = "QUENVALE_OWN_PROCESS";
constexpr int lineOfChild = 3;
constexpr std::int64_t firstMoment = 1'906'545'600'000;
constexpr double step = 0.05;                          // seconds of theirs
// A step of 0.05 s takes at least 5 ms, so their time runs at most ten times as fast as ours.
constexpr auto shortestStep = std::chrono::milliseconds(5);  // ours: what they send each other needs a moment, too
constexpr std::string_view timeWord = "time ";

double now = 0;
// Plain pointers, so an OwnProcess must stay at its address from Start() to Kill().
std::vector<OwnProcess*> running;

bool Write(int line, std::string text) {
  text += '\n';
  // Without MSG_NOSIGNAL, writing to a dead process would end this one by SIGPIPE instead of
  // returning false.
  return send(line, text.data(), text.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(text.size());
}

std::optional<std::string> Read(int line) {
  std::string text;
  // Reads byte by byte, so that nothing of a following line is swallowed. A closed line and a
  // timeout both give nullopt.
  for (char letter; recv(line, &letter, 1, 0) == 1; text += letter)
    if (letter == '\n') return text;
  return std::nullopt;
}

}  // namespace

void LetPass(double seconds) {
  // Time passes in whole steps: from 0, LetPass(0.12) ends at 0.15.
  for (double end = now + seconds; now < end;) {
    auto soonest = std::chrono::steady_clock::now() + shortestStep;
    now += step;
    std::vector<OwnProcess*> awake;
    std::ranges::copy_if(running, std::back_inserter(awake), [](OwnProcess* one) { return !one->_isFrozen; });
    // All are told before any is heard, so that they live through the step side by side and can
    // answer each other. Frozen ones are skipped, as waiting for them would block.
    for (OwnProcess* one : awake) one->Say(std::string(timeWord) + std::to_string(now));
    for (OwnProcess* one : awake) one->Hear(std::source_location::current());
    std::this_thread::sleep_until(soonest);
  }
}

OwnProcess::OwnProcess(std::string role, std::filesystem::path folder)
    : _role(std::move(role)), _folder(std::move(folder)) {
  std::filesystem::create_directories(_folder);
  Start();
}

void OwnProcess::Start() {
  int ends[2];
  REQUIRE(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) == 0);
  // The child is this same program, narrowed by doctest's filter to the test case that plays the
  // role.
  std::string program = std::filesystem::read_symlink("/proc/self/exe"), filter = "-tc=own process: " + _role;
  std::string log = LogFile();
  _process = fork();
  REQUIRE(_process >= 0);
  if (_process == 0) {
    int written = open(log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    for (int output : {STDOUT_FILENO, STDERR_FILENO}) dup2(written, output);
    // The copy made by dup2 survives execl, while the original ends are closed there by
    // SOCK_CLOEXEC.
    dup2(ends[1], lineOfChild);
    setenv(folderVariable, _folder.c_str(), 1);
    execl(program.c_str(), program.c_str(), "-ns", "-m", filter.c_str(), nullptr);
    // Reached when execl fails. _exit skips the exit handlers and buffers inherited from the
    // parent.
    _exit(1);
  }
  // With this copy left open, the death of the child would never show as the end of the line.
  close(ends[1]);
  _line = ends[0];
  constexpr timeval patience{.tv_sec = 240};  // only for what never ends
  setsockopt(_line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  running.push_back(this);
  Say(std::to_string(now));
}

void OwnProcess::Kill() {
  if (!_process) return;
  // Taken off the list first, so that LetPass no longer speaks to it. A second Kill() finds
  // _process at 0 and does nothing.
  std::erase(running, this);
  kill(_process, SIGKILL);
  waitpid(std::exchange(_process, 0), nullptr, 0);
  close(_line);
  _isFrozen = false;
}

void OwnProcess::Freeze(bool isFrozen) {
  _isFrozen = isFrozen;
  kill(_process, isFrozen ? SIGSTOP : SIGCONT);
}

void OwnProcess::Say(const std::string& line) {
  _said = line;
  // A failed write isn't reported here; the Hear() that follows gets no answer and names the line
  // just said.
  Write(_line, line);
}

std::string OwnProcess::Hear(std::source_location where) {
  std::optional<std::string> answer = Read(_line);
  if (!answer)
    FAIL(std::string(where.file_name()) << ":" << where.line() << " " << _role << " doesn't answer \"" << _said
                                        << "\"");
  return *answer;
}

std::string OwnProcess::Ask(const std::string& question, std::source_location where) {
  Say(question);
  return Hear(where);
}

void OwnProcess::Do(const std::string& script, std::source_location where) {
  std::string state = Ask("do " + script, where);
  // A script that waits needs time to go on, so a step passes between the questions.
  for (; state == "busy"; state = Ask("done", where)) LetPass(step);
  if (state != "done") FAIL(std::string(where.file_name()) << ":" << where.line() << " " << _role << ": " << state);
}

void OwnProcess::Until(const std::string& question, const std::string& answer, double seconds,
                       std::source_location where) {
  std::string last;
  // Asks at once and then every 0.1 s of their time, so 20 s allow about 200 questions.
  for (double end = now + seconds; now < end; LetPass(2 * step))
    if ((last = Ask(question, where)) == answer) return;
  FAIL(std::string(where.file_name()) << ":" << where.line() << " " << _role << ": " << question << " is \"" << last
                                      << "\", not \"" << answer << "\"; its log ends with\n"
                                      << LastWords());
}

std::string OwnProcess::LastWords() const {
  constexpr std::size_t some = 2000;
  std::string log = base::ReadFile(LogFile()).value_or("");
  // A log shorter than 2000 bytes is returned whole, as the start then becomes 0.
  return log.substr(log.size() - std::min(log.size(), some));
}

// --- in the process itself --------------------------------------------------------------------------------------

OwnLife::OwnLife() : _clock(firstMoment) { PassUntil(Read(lineOfChild).value_or("0")); }

std::filesystem::path OwnLife::Folder() {
  const char* folder = std::getenv(folderVariable);
  return folder ? folder : "";
}

double OwnLife::PassUntil(const std::string& moment) {
  // Moments are absolute, so a process that was frozen or started late catches up in one go: at
  // 1.5, hearing "4" passes 2.5 s.
  double passed = std::stod(moment) - _now;
  _now += passed;
  _clock.Advance(passed);
  return passed;
}

void OwnLife::Live(const std::function<void(double)>& frame,
                   const std::function<std::string(const std::string&)>& answer) {
  // Ends when the parent closes the line or dies, so no child outlives it for long.
  while (std::optional<std::string> heard = Read(lineOfChild)) {
    std::string said;
    // A moment is answered with an empty line once the frame is done; that is what LetPass waits
    // for.
    if (heard->starts_with(timeWord)) frame(PassUntil(heard->substr(timeWord.size())));
    else said = answer(*heard);
    if (!Write(lineOfChild, said)) return;
  }
}
