#pragma once
// Programs of their own, which a test can kill and freeze: the server, and players in front of theirs. Time passes for
// all of them alike, also for who is frozen or dead, and only while the test lets it: no machine is too slow for them.
//
//   OwnProcess server("server", folder), ann("player", folder / "ann");
//   ann.Do("click Play; wait 0.5");
//   ann.Until("scene", "Game");
//   ann.Ask("photograph /tmp/ann.png");    to look at while writing a test

#include <doctest/doctest.h>

#include <filesystem>
#include <functional>
#include <source_location>

#include "base/clock.h"

class OwnProcess {
 public:
  OwnProcess(std::string role, std::filesystem::path folder);
  ~OwnProcess() { Kill(); }
  OwnProcess(const OwnProcess&) = delete;

  void Start();
  void Kill();  // without a goodbye; its files stay
  void Freeze(bool isFrozen);

  std::string Ask(const std::string& question, std::source_location where = std::source_location::current());
  void Do(const std::string& script, std::source_location where = std::source_location::current());
  bool Shows(const std::string& text) { return Ask("shows " + text) == "yes"; }
  // Until the answer to a question is this one, or for so many seconds of theirs.
  void Until(const std::string& question, const std::string& answer, double seconds = 90,
             std::source_location where = std::source_location::current());

 private:
  friend void LetPass(double seconds);
  void Say(const std::string& line);
  std::string Hear(std::source_location where);
  std::string LogFile() const { return _folder / (_role + ".log"); }
  std::string LastWords() const;

  std::string _role, _said;
  std::filesystem::path _folder;
  int _process = 0, _line = -1;
  bool _isFrozen = false;
};

void LetPass(double seconds);

// What such a program does.
class OwnLife {
 public:
  OwnLife();
  static std::filesystem::path Folder();  // empty when a test runs as one of many
  // Lets time pass and answers, until nobody asks any more.
  void Live(const std::function<void(double seconds)>& frame,
            const std::function<std::string(const std::string& question)>& answer);

 private:
  double PassUntil(const std::string& moment);
  base::FakeClock _clock;
  double _now = 0;
};
