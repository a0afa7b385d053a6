// Matches in which the panels of the pawns have much to show: levels, effects, fallen champions.

#include "app/benches/pages.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "match/companions/intro_bench.h"
#include "match/orchestration/game_manager.h"

namespace app {
namespace {

using core::EvolutionLevel, core::Pawn;
using enum core::StatusEffectType;

// Finds a player's pawn by its zero-based place among that player's pawns, in the order of
// state.Pawns. The count goes down only on pawns whose owner matches, so place 2 skips two of them
// and returns the third. Fallen pawns count too. The reference points into the list itself, so
// edits reach the state.
Pawn& PawnAt(core::GameState& state, base::Name playerId, int place) {
  for (Pawn& pawn : state.Pawns)
    if (pawn.PlayerId == playerId && place-- == 0) return pawn;
  throw std::out_of_range("the team is too small");
}

void Afflict(Pawn& pawn, std::initializer_list<core::StatusEffectType> types) {
  for (core::StatusEffectType type : types)
    pawn.StatusEffects.push_back({.Type = type, .Value = 2, .RemainingTurns = 2});
}

void StageBattle(core::GameState& state) {
  state.RequirePlayer("player1").Energy = 7;
  for (base::Name side : {"player1", "player2"}) {
    Afflict(PawnAt(state, side, 0), {Shield});
    PawnAt(state, side, 1).SetStartingLevel(EvolutionLevel::Silver);
    Afflict(PawnAt(state, side, 1), {DuelBonus, MobilityDebuff, Shield, Taunt, DoubleHarvest, Invulnerability});
    PawnAt(state, side, 2).SetStartingLevel(EvolutionLevel::Gold);
    Afflict(PawnAt(state, side, 2), {Stun, WinAllDuels});
    // Places 3 and 4 fall on both sides, so each team needs at least five pawns, or PawnAt throws.
    PawnAt(state, side, 3).IsAlive = PawnAt(state, side, 4).IsAlive = false;
    PawnAt(state, side, 4).RespawnCost = 9;
  }
}

void StageSpecials(core::GameState& state) {
  // Counting starts at 1, which leaves the pawn at place 0 as it was; the five champions take
  // places 1 to 5.
  int place = 1;
  for (const char* champion : {"lyegaia", "jeel", "jiraya", "gobgg", "huz"}) {
    Pawn& pawn = PawnAt(state, "player1", place++);
    // Overwrites the pawn in its slot with the same owner and position, so that PawnAt still finds
    // it under the same place.
    pawn = content::Get().pawns.CreatePawn(champion, pawn.PlayerId, pawn.Position).value();
  }
  Afflict(PawnAt(state, "player1", 0), {Silence});
  // Comes after the loop, because a replaced pawn would lose its level. Places 1 and 3 now hold
  // lyegaia and jiraya; gobgg and huz, at 4 and 5, fall below.
  for (int gold : {1, 3}) PawnAt(state, "player1", gold).SetStartingLevel(EvolutionLevel::Gold);
  PawnAt(state, "player1", 4).IsAlive = PawnAt(state, "player1", 5).IsAlive = false;
}

struct Stager : engine::Component {
  void (*stage)(core::GameState&) = nullptr;

  // Tries again on later frames until the match has a state, then stages it once, redraws the
  // board and removes its own object.
  void Frame() override {
    match::GameManager& game = match::GameManager::Instance();
    if (!game.State()) return;
    stage(*game.State());
    game.DrawBoard();
    Destroy(object());
  }
};

}  // namespace

void ShowPawnPanels(engine::World& world, const std::string& which) {
  match::IntroBench::IsSkipped = true;
  world.scenes().Load("Game");
  if (which == "waves") {
    match::GameManager::Instance().Choose(match::GameMode::TowerDefense);
    return;
  }
  engine::Object& stager = world.Create("Stager");
  stager.SurviveScenes();
  // Any name but "specials" and "waves" gets the battle.
  stager.Add<Stager>().stage = which == "specials" ? &StageSpecials : &StageBattle;
}

}  // namespace app
