#pragma once
// Small boards with planned actions and what must come of them, as text files. tests/core/scenarios/README.md tells
// how to write one.

#include <string>
#include <vector>

#include "core/scenario/notation.h"

namespace core {

struct Scenario {
  std::string title;
  int line = 0;  // of the title
  struct Line {
    int number;
    std::string text;
  };
  std::vector<Line> lines;
};

std::vector<Scenario> ReadScenarios(std::string_view text);

// A state and plans as the text of a scenario, to be played again or made a test of. Start tiles become plain ground.
std::string WriteScenario(std::string_view title, const GameState& state, std::span<const PlayerActions> plans = {});

// The pawn that a letter stands for until a scenario says more of it.
Pawn PawnOfLetter(char letter, const GameState& state);

// Plays a scenario. Each failure is a line "12: ..." with what came instead; none when all is as written.
class ScenarioRun {
 public:
  explicit ScenarioRun(const Scenario& scenario);
  const std::vector<std::string>& Failures() const { return _failures; }
  const GameState& State() const { return _state; }  // as it stands after the last turn
  const core::Notation& Notation() const { return _notation; }
  const std::vector<PlayerActions>& Plans() const { return _plans; }  // not resolved yet
  const TurnEvents& Events() const { return _events; }                // of the last turn

 private:
  void Fail(const std::string& problem) { _failures.push_back(std::to_string(_line) + ": " + problem); }
  void ReadLine(const std::string& line);

  // What stands before a turn.
  void ReadSetup(const std::vector<std::string_view>& words);
  void ReadBoardRow(const std::vector<std::string_view>& cells);
  void ReadSpell(const std::vector<std::string_view>& words);
  bool ReadPlan(std::string_view line);
  void PlaceOn(Position tile, std::string_view cell);
  Pawn& PawnCalled(char letter);
  Player& PlayerCalled(base::Name playerId);
  void Assign(const base::Type& type, void* record, std::span<const std::string_view> assignments);

  void Resolve(int turns);

  // What must have come of it.
  void CheckBoard();
  void CheckLine(const std::vector<std::string_view>& words);
  void CheckEffect(const Pawn& pawn, std::string_view effect, bool isWanted);
  void CheckFields(const base::Type& type, const void* record, void* copy, std::span<const std::string_view> wanted);
  void CheckEvent(std::span<const std::string_view> words, bool isWanted);
  void CheckNoOtherEvents();

  core::Notation _notation;
  GameState _state;
  Pawn* _pawn = nullptr;  // the one that indented spells belong to
  std::vector<PlayerActions> _plans;
  TurnEvents _events;
  std::vector<bool> _wasSeen;  // whether a line told of the event
  std::size_t _nextEvent = 0;
  std::vector<std::vector<std::string>> _wantedBoard;
  int _line = 0;
  int _boardLine = 0;
  int _turns = 0;
  std::vector<std::string> _failures;
};

}  // namespace core
