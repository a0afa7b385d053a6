/*
 * Builds one side's list of champions, a row for each. The row height is settled from the free
 * area and the number of champions before the rows are made, and the same result decides whether
 * the list scrolls. Each row then fills itself from the story and its champion's statistics.
 */
#include "match/end/report/match_report_team.h"

#include "match/end/screen/parts.h"

namespace match {

void MatchReportRowView::Show(const ReportStory& story, const core::MatchChampionStats& champion, bool isMvp) {
  const MatchEndScreenSO& config = story.config;
  bool isMine = champion.PlayerId == story.context.me;
  ShowSprite(portrait, story.Portrait(champion.Template, champion.Level, champion.SkinId, champion.PlayerId));
  if (portraitRing) portraitRing->borderColor = config.SideColor(isMine);
  ShowSprite(skull, champion.Alive ? nullptr : config.Skull(isMine));
  SetSprite(deathsIcon, config.Skull(isMine));
  ShowSprite(crown, isMvp ? config.mvpCrown : nullptr);
  if (background) background->borderColor = isMvp ? mvpBorderColor : borderColor;
  SetOpacity(this, champion.Alive ? 1 : deadAlpha);
  SetText(nameText, ReportStory::ChampName(champion.Template));
  ShowLine(subText, ReportStory::ChampionLine(champion));
  auto count = [this](Ref<engine::Text> label, int value, Color color) {
    SetText(label, std::to_string(value));
    // Counts below 1 take the muted colour, whatever colour the column has.
    SetColor(label, value < 1 ? zeroColor : color);
  };
  count(killsText, champion.Kills, killColor);
  count(deathsText, champion.Deaths, valueColor);
  count(energyText, champion.Energy, valueColor);
}

MatchReportTeam::Fit MatchReportTeam::FitRows(float areaHeight, std::size_t count) const {
  constexpr float unmeasured = 752;
  float area = areaHeight > 1 ? areaHeight : unmeasured;
  for (float spacing : {rowSpacing, std::min(rowSpacing, minRowSpacing)}) {
    // There is one gap fewer than rows, so one spacing is added to the area first. For 5 rows in
    // 420, spacing 10 gives 86 - 10 = 76, below the minimum of 78; spacing 4 gives 84 - 4 = 80,
    // which fits.
    float height = std::floor((area + spacing) / static_cast<float>(std::max<std::size_t>(count, 1))) - spacing;
    if (height >= minRowHeight) return {std::min(maxRowHeight, height), spacing};
  }
  return {std::min(maxRowHeight, std::max(minRowHeight, scrollRowHeight)), rowSpacing, true};
}

void MatchReportTeam::Show(const ReportStory& story, Name playerId) {
  if (!rows || !rowTemplate) return;
  rows->object().ClearChildren();
  const ReportStory::Rows champions = story.TeamRows(playerId);
  const core::MatchChampionStats* mvp = ReportStory::Mvp(champions);
  Fit fit = FitRows(transform().Size().y, champions.size());
  Apply(fit);
  for (const core::MatchChampionStats& champion : champions) {
    Object& row = *ShownCopy(rowTemplate, rows, champion.PawnId.Text());
    auto& layout = row.GetOrAdd<engine::LayoutElement>();
    layout.min.y = layout.preferred.y = fit.height;
    // The MVP is known by its address, so the loop must go by reference over the very list that
    // Mvp searched.
    row.Get<MatchReportRowView>()->Show(story, champion, &champion == mvp);
  }
  RebuildLayout(rows);
  // Undoes the offset that scrolling an earlier list may have left.
  SetPosition(rows, {});
}

void MatchReportTeam::Apply(const Fit& fit) {
  rows->spacing = fit.spacing;
  rows->padding.top = fit.scrolls ? CrownRoom : 0;
  if (mask) mask->SetEnabled(fit.scrolls);
  if (!scroll) return;
  scroll->Stop();
  scroll->SetEnabled(fit.scrolls);
}

}  // namespace match
