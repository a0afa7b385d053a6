#pragma once
// The root of the report's template: it hands the report to its parts, and holds the turn that they show.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/panel.h"
#include "match/end/report/momentum_graph.h"
#include "match/end/report/report_context.h"
#include "match/end/report/report_story.h"
#include "ui/escape/escape_router.h"
#include "ui/identity/avatar_border_view.h"

namespace match {

class MatchReportBoard;
class MatchReportTeam;

// The momentum graph in the report, with its scale, the numbers of its turns and the box that explains one.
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

// A player at the head of the report.
struct MatchReportPlayerView : Component {
  Ref<ui::AvatarView> avatar;
  Ref<engine::Panel> avatarRing;  // stands in for the border where there is no avatar
  Ref<engine::Text> nameText, infoText, tagText;
  Ref<engine::Graphic> tagBackground;
  FIELDS(MatchReportPlayerView, avatar, avatarRing, nameText, infoText, tagText, tagBackground)

  void Show(const ReportPlayer& player, const std::string& tag, Color tagColor, Color ringColor);
};

class MatchReportView : public Component, public ui::Closable {
 public:
  Ref<MatchReportPlayerView> leftPlayer, rightPlayer;
  Ref<MatchReportTeam> leftTeam, rightTeam;
  Ref<MatchReportBoard> board;
  Ref<MatchReportCurve> curve;
  Ref<engine::Text> resultText, resultSubText, opponentSideText, captionText, playLabel, lobbyLabel;
  Ref<engine::Button> closeButton, prevButton, playButton, nextButton, endButton, lobbyButton;
  float playStepSeconds = 1;
  static std::span<const base::Field> DescribedFields();

  void Show(std::shared_ptr<const ReportStory> story);  // on its last turn
  int Turn() const { return _turn; }
  void SetTurn(int index, bool instant);
  void TogglePlay();
  void StopPlay();

  void Created() override;
  void Frame() override;
  void CloseOnEscape() override { Close(); }

 private:
  void FillHeader();
  void WriteAnew();
  void GoTo(int index);
  Sequence PlayOn();
  void Close() { object().SetActive(false); }
  void Leave();

  std::shared_ptr<const ReportStory> _story;
  int _turn = 0;
  engine::SequenceHandle _playing;
};

}  // namespace match
