#pragma once
// The head of the chosen tournament: its name, its facts, what the player can do next, and its featured prize.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

class Hero {
 public:
  void Render(const Drawing& page);
  void PressMain() const;

 private:
  void RenderCall(const Drawing& page);
  void RenderRegistration(const Drawing& page);
  void RenderHighlight(const Drawing& page);
  void ShiftForHighlight(TournamentPageView& view, float extra);

  std::function<void()> _mainAction;
  float _shift = 0;
};

}  // namespace features::tournament_page
