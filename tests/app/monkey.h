#pragma once
// A player without a plan, who waits for nothing: it clicks what can be clicked, drags, scrolls, types and presses
// Escape. The same seed does the same again.
//
//   Monkey monkey(game, 7);
//   monkey.Sometimes(50, "gets gold", [&] { game.standIn.Command("grant Ann gold 500"); });
//   monkey.Play(300);
//   CHECK(monkey.Errors() == "");
//
// A crash leaves no time for a report: with MONKEY_TRACE in the environment every move is printed before it is made.
// It can do no harm: a `RunningGame` goes on when it is told to quit, and opens no browser.

#include <map>

#include "app/running_game.h"
#include "base/random.h"

class Monkey {
 public:
  Monkey(RunningGame& game, std::uint64_t seed);
  ~Monkey();
  Monkey(const Monkey&) = delete;

  void Sometimes(int onceInMoves, std::string name, std::function<void()> deed);
  void Move();  // one, and a short wait
  void Play(int moves);
  // Opens what it knows least there, closes it again, and changes what also hidden things follow: language and size.
  void Peek(const engine::Object* into = nullptr);

  void Excuse(std::string partOfError) { _excused.push_back(std::move(partOfError)); }
  const std::string& Errors() const { return _errors; }  // that were logged, each with the move before it

  static void ChangeLanguage(base::Random& random);
  static void DropConnection(RunningGame& game, const std::string& player = "Ann");  // with the next message to him

  base::Random random;

 private:
  struct Habit {
    int onceInMoves;
    std::string name;
    std::function<void()> deed;
  };
  struct Target {
    std::string path;
    base::Vec2 place;
  };

  void UseHands();
  void Point(const std::string& verb, const std::string& more = {});
  void Type();
  void Do(const std::string& script, const std::string& target = {});
  void Announce(std::string move);
  void Hear(base::LogLevel level, std::string_view line);

  std::vector<Target> Reachable(const engine::Object* within = nullptr);
  Target ChooseTarget();
  base::Vec2 Anywhere();

  RunningGame& _game;
  std::vector<Habit> _habits;
  std::map<std::string, int> _visits;  // by path
  std::vector<std::string> _excused;
  std::string _move, _errors;
  int _moves = 0;
  base::LogSink _sinkBefore;
};
