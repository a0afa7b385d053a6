#include "features/profile/overview/profile_overview.h"

#include "features/profile/profile_style.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void ProfileOverview::Wire(const ShownPlayer& player) {
  if (identity) identity->Wire(player);
  if (rating) rating->Wire(player);
}

void ProfileOverview::Fill(const net::PlayerProfileInfo& profile) {
  if (identity) identity->FillIdentity();
  FillNumbers(profile);
  if (formContainer) formContainer->Show(profile.form);
  if (champions) champions->FillChampions(profile.champions);
  SetActive(playButton, profile.isSelf);
  if (rating) rating->Refresh();
}

void ProfileOverview::FillNumbers(const net::PlayerProfileInfo& profile) {
  SetText(eloValue, std::to_string(profile.eloRating));
  SetText(eloSub, profile.rank < 1 ? Loc::TOr("profile.unranked", "pas encore classé")
                                   : Loc::TOr("profile.rank_of", "{0} sur {1}", ui::LocFormat::Ordinal(profile.rank),
                                              profile.totalRanked));
  SetText(recordValue, base::Format("{0}-{1}-{2}", profile.seasonWins, profile.seasonDraws, profile.seasonLosses));
  SetText(recordSub, Loc::TOr("profile.record_sub", "victoires · nuls · défaites"));
  int winRate = ProfileStyle::WinRate(profile.wins, profile.games);
  SetText(winRateValue, profile.games < 1 ? "-" : base::Format("{0} %", winRate));
  SetText(winRateSub, Loc::TOr("profile.games_count", "{0} parties", profile.games));
  SetText(streakValue, std::to_string(profile.currentStreak));
  SetText(streakSub, Loc::TOr("profile.streak_best", "record : {0} de suite", profile.bestStreak));
}

}  // namespace features
