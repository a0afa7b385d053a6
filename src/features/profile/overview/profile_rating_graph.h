#pragma once
// The rating over a period that the viewer chooses, with a line where a season ended.

#include "features/common.h"
#include "features/profile/shown_player.h"
#include "ui/widgets/line_graph.h"

namespace features {

struct RatingCurve {
  enum Range { Week, Fortnight, Season, SinceLastSeason, Always, RangeCount };

  std::vector<Vec2> points;       // in fractions of the graph; none where there are fewer than two
  std::vector<float> seasonEnds;  // along it
  int change = 0;

  static RatingCurve Of(const net::PlayerProfileInfo& profile, int range, std::int64_t now);
};

class ProfileRatingGraph : public Component {
 public:
  Ref<ui::UILineGraph> eloGraph;
  Ref<Object> eloGraphDot, seasonMarkerTemplate;
  Ref<Text> graphDeltaText, graphEmptyText, rangeCycleText;
  std::vector<Ref<Button>> rangeButtons;
  Ref<Button> rangeCycleButton;  // stands for all of those where they have no room
  FIELDS(ProfileRatingGraph, eloGraph, eloGraphDot, seasonMarkerTemplate, graphDeltaText, graphEmptyText,
         rangeCycleText, rangeButtons, rangeCycleButton)

  void Wire(const ShownPlayer& player);
  void Refresh();

 private:
  void SetRange(int range);
  void RefreshRangeChips();
  void DrawEloGraph(const RatingCurve& curve);

  const ShownPlayer* _player = nullptr;
  int _range = RatingCurve::Always;  // stays from one player to the next
  std::vector<Ref<Object>> _seasonMarkers;
};

}  // namespace features
