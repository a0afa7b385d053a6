#include "match/end/report/match_report_panel.h"

#include "match/end/ended_match.h"
#include "match/end/game_over_panel.h"
#include "match/orchestration/game_manager.h"
#include "ui/sound/ui_sfx.h"

namespace match {

bool MatchReportPanel::Show(const core::MatchReport& report, Context context) {
  MatchReportView* view = report.Snapshots.empty() ? nullptr : Instance().Open();
  if (!view) return false;
  view->Show(std::make_shared<const ReportStory>(report, std::move(context), *Config()));
  ui::UiSfx::Replace(&ui::Sounds::reportOpen);
  return true;
}

bool MatchReportPanel::OpenForCurrentGame(GameOverResult outcome, std::string resultText, Color resultColor,
                                          std::function<void()> onLobby, std::string lobbyLabel, int eloAfter) {
  GameManager& game = GameManager::Instance();
  const core::MatchReport* report = RecordedReport(game);
  if (!report) return false;
  Context context{.outcome = outcome,
                  .resultText = std::move(resultText),
                  .resultColor = resultColor,
                  .tagColor = ColorForResult(outcome),
                  .ending = WhyItEnded(game),
                  .onLobby = std::move(onLobby),
                  .lobbyLabel = std::move(lobbyLabel)};
  DescribePlayers(context, game, *report, eloAfter);
  return Show(*report, std::move(context));
}

}  // namespace match
