// Demonstrations of spells: how they are written, and the states and plans made of them.

#include <doctest/doctest.h>

#include "core/preview/spell_preview_scenarios.h"

using namespace core;

namespace {

constexpr std::string_view text = R"(
=== ada beam: First
frame 6,8 4.5 3
holes 1,1 2,1
C ada 7,5; K king dead 7,4 vs E1 bob Gold 7,9; E2 eve dead Freeze:0:2 8,9
turn C casts 7,9; E1 casts rock 7,5
  Voilà
  > E1 dies
turn
  Rien
=== ada jump: Other
C ada 0,0
turn C moves 1,0
=== ada beam twice: Second
C ada 0,0
turn C casts jump 0,1; C casts 0,2; E9 casts 0,0
)";

// Stands in for the lookup of champions that BuildState calls for each unit. Returning nothing for
// eve is what makes her unknown.
std::optional<Pawn> MakePawn(base::Name id, base::Name player, Position) {
  if (id == "eve") return std::nullopt;
  return Pawn{.Id = id, .PlayerId = player, .IsKing = id == "king"};
}

}  // namespace

TEST_CASE("scenes are found by champion and spell, the main one first") {
  std::vector<SpellPreviewScenarios::Fault> faults;
  SpellPreviewScenarios scenes(text, faults);
  REQUIRE(faults.size() == 1);
  CHECK(faults[0].line == 16);
  CHECK(faults[0].problem == "there is no unit E9");
  REQUIRE(scenes.GetAll("ada", "beam").size() == 2);
  // Scenes of one spell share a key; the word after the spell in the title is the variant.
  CHECK(scenes.GetAll("ada", "beam")[1].Variant == "twice");
  CHECK(scenes.GetAll("ada", "").empty());
  CHECK(scenes.Get("bob", "beam") == nullptr);
  // The scene with the fault is kept along with the others.
  CHECK(scenes.All().size() == 3);
  // The indented captions of both turns are joined into one line, and the accent is dropped.
  CHECK(scenes.Get("ada", "beam")->Shows == "Voila. Rien");
  CHECK(scenes.Get("ada", "beam")->FrameHalfX == 4.5f);
  CHECK(scenes.Get("ada", "jump")->FirstCast() == nullptr);
  // The cast of jump is passed over: the first cast is the one of the scene's own spell.
  CHECK(scenes.GetAll("ada", "beam")[1].FirstCast()->Target == Position{0, 2});
}

TEST_CASE("a scene numbers the pawns of each side and leaves out unknown ones") {
  std::vector<SpellPreviewScenarios::Fault> faults;
  SpellPreviewScenarios scenes(text, faults);
  const SpellPreviewScenario& scene = *scenes.Get("ada", "beam");
  GameState state = SpellPreviewScenarios::BuildState(scene, nullptr, MakePawn);
  // Four units are written, and eve is left out.
  REQUIRE(state.Pawns.size() == 3);
  // Numbers count from 0 on each side: ada is 0 and the king 1, while bob starts again at 0 behind
  // "vs".
  CHECK(state.RequirePawn("player1_king_1").IsAlive);
  CHECK(state.RequirePawn("player2_bob_0").DuelScore == 2);
  CHECK(state.Width() == 15);
  CHECK(!state.IsValidPosition({2, 1}));

  auto [first, second] = SpellPreviewScenarios::BuildTurn(scene, 0);
  // A cast that names no spell casts the one in the scene's title; rock is named outright.
  CHECK(first.Actions[0].SpellId == base::Name("beam"));
  CHECK(second.Actions[0].SpellId == base::Name("rock"));
  // The scene has turns 0 and 1; an index past either end gives empty plans.
  CHECK(SpellPreviewScenarios::BuildTurn(scene, 2).first.Actions.empty());
  CHECK(SpellPreviewScenarios::BuildTurn(scene, -1).first.Actions.empty());
}
