#pragma once
// Who had the upper hand, turn by turn, with the key moments on the curve and in words below it.

#include "features/common.h"
#include "net/wire/profile_records.h"
#include "ui/widgets/line_graph.h"

namespace features {

struct MomentumCurve {
  std::vector<Vec2> points;  // in fractions of the graph
  int turns = 0;
  std::size_t swing = 0;     // the point after the largest jump; 0 where none is worth showing

  static MomentumCurve Of(std::span<const float> momentum, int turnCount);  // of two values or more
  int TurnOf(std::size_t point) const;
};

class ProfileMomentum : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<ui::UILineGraph> detailMomentumGraph;
  Ref<Text> detailMomentumCaption, detailMomentumStartText, detailMomentumEndText, detailMomentsText;
  Ref<Object> detailMomentumMarker;
  Ref<Picture> momentTemplate;
  float momentIconSize = 24;
  FIELDS(ProfileMomentum, detailMomentumGraph, detailMomentumCaption, detailMomentumStartText, detailMomentumEndText,
         detailMomentsText, detailMomentumMarker, momentTemplate, momentIconSize)

  void DrawMomentum(const net::MatchHistoryEntry& match);

  void Resized() override { DrawMomentMarkers(); }

 private:
  void DrawMomentMarkers();

  std::vector<net::MatchMomentEntry> _moments;
  MomentumCurve _curve;
  std::vector<Ref<Picture>> _momentMarkers;
};

// What mattered in a match of the history.
struct KeyMoments {
  using Moment = net::MatchMomentEntry;

  static bool GoodForMe(const Moment& moment);
  static int MomentWeight(const Moment& moment);                          // 0: not worth telling
  static std::vector<Moment> MostImportant(std::vector<Moment> moments);  // five, as they happened
  static std::string Tell(const std::vector<Moment>& moments);            // those, in lines of rich text
};

}  // namespace features
