/*
 * Turns a report story into what the momentum graph and its labels show, and answers hovering over
 * the graph with a tooltip. The story is kept because later hover events ask it for their text.
 * The graph's data goes in first, since the scale and the turn labels are read back from the
 * graph.
 */
#include "match/end/report/match_report_curve.h"

#include "match/end/screen/parts.h"

namespace match {

void MatchReportCurve::Created() {
  if (!graph) return;
  WhileAlive(graph->TurnHovered, &MatchReportCurve::ShowTooltip);
  WhileAlive(graph->HoverEnded, &MatchReportCurve::HideTooltip);
}

void MatchReportCurve::Show(std::shared_ptr<const ReportStory> story) {
  _story = std::move(story);
  HideTooltip();
  if (!graph) return;
  std::vector<float> values;
  for (const core::MomentumTurn& turn : _story->Momentum()) values.push_back(turn.Delta);
  std::vector<MomentumGraph::Mark> marks;
  // A pawn that fell on another player's side is a success of the viewer, so mine is true when the
  // target was not the viewer's.
  for (const core::MatchMoment& loss : _story->Losses())
    marks.push_back({.turn = _story->IndexOfTurn(loss.Turn),
                     .mine = loss.TargetPlayerId != _story->context.me,
                     .king = loss.TargetTemplate.Text() == "king"});
  graph->SetData(std::move(values), std::move(marks));
  SetText(axisTopLabel, Signed(base::Round(graph->maxAbs)));
  SetText(axisBottomLabel, Signed(-base::Round(graph->maxAbs)));
  LabelTurns();
}

// In a long match numbers are left out, so that none covers another.
void MatchReportCurve::LabelTurns() {
  if (!turnLabelsRoot || !turnLabelTemplate) return;
  turnLabelsRoot->ClearChildren();
  float room = std::max(graph->XOf(1) - graph->XOf(0), 1.0f);
  // With labels 30 wide and turns 12 apart, 30 / 12 rounds up to 3, so turns 0, 3, 6 and so on get
  // a number.
  int every = std::max(1, static_cast<int>(std::ceil(turnLabelTemplate->transform().Size().x / room)));
  for (int index = 0; index < graph->Count(); index += every) {
    Object& label = *ShownCopy(turnLabelTemplate, turnLabelsRoot);
    label.Get<engine::Text>()->text = std::to_string(_story->Snapshot(index).Turn);
    Vec2 below{graph->XOf(index), graph->PlotBottom() - 15};
    label.transform().SetLocalPosition(engine::LocalToLocal(graph, below, turnLabelsRoot));
  }
}

void MatchReportCurve::ShowTooltip(int index, Vec2 point) {
  constexpr float aside = 18, above = 8;
  if (!tooltip || !tooltipText || !_story) return;
  SetText(tooltipText, _story->Tooltip(index));
  SetActive(tooltip, true);
  // The new text can change the width, which is measured just below.
  RebuildLayout(tooltip);
  Object& parent = *tooltip->Parent();
  Vec2 place = engine::LocalToLocal(graph, {point.x, graph->transform().Rect().Top()}, parent);
  float width = tooltip->transform().Size().x;
  // With the parent's right edge at 400, a point at 300 and a width of 120, 438 would overrun, so
  // the box is placed at 162.
  bool fitsRight = place.x + aside + width <= parent.transform().Rect().Right();
  tooltip->transform().SetLocalPosition(place + Vec2{fitsRight ? aside : -aside - width, above});
}

}  // namespace match
