#pragma once
// What all lessons are written with. They quote numbers of the champions and of the rules: a test plays each one, and
// fails when the board no longer does what the narrator says.

#include "features/lessons/model/arena_lesson.h"
#include "features/lessons/runner/arena_lesson_runner.h"
#include "match/hud/game_hud.h"

namespace features::lesson_script {

using base::Name, engine::Seconds, match::GameHUD;
using Tutor = Ref<ArenaLessonRunner>;

constexpr int blue = LessonBoard::blueTeam, red = LessonBoard::redTeam;
constexpr const char *chats = LessonNarrator::chats, *praises = LessonNarrator::praises;

// The board of most chapters: a king in each of two far corners.
inline void BoardWithKings(Tutor tutor, std::vector<core::Position> energyTiles = {}) {
  tutor->NewBoard(7, 5, std::move(energyTiles));
  tutor->Unit(blue, "king", 0, 0);
  tutor->Unit(red, "king", 6, 4);
}

inline Name FallenUnit(Tutor tutor, Name pawnId, int x, int y) {
  Name id = tutor->Unit(blue, pawnId, x, y);
  if (core::Pawn* pawn = tutor->Placed(id)) pawn->IsAlive = false;
  return id;
}

inline void Give(Tutor tutor, Name pawnId, core::StatusEffectType type, int turns) {
  if (core::Pawn* pawn = tutor->Placed(pawnId))
    pawn->StatusEffects.push_back({.Type = type, .RemainingTurns = turns, .SourcePawnId = pawnId});
}

inline int PriceOfSilver(Tutor tutor, Name pawnId) {
  const core::Pawn* pawn = tutor->Live(pawnId);
  return pawn ? pawn->EvolutionCostSilver : 5;
}

// With its numbers and its states, which lie outside of its own rectangle.
inline Object* Pastille(Tutor tutor, Name pawnId) {
  Object* pastille = tutor->Rect(&GameHUD::PastilleRect, pawnId);
  Object* extent = pastille ? pastille->FindDeep("Extent") : nullptr;
  return extent ? extent : pastille;
}

inline Object* Upgrade(Tutor tutor, int step = 1) { return tutor->Rect(&GameHUD::UpgradeRect, step); }
inline Object* Energy(Tutor tutor) { return tutor->Rect(&GameHUD::EnergyRect); }
inline Object* SpellPanel(Tutor tutor) { return tutor->Rect(&GameHUD::SpellPanelRect); }
inline Focus OnDuelScore(Tutor tutor) { return Focus::OnUI(tutor->Rect(&GameHUD::DuelScoreRect), 4); }
inline Focus OnSubmit(Tutor tutor) { return Focus::OnUIOrFree(tutor->Rect(&GameHUD::SubmitTurnRect), 10); }

// A turn that stands still once, for one line.
inline Sequence ResolveSaying(Tutor tutor, Name stop, std::string key, std::string fr, Focus focus) {
  return tutor->Resolve([=](Name phase) { return phase == stop ? tutor->Say(key, fr, focus) : Sequence(); });
}

}  // namespace features::lesson_script
