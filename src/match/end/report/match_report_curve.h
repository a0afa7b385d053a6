#pragma once
// The momentum graph in the report, with its scale, the numbers of its turns and the box that explains one.

#include "engine/text/text.h"
#include "match/end/report/momentum_graph.h"
#include "match/end/report/report_story.h"

namespace match {

class MatchReportCurve : public Component {
 public:
  Ref<MomentumGraph> graph;
  Ref<engine::Text> axisTopLabel, axisBottomLabel, turnLabelTemplate, tooltipText;
  Ref<Object> turnLabelsRoot, tooltip;
  FIELDS(MatchReportCurve, graph, axisTopLabel, axisBottomLabel, turnLabelTemplate, tooltipText, turnLabelsRoot,
         tooltip)

  void Show(std::shared_ptr<const ReportStory> story);
  void Created() override;

 private:
  void LabelTurns();
  void ShowTooltip(int index, Vec2 point);
  void HideTooltip() { engine::SetActive(tooltip, false); }

  std::shared_ptr<const ReportStory> _story;
};

}  // namespace match
