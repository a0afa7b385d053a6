/*
 * Opens the report window, either for a report handed in or for the one recorded in the current
 * game. The second way builds a context from the game and then goes through the first.
 */
#include "match/end/report/match_report_panel.h"

#include "match/end/ended_match.h"
#include "match/end/game_over_panel.h"
#include "match/orchestration/game_manager.h"
#include "ui/sound/ui_sfx.h"

namespace match {

bool MatchReportPanel::Show(const core::MatchReport& report, Context context) {
  // Without snapshots there is no turn to show, so the window is not even opened.
  MatchReportView* view = report.Snapshots.empty() ? nullptr : Instance().Open();
  if (!view) return false;
  view->Show(std::make_shared<const ReportStory>(report, std::move(context), *Config()));
  ui::UiSfx::Replace(&ui::Sounds::reportOpen);
  return true;
}

bool MatchReportPanel::OpenForCurrentGame(GameOverResult outcome, const EndRequest& end, const std::string& lobbyLabel,
                                          int eloAfter) {
  const core::MatchReport* report = RecordedReport(GameManager::Instance());
  if (!report) return false;
  // It captures copies, the report among them, because the window can call it again long after
  // this method has returned.
  auto describe = [=, report = *report] {
    GameManager& game = GameManager::Instance();
    Context context{.outcome = outcome,
                    .resultText = end.anew ? end.anew().resultText : end.resultText,
                    .resultColor = end.resultColor,
                    .tagColor = ColorForResult(outcome),
                    .ending = WhyItEnded(game),
                    .onLobby = end.onLobby,
                    .lobbyLabel = lobbyLabel.empty() ? WayBackLabel(game) : lobbyLabel};
    DescribePlayers(context, game, report, eloAfter);
    return context;
  };
  Context context = describe();
  // Stored apart, since the context that describe returns has no anew of its own.
  context.anew = describe;
  return Show(*report, std::move(context));
}

}  // namespace match
