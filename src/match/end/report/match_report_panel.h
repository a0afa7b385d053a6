#pragma once
// The window that shows a match as a report: the one just played, or any other.
//
//   MatchReportPanel::Show(session.Report, {.me = viewerId, .them = otherId, .mePlayer = {.name = "Ann"}});

#include "match/end/lasting_window.h"
#include "match/end/report/match_report_view.h"

namespace match {

class MatchReportPanel : public LastingWindow<MatchReportPanel, MatchReportView> {
 public:
  static constexpr std::string_view ObjectName = "MatchReportPanel";
  using Context = ReportContext;
  using PlayerInfo = ReportPlayer;

  static Ref<MatchEndScreenSO> Config() { return MatchEndScreenSO::Load(); }
  static content::Layouts Look() {
    return content::Layouts::Of(&MatchEndScreenSO::reportPrefab, &MatchEndScreenSO::reportPrefabMobile);
  }

  // Whether it opened. It keeps a copy of the report.
  static bool Show(const core::MatchReport& report, Context context);
  // Without a label its button leads where the match usually does.
  static bool OpenForCurrentGame(GameOverResult outcome, const EndRequest& end, const std::string& lobbyLabel,
                                 int eloAfter);
  static void Hide() { engine::SetActive(OpenView(), false); }
};

}  // namespace match
