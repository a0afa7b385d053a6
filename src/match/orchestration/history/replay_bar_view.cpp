/*
 * Draws the timeline of a recorded match and keeps its playhead in step with playback. Show comes
 * first: it sets the turn count, from which the loss markers, ticks and playhead take their place,
 * and then lays out the parts that stay fixed. ShowProgress may then be called every frame, as it
 * returns early while nothing has changed.
 */
#include "match/orchestration/history/replay_bar_view.h"

#include "base/maths.h"
#include "core/report/momentum_calculator.h"
#include "engine/text/rich_text.h"
#include "engine/ui/canvas.h"
#include "match/orchestration/history/replay_session.h"
#include "ui/loc/loc.h"

namespace match {

using ui::Loc;

void ReplayTimelineClick::Pick(Vec2 pixel) {
  std::optional<Vec2> point = engine::ScreenToLocal(object(), pixel);
  if (!point) return;
  // With a left edge at -200 and a width of 400, a point at 100 gives 0.75. A drag past an edge is
  // held at 0 or 1.
  base::Rect rect = transform().Rect();
  Picked.Raise(rect.width > 0 ? base::Clamp01((point->x - rect.x) / rect.width) : 0);
}

void ReplayBarView::Created() {
  // Forgetting the last progress makes the next ShowProgress write its texts again, in the new
  // language.
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { _shown.reset(); });
}

void ReplayBarView::Show(const ReplaySession& session, Name viewerId) {
  const core::Player* viewer = session.StartState().GetPlayer(viewerId);
  _viewerName = viewer && viewer->Name ? engine::EscapeRich(base::Upper(viewer->Name.Text())) : "?";
  // At least 1, as PlaceOf divides by it.
  _turnCount = std::max(1, session.TurnCount());
  SetActive(markerTemplate, false);
  SetActive(tickTemplate, false);
  DrawMomentum(session.Report, viewerId);
  MarkLosses(session.Report, viewerId);
  AddTicks();
}

// Above the middle the viewer is ahead.
void ReplayBarView::DrawMomentum(const core::MatchReport& report, Name viewerId) {
  auto momentum = core::MomentumCalculator::Compute(report, viewerId, report.OtherPlayer(viewerId).value_or(Name()));
  // A single point makes no line, and the spacing below divides by the count less one.
  if (!momentumGraph || momentum.size() < 2) return;
  constexpr float leastScale = 2;
  std::vector<float> leads;
  for (const core::MomentumTurn& turn : momentum) leads.push_back(turn.Delta);
  // Small leads stay small: if the largest is 1, the scale is still 2 and that lead is drawn at
  // 0.725, not at 0.95.
  float scale = std::max(leastScale, core::MomentumCalculator::LargestLead(leads));
  std::vector<Vec2> points;
  for (float lead : leads)
    points.push_back({static_cast<float>(points.size()) / static_cast<float>(leads.size() - 1),
                      0.5f + 0.45f * base::Clamp(lead / scale, -1.0f, 1.0f)});
  momentumGraph->areaBaseline = 0.5f;
  SetPoints(momentumGraph, std::move(points));
}

void ReplayBarView::MarkLosses(const core::MatchReport& report, Name viewerId) {
  constexpr Color theirs{212 / 255.0f, 166 / 255.0f, 79 / 255.0f}, ours{212 / 255.0f, 95 / 255.0f, 114 / 255.0f};
  constexpr float kingScale = 1.7f;
  for (const core::MatchMoment& moment : report.Moments) {
    if (moment.Kind != core::MatchMomentKind::Kill && moment.Kind != core::MatchMomentKind::Death) continue;
    // The owner of the fallen decides, so the viewer's losses lie low and the others' high.
    bool isOurs = moment.TargetPlayerId == viewerId;
    Object* marker = PlaceCopy(markerTemplate, "Marker", moment.Turn, isOurs ? 0.18f : 0.82f);
    if (!marker) return;
    const core::MatchChampionStats* fallen = report.FindChampion(moment.TargetId);
    if (fallen && fallen->IsKing) SetSize(marker, marker->transform().Size() * kingScale);
    SetColor(Ref(marker->Get<engine::Graphic>()), isOurs ? ours : theirs);
  }
}

void ReplayBarView::AddTicks() {
  // 20 turns get ticks at 5, 10 and 15; 60 turns get them every 10. The last turn has none.
  int step = _turnCount < 21 ? 5 : _turnCount < 61 ? 10 : 20;
  for (int turn = step; turn < _turnCount; turn += step)
    if (Object* tick = PlaceCopy(tickTemplate, "Tick", turn, 0.5f))
      SetText(tick->InChildren<engine::Text>(engine::Inactive::Include), std::to_string(turn));
}

Object* ReplayBarView::PlaceCopy(Ref<Object> original, std::string_view name, int turn, float height) {
  if (!original) return nullptr;
  Object* copy = Clone(original, original->Parent(), name);
  // Both anchors meet in one point, so the copy keeps its place when the bar changes width.
  copy->transform().SetAnchors({PlaceOf(turn), height}, {PlaceOf(turn), height});
  copy->transform().SetAnchoredPosition({});
  copy->SetActive(true);
  return copy;
}

void ReplayBarView::ShowProgress(Progress progress) {
  // After a reset there is no old value, which counts as different.
  if (std::exchange(_shown, progress) == progress) return;
  SetActive(playIcon, !progress.isPlaying);
  SetActive(pauseIcon, progress.isPlaying);
  SetText(speedText, "x" + std::to_string(progress.speed));
  SetText(sideText, Loc::TOr("replay.side", "VUE : {0}", _viewerName));
  SetText(playheadText, Loc::TOr("replay.turn_short", "T{0}", progress.turn));
  float place = PlaceOf(progress.turn);
  if (playhead) playhead->transform().SetAnchors({place, 0}, {place, 1});
  if (playedShade) playedShade->transform().SetAnchors(playedShade->transform().AnchorMin(), {place, 1});
}

}  // namespace match
