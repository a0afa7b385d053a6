/*
 * Lets people play a match by typed commands, with the state, plans and letters of one Position at
 * the centre. Read takes a line, tries the fixed verbs and then an action in the notation, which
 * Queue puts to the validator. Plans gather until "go", when Resolve checks them, plays the turn,
 * replaces the state and drops the plans. The last result and the state before it are kept, so
 * that the events can be shown again through one player's eyes.
 */
#include <fstream>
#include <iostream>

#include "arena.h"
#include "base/text.h"
#include "core/ai/puzzle_ai.h"
#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/path_finder.h"
#include "core/rules/turn_resolver.h"
#include "match_record.h"

namespace arena {
namespace {

constexpr const char* help =
    R"(A moves 3,0        A casts hook at b     K revives c at 1,0     K evolves c     plan an action
cancel A           drops a pawn's actions       plan               what is planned
go                 resolves the turn            events p1          the last turn as a player sees it
tiles A            where a pawn may go          pawn A             all about a pawn
report             what came of the match so far
think              the second player's answer, as in a puzzle, to what the first one has planned
save FILE          as a scenario                quit
)";

// Two people, or one, at one keyboard.
class Table {
 public:
  Table(Position position, std::ostream& to) : _at(std::move(position)), _to(to), _record(_at.state) { Show(); }

  bool Read(const std::string& line) {  // false to leave
    auto words = core::Words(line);
    if (words.empty()) return true;
    std::string_view verb = words[0], object = words.size() > 1 ? words[1] : "";
    if (verb == "quit") return false;
    if (verb == "go") Resolve();
    else if (verb == "plan") ShowPlans();
    else if (verb == "cancel") Cancel(PawnOf(object));
    else if (verb == "report") _record.Print(_to);
    else if (verb == "think") Think();
    else if (verb == "tiles") ShowTiles(PawnOf(object));
    else if (verb == "pawn") ShowPawn(PawnOf(object));
    else if (verb == "events") ShowEvents(object.empty() ? _last : _last.FilterForPlayer(object, &_before));
    else if (verb == "save") std::ofstream(std::string(object)) << core::WriteScenario(object, _at.state, _at.plans);
    else if (auto action = _at.notation.ReadAction(line, _at.state)) Queue(*action);
    else _to << help;
    return true;
  }

 private:
  void Show() { _to << Draw(_at.state, _at.notation) << Energies() << "\n"; }
  std::string Energies() {
    std::vector<std::string> texts;
    for (const core::Player& player : _at.state.Players)
      texts.push_back(player.Name.String() + " " + std::to_string(player.Energy));
    return "turn " + std::to_string(_at.state.TurnNumber) + ", energy: " + base::Join(texts, ", ");
  }

  // It asks the question itself when there is no such pawn, so its callers just do nothing on
  // null.
  const core::Pawn* PawnOf(std::string_view letter) {
    const core::Pawn* pawn = letter.size() == 1 ? _at.state.FindPawn(_at.notation.PawnOf(letter[0])) : nullptr;
    if (!pawn) _to << "which pawn?\n";
    return pawn;
  }
  // The plan is made on first use. The reference points into a vector that may grow, so it holds
  // only until a call that adds another player's plan.
  core::PlayerActions& PlanOf(base::Name playerId) {
    for (core::PlayerActions& plan : _at.plans)
      if (plan.PlayerId == playerId) return plan;
    return _at.plans.emplace_back(core::PlayerActions{playerId, {}});
  }

  void Queue(const core::GameAction& action) {
    const core::Pawn* actor = _at.state.FindPawn(action.PawnId);
    // An id that belongs to no pawn is taken for a player's id, so that the action still lands in
    // a plan.
    base::Name playerId = actor ? actor->PlayerId : action.PawnId;
    auto answer = _validator.TryQueue(_at.state, playerId, PlanOf(playerId).Actions, action);
    _to << (answer ? "ok" : answer.ErrorMessage().value_or("")) << "\n";
  }

  void Cancel(const core::Pawn* pawn) {
    if (pawn)
      std::erase_if(PlanOf(pawn->PlayerId).Actions, [pawn](const core::GameAction& a) { return a.PawnId == pawn->Id; });
  }

  void Think() {
    if (_at.state.Players.size() < 2) return;
    base::Name computer = _at.state.Players[1].Id;
    // This has to be set before the opponent is built from these settings.
    _at.puzzle.humanPlayerId = _at.state.Players[0].Id;
    core::PuzzleAI opponent(_at.puzzle);
    opponent.Log = [this](std::string_view line) { _to << line << "\n"; };
    // The right side of an assignment is evaluated first. The human's plan has thus been looked up
    // and used before PlanOf(computer) may add an element and move the others.
    PlanOf(computer) = opponent.GenerateCounterActions(_at.state, computer, PlanOf(_at.puzzle.humanPlayerId));
    _to << opponent.LastEvaluationCount() << " plans tried\n";
    ShowPlans();
  }

  void Resolve() {
    // The plans are checked before anything changes. One forbidden plan ends the command with
    // state and plans as they were, and the player can cancel and try again.
    for (core::PlayerActions& plan : _at.plans)
      if (auto answer = _validator.ValidateActions(_at.state, plan); !answer) {
        _to << plan.PlayerId.Text() << ": " << answer.ErrorMessage().value_or("") << "\n";
        return;
      }
    // The state is copied before it's replaced below: the record compares both, and "events" needs
    // it until the next turn.
    _before = _at.state;
    _last = _resolver.Resolve(_at.state, _at.plans);
    _record.Add(_before, _last);
    _at.state = _last.NewState;
    _at.plans.clear();
    // The notation gets the new state before the events are written with it, as they may speak of
    // pawns that came during the turn.
    _at.notation.Add(_at.state);
    ShowEvents(_last);
    Show();
    if (_at.state.Phase != core::GamePhase::Finished) return;
    _to << (_at.state.IsDraw ? "a draw" : _at.state.WinnerId.value_or("nobody").String() + " wins") << "\n";
    _record.Print(_to);
  }

  void ShowPlans() {
    for (const core::PlayerActions& plan : _at.plans)
      for (const core::GameAction& action : plan.Actions) _to << _at.notation.Write(action) << "\n";
  }
  void ShowEvents(const core::TurnResult& result) {
    for (const auto& event : result.Events) _to << _at.notation.Write(*event) << "\n";
  }
  void ShowTiles(const core::Pawn* pawn) {
    if (!pawn) return;
    core::TileSet tiles = core::PathFinder::GetMoveTiles(_at.state, *pawn);
    _to << Draw(_at.state, _at.notation, &tiles);
  }
  void ShowPawn(const core::Pawn* pawn) {
    if (!pawn) return;
    _to << _at.notation.WriteFields(base::typeOf<core::Pawn>, pawn, &plainPawn) << "\n";
    for (const core::Spell& spell : pawn->AvailableSpells())
      _to << "  " << _at.notation.WriteFields(base::typeOf<core::Spell>, &spell, &plainSpell) << "\n";
  }

  static inline const core::Pawn plainPawn;
  static inline const core::Spell plainSpell;
  // Members are initialised in this order, and _record starts from _at.state, so _at has to stay
  // above it.
  Position _at;
  std::ostream& _to;
  MatchRecord _record;
  core::ActionValidator _validator;
  core::TurnResolver _resolver;
  core::GameState _before;
  core::TurnResult _last;
};

}  // namespace

int Play(Position position, std::istream& from, std::ostream& to) {
  Table table(std::move(position), to);
  // The prompt is part of the condition, so it comes before each line is read, and the flush shows
  // it before the program waits. The loop ends at the end of the input or when Read returns false.
  for (std::string line; to << "> " << std::flush, std::getline(from, line) && table.Read(line);) {}
  to << "\n";
  return 0;
}

}  // namespace arena
