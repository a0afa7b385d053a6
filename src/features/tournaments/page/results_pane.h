#pragma once
// How a tournament ended: the podium, the player's own place, and all others.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

class ResultsPane {
 public:
  void Render(const Drawing& page);
  void Frame(TournamentPageView& view);  // turns the rays, and fits the podium into its room

 private:
  struct Step {
    Ref<TournamentPodiumView> view;
    int place;
    Ref<Object> tiles;
  };
  void AddStep(const Drawing& page, const Player& player);
  void FitPodium(Object& podium);

  std::optional<std::string> _resultsSig;
  std::vector<Step> _podiumSteps;
  float _podiumFitHeight = -1;
};

void Turn(Part part, float degreesPerSecond);  // by one frame of real time

}  // namespace features::tournament_page
