/*
 * Fills the panel of one chosen past match, and the history list's row for a match. ShowDetail
 * drives the panel: it writes the result and the opponent, rebuilds both teams, then decides from
 * the recorded data which of the curve, the replay button and the explanatory note are shown. Both
 * teams come from TeamOf, which turns either per-pawn stats or bare name lists into the same
 * champion and text pairs. The panel keeps no copy of the match, so another choice means another
 * ShowDetail.
 */
#include "features/profile/history/profile_match_detail.h"

#include "features/parts.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"
#include "ui/style/rgb.h"

namespace features {
namespace {

using ui::Loc, ui::Rgb;

// The champion is borrowed from the content, not owned. The text stays empty where the match has
// no per-pawn stats.
struct TeamMember {
  const content::PawnSO* champion;
  std::string killsAndDeaths;
};

// Without per-pawn stats the team is built from the recorded names and has no kill counts. With
// them, the first entry of a champion wins and the team stops growing at TeamSize. Entries "2 / 1"
// and "0 / 3" for one champion on one side thus give a single card with "2 / 1".
std::vector<TeamMember> TeamOf(const net::MatchHistoryEntry& match, bool mine) {
  std::vector<TeamMember> team;
  if (match.PawnStats.empty())
    for (auto* champion : ProfileChampions::PlayableFromNames(mine ? match.MyPawns : match.OpponentPawns))
      team.push_back({champion, ""});
  for (const net::MatchPawnStats& stats : match.PawnStats) {
    // An entry of the other side becomes null here, so the check below drops it in the same way as
    // a template that Find doesn't know.
    const content::PawnSO* champion = stats.Mine == mine ? ProfileChampions::Find(stats.Template) : nullptr;
    if (!champion || std::ranges::count(team, champion, &TeamMember::champion)) continue;
    if (team.size() < ProfileChampions::TeamSize)
      team.push_back({champion, base::Format("{0} / {1}", stats.Kills, stats.Deaths)});
  }
  return team;
}

std::string OpponentBorder(const std::string& borderId) {
  return net::NetworkManager::Instance().ownership.ResolveBorderId(borderId);
}

// Adds one clone per playable name and removes none, so a second call on the same container would
// add the icons again.
void FillPawnIcons(Part container, Part iconTemplate, const std::vector<std::string>& names, bool enemy) {
  constexpr float enemyAlpha = 0.75f;
  constexpr Color enemyRing = ui::Rgb(0xC8A0C8, 110);
  if (!container || !iconTemplate) return;
  for (const content::PawnSO* champion : ProfileChampions::PlayableFromNames(names)) {
    Object& icon = *Clone(iconTemplate, container);
    icon.SetActive(true);
    // Inactive children count too, so the portrait is found even if the template keeps it switched
    // off.
    Picture* portrait = icon.InChildren<Picture>(engine::Inactive::Include);
    SetSprite(portrait, ProfileChampions::Portrait(*champion));
    // Own icons are finished here; what follows dims the enemy's portrait and tints its ring.
    if (!enemy) continue;
    SetAlpha(portrait, enemyAlpha);
    if (Object* ring = icon.Find("Ring")) ring->GetOrAdd<engine::Panel>().borderColor = enemyRing;
  }
}

}  // namespace

void ProfileMatchDetail::ShowDetail(const net::MatchHistoryEntry& match, const OpponentLooks& opponents) {
  object().SetActive(true);
  FillResult(match);
  FillOpponent(match, opponents.Of(match.OpponentId));
  FillDetailTeam(detailMineContainer, match, true);
  FillDetailTeam(detailTheirsContainer, match, false);
  // A busy state set for the match shown before would otherwise carry over to this one and keep
  // its buttons locked.
  SetReplayButtonsBusy(false);

  // A curve needs two values: MomentumCurve::Of divides by the last index, which would be 0 for a
  // single value.
  bool hasCurve = match.Momentum.size() > 1;
  SetActive(detailMomentumRoot, hasCurve);
  if (hasCurve && detailMomentumRoot) detailMomentumRoot->DrawMomentum(match);
  // The note appears if either the curve or the pawn stats are missing, so it can stand together
  // with a drawn curve.
  SetActive(detailNoDataText, !hasCurve || match.PawnStats.empty());
  // No turns means that the match ended before it began: there is nothing to replay, and the note
  // gives that reason.
  bool wasPlayed = match.TurnCount > 0;
  SetActive(detailReplayButton, wasPlayed);
  SetText(detailNoDataText,
          wasPlayed ? Loc::TOr("profile.detail_no_data",
                               "Le détail des éliminations et le fil de la partie ne sont enregistrés que depuis "
                               "le 30 septembre 2026.")
                    : Loc::TOr("profile.detail_not_played", "Forfait avant que le premier tour ne soit joué."));
}

void ProfileMatchDetail::FillResult(const net::MatchHistoryEntry& match) {
  PastMatch::ShowResult(detailResultText, match);
  SetText(detailSubText,
          PastMatch::ModeLabel(match, true) + PastMatch::ByForfeit(match) + " · " +
              PastMatch::When(PastMatch::EndOf(match)) + " · " +
              Loc::TOr("profile.turns_minutes", "{0} tours · {1} min", match.TurnCount, PastMatch::Minutes(match)));
  PastMatch::ShowRatingChange(detailEloText, match);
  // The rating after the match is shown for rated matches only; for others the text is still set,
  // but hidden.
  SetActive(detailEloSubText, PastMatch::IsRated(match));
  SetText(detailEloSubText, Loc::TOr("profile.elo_after", "ELO {0}", match.EloAfter));
}

// A missing name becomes "?". The button needs an opponent with an id who is not a bot.
void ProfileMatchDetail::FillOpponent(const net::MatchHistoryEntry& match, const OpponentLooks::Worn& worn) {
  if (detailOpponentAvatar) detailOpponentAvatar->Show(worn.avatarId, OpponentBorder(worn.borderId));
  SetText(detailOpponentName, match.OpponentName.empty() ? "?" : base::Upper(match.OpponentName));
  SetInteractable(detailOpponentButton, !match.OpponentId.empty() && !match.VsBot);
}

void ProfileMatchDetail::FillDetailTeam(Ref<Object> container, const net::MatchHistoryEntry& match, bool mine) {
  if (!container || !detailPawnTemplate) return;
  // Cards of the match shown before go first, as the loop only adds.
  container->ClearChildren();
  // The loop keeps the returned vector alive to its end, so the bound references stay valid.
  for (const auto& [champion, killsAndDeaths] : TeamOf(match, mine)) {
    ProfileDetailPawnView* card = ShowCopy(detailPawnTemplate, container);
    ShowSprite(card->portrait, ProfileChampions::Portrait(*champion));
    SetBorder(card->ring, mine ? Rgb(0xFFD27A, 160) : Rgb(0xC8A0C8, 120));
    SetText(card->nameText, champion->LocalizedName());
    SetText(card->kdText, killsAndDeaths);
    SetColor(card->kdText, mine ? ProfileStyle::GoldText : Rgb(0xE9C7E0));
  }
}

void ProfileMatchDetail::SetReplayButtonsBusy(bool isBusy) {
  SetInteractable(detailReportButton, !isBusy);
  SetInteractable(detailReplayButton, !isBusy);
  SetText(detailReplayText,
          isBusy ? Loc::TOr("profile.loading", "Chargement...") : Loc::TOr("replay.watch", "REVOIR LA PARTIE"));
}

// --- in the list ---

void ProfileMatchRowView::Fill(const net::MatchHistoryEntry& match, Part pawnIconTemplate) {
  Color color = PastMatch::ResultColor(match);
  SetColor(stripe, color);
  // A draw gets a fainter background, 0.17 against 0.24, in the same hue as the stripe.
  SetColor(background, color.WithAlpha(match.IsDraw() ? 0.17f : 0.24f));
  SetActive(selectedFrame, false);
  // Kept apart from the icons so that the texts can be written again without cloning pawns a
  // second time.
  Write(match);
  FillPawnIcons(myPawns, pawnIconTemplate, match.MyPawns, false);
  FillPawnIcons(theirPawns, pawnIconTemplate, match.OpponentPawns, true);
  SetText(scoreText, base::Format("{0} - {1}", match.MyKills, match.OpponentKills));
  PastMatch::ShowRatingChange(eloText, match);
}

void ProfileMatchRowView::Write(const net::MatchHistoryEntry& match) {
  PastMatch::ShowResult(resultText, match);
  SetText(modeText, PastMatch::ModeLabel(match, false) + " · " + PastMatch::When(PastMatch::EndOf(match)));
}

}  // namespace features
