/*
 * Fills both sides of a champion's card from one career record. Fill writes the front and then
 * calls FillChampionBack, which adds the win rate, the record bars, the averages per game, the
 * challenges and the last game. LastPlayed is static because the detail window uses the same
 * wording.
 */
#include "features/profile/champions/profile_champion_row_view.h"

#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"
#include "features/social/social_ui.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void ProfileChampionRowView::Fill(const net::ChampionCareer& career) {
  ProfileChampions::ShowSplash(portrait, career.id);
  SetText(nameText, ProfileChampions::NameOf(career.id));
  SetText(gamesText, Loc::TOr("profile.champion_card_sub", "{0} parties · {1} %", career.games,
                              ProfileStyle::WinRate(career.wins, career.games)));
  FillChampionBack(career);
}

void ProfileChampionRowView::FillChampionBack(const net::ChampionCareer& career) {
  SetText(backNameText, ProfileChampions::NameOf(career.id));
  SocialUi::Set(backWinRateText, base::Format("{0} %", ProfileStyle::WinRate(career.wins, career.games)),
                ProfileStyle::WinColor);
  SetText(backWinRateLabel, Loc::TOr("profile.card.winrate", "de victoires"));
  FillRecord(career);

  // Divides by statGames, the games whose kills and deaths were recorded: 9 kills over 6 such
  // games give 1.5. It must be called only with statGames above 0, which the check below ensures.
  auto perGame = [&career](int count) {
    return ProfileStyle::Culture().Number(static_cast<float>(count) / static_cast<float>(career.statGames), "0.0");
  };
  SetActive(backKdText, career.statGames > 0);
  if (career.statGames > 0)
    SetText(backKdText, Loc::TOr("profile.card.kd", "{0} élim. · {1} mort par partie", perGame(career.kills),
                                 perGame(career.deaths)));
  SetText(backChallengesTitle, Loc::TOr("profile.eternals.back_title", "DÉFIS"));
  ProfileChallengeRowView::FillAll(backChallenges, career);
  SocialUi::SetOrHide(backLastText, LastPlayed(career));
}

void ProfileChampionRowView::FillRecord(const net::ChampionCareer& career) {
  // A record with neither losses nor draws is read as one that tells only its wins, and the
  // remaining games are counted as losses. With 10 games and 6 wins that makes 4 losses, and bars
  // of 0.6, 0 and 0.4. The floor of 0 covers a record with more wins than games.
  bool tellsOnlyWins = career.losses <= 0 && career.draws <= 0;
  int losses = tellsOnlyWins ? std::max(0, career.games - career.wins) : career.losses;
  // At least 1, so that a career without games gives empty bars and no division by zero.
  auto total = static_cast<float>(std::max(career.wins + career.draws + losses, 1));
  for (auto [bar, count] : {std::pair(barWins, career.wins), {barDraws, career.draws}, {barLosses, losses}})
    if (bar) bar->flexible.x = static_cast<float>(count) / total;
  SetActive(barDraws, career.draws > 0);
  SetText(backRecordText, Loc::TOr("profile.card.record", "{0} V · {1} N · {2} D", career.wins, career.draws, losses));
}

std::string ProfileChampionRowView::LastPlayed(const net::ChampionCareer& career) {
  if (career.lastPlayed.empty()) return "";
  return Loc::TOr("profile.card.last", "Dernière partie : {0}", SocialUi::Ago(career.lastPlayed));
}

}  // namespace features
