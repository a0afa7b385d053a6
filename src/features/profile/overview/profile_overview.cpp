/*
 * Fills the overview page from a profile. Wire hands the player to the identity and rating blocks
 * and has to run before Fill, which relies on that when it refreshes them. Fill then passes the
 * form and champions on to their own views and writes the figures itself. ApplyKingSkin is
 * separate and depends only on a skin id.
 */
#include "features/profile/overview/profile_overview.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/profile/profile_style.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/rig/animated_splash.h"

namespace features {

using ui::Loc;

void ProfileOverview::Wire(const ShownPlayer& player) {
  // The blocks are optional; an absent one is skipped here and in Fill.
  if (identity) identity->Wire(player);
  if (rating) rating->Wire(player);
}

void ProfileOverview::Fill(const net::PlayerProfileInfo& profile) {
  if (identity) identity->FillIdentity();
  FillNumbers(profile);
  if (formContainer) formContainer->Show(profile.form);
  if (champions) champions->FillChampions(profile.champions);
  // Playing is offered on one's own profile only.
  SetActive(playButton, profile.isSelf);
  if (rating) rating->Refresh();
}

void ProfileOverview::FillNumbers(const net::PlayerProfileInfo& profile) {
  SetText(eloValue, std::to_string(profile.eloRating));
  // Ranks start at 1, so anything lower means not ranked yet.
  SetText(eloSub, profile.rank < 1 ? Loc::TOr("profile.unranked", "pas encore classé")
                                   : Loc::TOr("profile.rank_of", "{0} sur {1}", ui::LocFormat::Ordinal(profile.rank),
                                              profile.totalRanked));
  // Wins, draws, losses, in the order of the caption below. These are the season's, while the win
  // rate uses the overall totals.
  SetText(recordValue, base::Format("{0}-{1}-{2}", profile.seasonWins, profile.seasonDraws, profile.seasonLosses));
  SetText(recordSub, Loc::TOr("profile.record_sub", "victoires · nuls · défaites"));
  int winRate = ProfileStyle::WinRate(profile.wins, profile.games);
  // Without games a percentage would mean nothing, so a dash is shown.
  SetText(winRateValue, profile.games < 1 ? "-" : ui::CultureInUse().Percent(winRate));
  SetText(winRateSub, Loc::TOr("profile.games_count", "{0} parties", profile.games));
  SetText(streakValue, std::to_string(profile.currentStreak));
  SetText(streakSub, Loc::TOr("profile.streak_best", "record : {0} de suite", profile.bestStreak));
}

// --- the king ---

void ProfileKing::ApplyKingSkin(std::string_view skinId) {
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  const content::SkinSO* skin = king ? king->GetSkin(skinId) : nullptr;
  // Without a king or a matching skin the glow falls back to orange and the splash is hidden.
  Color light = skin ? skin->collectionBackLight : Color{1, 0.45f, 0.2f};
  SetColor(glowMain, light.WithAlpha(glowAlpha));
  SetColor(glowSecond, {0.6f * light.r, 0.35f * light.g, 0.45f * light.b, glowSecondAlpha});

  Ref<Sprite> art = skin ? content::Load(skin->splashArt) : nullptr;
  if (!art && skin) art = content::Load(skin->frontSplash);
  SetSprite(kingSplash, art);
  SetActive(kingSplash, static_cast<bool>(art));
  // Comes last, so that it works on the sprite and visibility just set.
  ui::AnimatedSplash::Refresh(kingSplash);
}

}  // namespace features
