#pragma once
// The bar under a recorded match: its buttons, and a timeline that shows who was ahead and who fell when.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer_event.h"
#include "match/common.h"
#include "ui/widgets/line_graph.h"

namespace core {
struct MatchReport;
}

namespace match {

class ReplaySession;

// Tells where its rectangle is pressed or dragged over.
struct ReplayTimelineClick : Component, engine::PressHandler, engine::DragHandler {
  static constexpr bool needsRectangle = true;

  base::Event<float> Picked;  // 0 at the left edge, 1 at the right one

  void PointerDown(engine::PointerEvent& event) override { Pick(event.position); }
  void Drag(engine::PointerEvent& event) override { Pick(event.position); }

 private:
  void Pick(Vec2 pixel);
};

class ReplayBarView : public Component {
 public:
  Ref<engine::Button> quitButton, prevButton, playButton, nextButton, speedButton, sideButton;
  Ref<engine::Text> badgeText, contextText, speedText, sideText, playheadText, legendText;
  Ref<Object> playIcon, pauseIcon, timeline, playhead, playedShade, markerTemplate, tickTemplate;
  Ref<ui::UILineGraph> momentumGraph;
  Ref<ReplayTimelineClick> timelineClick;
  FIELDS(ReplayBarView, quitButton, badgeText, contextText, prevButton, playButton, playIcon, pauseIcon, nextButton,
         speedButton, speedText, sideButton, sideText, timeline, momentumGraph, timelineClick, playhead, playheadText,
         playedShade, markerTemplate, tickTemplate, legendText)

  struct Progress {
    int turn = 0, speed = 1;
    bool isPlaying = false;
    bool operator==(const Progress&) const = default;
  };
  void Show(const ReplaySession& session, Name viewerId);  // once
  void ShowProgress(Progress progress);

  void Created() override;

 private:
  void DrawMomentum(const core::MatchReport& report, Name viewerId);
  void MarkLosses(const core::MatchReport& report, Name viewerId);
  void AddTicks();
  Object* PlaceCopy(Ref<Object> original, std::string_view name, int turn, float height);
  float PlaceOf(int turn) const { return static_cast<float>(turn) / static_cast<float>(_turnCount); }

  int _turnCount = 1;
  std::string _viewerName;
  std::optional<Progress> _shown;
};

}  // namespace match
