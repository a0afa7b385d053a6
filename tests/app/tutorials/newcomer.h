/*
 * Plays a tutorial by reading the current step and doing what it asks, on top of whichever game
 * fixture is given as the base. Each hint is awaited, answered by the continue button or a click
 * into the lit hole, and must then give way to another step.
 */
#pragma once
// A player who does what the spotlight says.

#include <doctest/doctest.h>

#include "app/running_game.h"
#include "base/text.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "features/tutorials/onboarding/menu_tutorial_controller.h"
#include "features/tutorials/steps/tutorial_controller.h"

template <class Game>
struct Newcomer : Game {
  using Game::Game;

  static features::TutorialOverlay& Overlay() { return *features::TutorialOverlay::InScene(); }

  const features::TutorialStepSO* Step() {
    // A tutorial with a current step goes before the menu tour; null means that neither has one.
    for (auto* controller : this->world().template All<features::TutorialController>())
      if (controller->CurrentStep()) return controller->CurrentStep();
    auto* tour = this->world().template Find<features::MenuTutorialController>();
    return tour ? tour->CurrentStep() : nullptr;
  }
  std::string StepName() { return Step() ? Step()->name : ""; }

  void WaitForHint() {
    this->RunUntil([&] { return Step() && IsActive(Overlay().hintBubble); }, 40);
    // Pauses once per new step, not when the same hint is awaited again.
    if (std::exchange(_read, Step()) != Step()) this->Run(0.7);  // covers lift, cameras come to rest
  }

  void ClickIntoHole() {
    REQUIRE(!Overlay().holeMask->Holes().empty());
    // Clicks count y from the top, the world from the bottom: at height 1080, y 200 becomes 880.
    base::Vec3 pixel = Overlay().overlayRoot->transform().ToWorld(Overlay().holeMask->Holes()[0].Center());
    this->Do(base::Format("click {0},{1}", static_cast<int>(pixel.x),
                          static_cast<int>(engine::CurrentScreen().size.y - pixel.y)));
  }

  void FollowHint() {
    WaitForHint();
    const features::TutorialStepSO* step = Step();
    INFO(step->name);
    if (step->targetKind != features::TutorialTargetKind::None) CHECK(IsActive(Overlay().holeMask));
    step->showContinueButton ? this->Do("click ContinueButton") : ClickIntoHole();
    // The local step hides the game's, hence this->step for the length of a frame.
    for (int frames = 0; frames < 100 && Step() == step; ++frames) this->Run(this->step);
    REQUIRE(Step() != step);
  }

  // Follows at least one hint, even if the named step is already current.
  void FollowUntil(const std::string& stepName) {  // none: to the end
    do {
      FollowHint();
      if (!stepName.empty()) WaitForHint();
    } while (StepName() != stepName);
  }

  // The id must match in full, the phase only by its beginning.
  int Reports(const std::string& tutorialId, const std::string& phase) {
    return static_cast<int>(std::ranges::count_if(base::Split(this->logged.Text(), "\n"), [&](std::string_view line) {
      return line.find("\"tutorialId\":\"" + tutorialId + '"') != line.npos &&
             line.find("\"phase\":\"" + phase) != line.npos;
    }));
  }

 private:
  const features::TutorialStepSO* _read = nullptr;
};
