/*
 * Fills one row of the match history: colours by result, pawn icons of both sides, score and
 * rating change. Fill does the whole row and calls Write for the result and mode texts, which can
 * be repeated alone.
 */
#include "features/profile/history/profile_match_row_view.h"

#include "engine/ui/panel.h"
#include "features/profile/profile_champions.h"
#include "ui/style/rgb.h"

namespace features {
namespace {

// Does nothing without a container or template. Names that aren't playable get no icon, so a side
// can show fewer icons than names.
void FillPawnIcons(Part container, Part iconTemplate, const std::vector<std::string>& names, bool enemy) {
  constexpr float enemyAlpha = 0.75f;
  constexpr Color enemyRing = ui::Rgb(0xC8A0C8, 110);
  if (!container || !iconTemplate) return;
  for (const content::PawnSO* champion : ProfileChampions::PlayableFromNames(names)) {
    Object& icon = *Clone(iconTemplate, container);
    icon.SetActive(true);
    Picture* portrait = icon.InChildren<Picture>(engine::Inactive::Include);
    SetSprite(portrait, ProfileChampions::Portrait(*champion));
    if (!enemy) continue;
    SetAlpha(portrait, enemyAlpha);
    // A template without a "Ring" child is fine: its enemy icons are then only dimmed.
    if (Object* ring = icon.Find("Ring")) ring->GetOrAdd<engine::Panel>().borderColor = enemyRing;
  }
}

}  // namespace

void ProfileMatchRowView::Fill(const net::MatchHistoryEntry& match, Part pawnIconTemplate) {
  Color color = PastMatch::ResultColor(match);
  SetColor(stripe, color);
  SetColor(background, color.WithAlpha(match.IsDraw() ? 0.17f : 0.24f));
  // A newly filled row starts out unselected.
  SetActive(selectedFrame, false);
  Write(match);
  FillPawnIcons(myPawns, pawnIconTemplate, match.MyPawns, false);
  FillPawnIcons(theirPawns, pawnIconTemplate, match.OpponentPawns, true);
  SetText(scoreText, base::Format("{0} - {1}", match.MyKills, match.OpponentKills));
  PastMatch::ShowRatingChange(eloText, match);
}

// Touches texts only, so calling it again leaves no duplicate icons behind.
void ProfileMatchRowView::Write(const net::MatchHistoryEntry& match) {
  PastMatch::ShowResult(resultText, match);
  SetText(modeText, PastMatch::ModeLabel(match, false) + " · " + PastMatch::When(PastMatch::EndOf(match)));
}

}  // namespace features
