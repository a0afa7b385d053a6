#pragma once
// What a lesson plays on, and where things are on the screen. Any of it may be missing.
//
// The runner of lessons is made in layers, each of which uses the words of those below: the stage, the narrator, the
// hand, the orders, the board, and the runner itself.

#include "features/lessons/model/arena_lessons_config_so.h"
#include "features/lessons/model/focus.h"
#include "match/common.h"

namespace engine {
struct Camera;
}

namespace match {
class BoardRenderer;
class GameHUD;
class GameManager;
class PlayerInputController;
class SpellPhaseOrderPanel;
}  // namespace match

namespace features {

class LessonHud;
class TutorialOverlay;

struct LessonStage : Component {
  static constexpr int blueTeam = 0, redTeam = 1;  // the learner, and the opponent
  static constexpr const char *Blue = "player1", *Red = "player2";

  Ref<match::GameManager> Gm;
  Ref<match::PlayerInputController> Input;
  Ref<match::GameHUD> Hud;
  Ref<match::BoardRenderer> Board;
  Ref<TutorialOverlay> Overlay;
  Ref<match::SpellPhaseOrderPanel> PhaseOrderPanel;
  Ref<engine::Camera> camera;
  Ref<ArenaLessonsConfigSO> config;
  Ref<LessonHud> lessonHud;  // none in a quiet run

  std::string lessonId = "preview";
  bool Quiet = false;    // for a recording: the board alone, without words
  bool Instant = false;  // gestures are not shown, and take no time

  void FindServices();
  const core::Pawn* Live(base::Name pawnId) const;  // fallen ones too

  // Of the match's panels: tutor->Rect(&GameHUD::EnergyRect).
  template <class... Params, class... Args>
  Object* Rect(Object* (match::GameHUD::*rectangle)(Params...) const, Args... args) const {
    return hudOrNone() ? (hudOrNone()->*rectangle)(args...) : nullptr;
  }

  std::optional<Vec2> TileWorld(core::Position tile) const;
  static constexpr Vec2 chest{0, 0.75f};  // above the feet
  std::optional<Vec2> PawnWorld(base::Name pawnId) const;  // its chest
  Vec2 ToScreen(std::optional<Vec2> world) const;          // the middle for what is nowhere
  static Vec2 UIScreen(Object& rect);
  std::optional<Vec2> FocusScreen(const Focus& focus) const;

 private:
  match::GameHUD* hudOrNone() const;
};

}  // namespace features
