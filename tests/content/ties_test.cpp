// Two champions cast the same spell at once. Whose pawns stand first in the lists must decide nothing.
#include <doctest/doctest.h>

#include <set>

#include "base/json.h"
#include "content/catalogues.h"
#include "core/rules/turn_resolver.h"
#include "core/setup.h"

using namespace core;

namespace {

// Left and right mirror each other about the middle column, with capitals for one side and small
// letters for the other: A stands at x 2 and a at x 6 of the columns 0 to 8. Neither side has a
// better place, so a difference can come only from the order of the lists.
constexpr const char* meeting = R"(
| K . . . 1 . . . k |
| . . B . . . b . . |
| . . A . 2 . a . . |
| . C . . . . . c . |
| . . . . 1 . . . . |
p1  Energy=20
p2  Energy=20)";

GameState MeetingOf(const content::PawnSO& champion) {
  GameState state = Setup(meeting).State();
  for (const char* id : {"p1_a", "p2_a"}) {
    Pawn& caster = state.RequirePawn(id);
    // Both casters get the spells of the champion under test, at gold. The other pawns stay as the
    // drawing made them.
    caster.Spells = champion.ToTemplate().Spells;
    caster.SetStartingLevel(EvolutionLevel::Gold);
  }
  TurnResolver::EnsurePassiveSpellEffects(state);
  return state;
}

GameState Reversed(const GameState& state) {
  GameState reversed = state;
  reversed.Pawns = {};
  // The index is unsigned, so it runs from the size down to 1 and reads one below; counting down
  // to 0 would never end.
  for (std::size_t i = state.Pawns.size(); i > 0; --i) reversed.Pawns.push_back(state.Pawns[i - 1]);
  std::ranges::reverse(reversed.Players);
  return reversed;
}

// In the order of their names: energy, pawns, and what lies on the board.
std::set<std::string> Told(const GameState& state) {
  // A set sorts its texts, so two states with the same contents in another order compare equal.
  // Equal entries melt into one.
  std::set<std::string> told;
  auto tell = [&told](const auto& all) {
    for (const auto& one : all) told.insert(base::WriteJson(one));
  };
  tell(state.Players);
  tell(state.EnergyPickups);
  tell(state.BombMarks);
  // Pawns are told by place, life and shield alone; a difference in another of their fields would
  // not show here.
  for (const Pawn& pawn : state.Pawns)
    told.insert(base::Format("{0} at {1}, {2}, shield {3}", pawn.Id, pawn.Position.ToString(),
                             pawn.IsAlive ? "alive" : "dead", pawn.Shield));
  return told;
}

}  // namespace

TEST_CASE("two who cast the same spell at once are served alike, whoever stands first in the lists") {
  for (const content::PawnSO* champion : content::Get().pawns.Champions()) {
    GameState state = MeetingOf(*champion);
    for (const Spell& spell : state.RequirePawn("p1_a").AvailableSpells())
      for (int x = 0; x < state.Width() && !spell.IsPassive; ++x)
        for (int y = 0; y < state.Height(); ++y) {
          auto cast = [&](base::Name player, base::Name pawn, Position tile) {
            return PlayerActions{
                player, {{.Type = ActionType::CastSpell, .PawnId = pawn, .TargetPosition = tile, .SpellId = spell.Id}}};
          };
          // The second player aims at the mirrored tile: with a width of 9, x 2 becomes 6. Each
          // tile of the board is tried, whether or not the spell can reach it.
          std::vector<PlayerActions> plans = {cast("p1", "p1_a", {x, y}),
                                              cast("p2", "p2_a", {state.Width() - 1 - x, y})};
          auto first = Told(TurnResolver().Resolve(state, plans).NewState);
          std::ranges::reverse(plans);
          // Pawns, players and plans are all turned round, so no list can quietly settle the tie.
          auto second = Told(TurnResolver().Resolve(Reversed(state), plans).NewState);
          INFO(spell.Id.Text(), " at ", x, ",", y, ":\n", base::Join(first, "\n"), "\nor\n", base::Join(second, "\n"));
          CHECK(first == second);
        }
  }
}
