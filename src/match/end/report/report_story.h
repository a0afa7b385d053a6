#pragma once
// A report as one side reads it: its numbers, names and sentences. An index counts snapshots, which need not begin with
// the match's first turn.

#include "core/report/match_report_summons.h"
#include "core/report/momentum_calculator.h"
#include "match/end/match_end_screen_so.h"
#include "match/end/report/report_context.h"

namespace match {

class ReportStory {
 public:
  using Moment = core::MatchReportSummons::AttributedMoment;
  using Rows = std::vector<core::MatchChampionStats>;

  ReportStory(core::MatchReport report, ReportContext context, const MatchEndScreenSO& config);

  const core::MatchReport report;  // has a snapshot at least
  const ReportContext context;
  const MatchEndScreenSO& config;

  int LastTurn() const { return static_cast<int>(report.Snapshots.size()) - 1; }
  const core::MatchTurnSnapshot& Snapshot(int index) const;
  int IndexOfTurn(int turn) const;  // -1 for none
  const std::vector<core::MomentumTurn>& Momentum() const { return _momentum; }
  std::vector<Moment> Losses() const;  // kills and other deaths

  Rows TeamRows(Name playerId) const;
  static const core::MatchChampionStats* Mvp(const Rows& rows);  // none where nobody did anything

  // Rich text, but for the last three.
  std::string Caption(int index) const;
  std::string Tooltip(int index) const;
  std::string Subline(int index) const;
  static std::string PlayerLine(const ReportPlayer& player);
  static std::string ChampionLine(const core::MatchChampionStats& champion);

  static std::string ChampName(Name pawnTemplate);
  Ref<engine::Sprite> Portrait(Name pawnTemplate, int level, Name skinId, Name owner) const;

 private:
  std::string Tell(const Moment& moment) const;  // empty for what is not worth it
  std::string SideOfTooltip(bool isMine, float score, const core::MomentumCalculator::Contributions& parts) const;

  std::vector<core::PawnTemplate> _catalogue;
  core::MatchReportSummons::Owners _summonOwners;
  std::vector<Moment> _moments;
  std::vector<core::MomentumTurn> _momentum;
};

}  // namespace match
