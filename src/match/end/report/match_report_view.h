#pragma once
// The root of the report's template: it hands the report to its parts, and holds the turn that they show.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/end/report/report_story.h"
#include "ui/escape/escape_router.h"

namespace match {

class MatchReportBoard;
class MatchReportCurve;
class MatchReportTeam;
struct MatchReportPlayerView;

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
  void GoTo(int index);
  Sequence PlayOn();
  void Close() { object().SetActive(false); }
  void Leave();

  std::shared_ptr<const ReportStory> _story;
  int _turn = 0;
  engine::SequenceHandle _playing;
};

}  // namespace match
