/*
 * Opens a window over the profile page with one champion's career, and keeps at most one such
 * window at a time. Show closes the earlier window, spawns the layout for the device, wires its
 * buttons and hands the filling to a translation callback. That callback runs Fill, which writes
 * the heading, then the counters, the challenges and the footnote. The open window is held in a
 * static reference that Show sets and Close destroys.
 */
#include "features/profile/champions/profile_champion_detail.h"

#include "features/profile/champions/profile_champion_cards.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using ui::Loc, ui::SoundManager, ui::Sounds;

void ProfileChampionDetail::Show(Part pageRoot, const net::ChampionCareer& career) {
  if (!IsAvailable() || !pageRoot) return;
  Close();
  // Close has to run before this line, since the static reference is overwritten here and the
  // earlier window could no longer be reached through it.
  _open = Spawn(Look().ForDevice(), pageRoot)->Get<ProfileChampionDetail>();
  SoundManager::Sfx(&Sounds::windowOpen);
  if (!_open) return;
  for (Ref<Button> button : {_open->dimButton, _open->closeButton})
    WhenClicked(button, *_open, &ProfileChampionDetail::Close);
  // Fill is reached only through this callback. The career is captured by copy, because the
  // caller's reference need not live as long as the window.
  ui::KeepTranslated(*_open, [window = _open.Get(), career] { window->Fill(career); });
}

void ProfileChampionDetail::Close() {
  // With nothing open this returns before the sound, so a first Show plays only the opening sound.
  if (!_open) return;
  SoundManager::Sfx(&Sounds::windowClose);
  Destroy(_open);
}

void ProfileChampionDetail::Fill(const net::ChampionCareer& career) {
  constexpr float widerThanCard = 0.8f;
  ProfileChampions::ShowSplash(splash, career.id, widerThanCard);
  const content::PawnSO* champion = ProfileChampions::Find(career.id);
  const content::SkinSO* skin = champion ? champion->DefaultSkin() : nullptr;
  // A back light with zero alpha counts as not set, and leaves the colour that the layout came
  // with.
  if (skin && skin->collectionBackLight.a > 0) SetColor(backLight, skin->collectionBackLight);

  SetText(nameText, ProfileChampions::NameOf(career.id));
  std::string games = Loc::TOr("profile.eternals.sub", "{0} parties · {1} % de victoires", career.games,
                               ProfileStyle::WinRate(career.wins, career.games));
  // The separator is added only with a known date, since LastPlayed gives an empty text otherwise
  // and the dot would trail.
  SetText(subText, career.lastPlayed.empty() ? games : games + " · " + ProfileChampionRowView::LastPlayed(career));
  FillCounters(career);
  SetText(challengesTitle, Loc::TOr("profile.eternals.title", "DÉFIS DU CHAMPION"));
  ProfileChallengeRowView::FillAll(challenges, career);
  SetText(footnoteText, Loc::TOr("profile.eternals.footnote",
                                 "Comptés en partie classée, en tournoi et contre un bot. Les éliminations et morts "
                                 "viennent de l'historique des parties."));
}

void ProfileChampionDetail::FillCounters(const net::ChampionCareer& career) {
  using core::ChampionChallenges;
  // Kills and deaths rest on statGames, not on games: with 12 games and statGames at 0 a dash is
  // shown, as a 0 would claim a count that was never recorded.
  auto recorded = [&career](int count) { return career.statGames < 1 ? "-" : std::to_string(count); };
  auto eternal = [&career](std::string_view counter) { return std::to_string(EternalOf(career, counter)); };
  const std::pair<std::string, std::string> cells[] = {
      {Loc::TOr("profile.eternals.count.games", "Parties"), std::to_string(career.games)},
      {Loc::TOr("profile.eternals.count.wins", "Victoires"), std::to_string(career.wins)},
      {Loc::TOr("profile.eternals.count.kills", "Éliminations"), recorded(career.kills)},
      {Loc::TOr("profile.eternals.count.deaths", "Morts"), recorded(career.deaths)},
      {Loc::TOr("profile.eternals.count.evolves", "Montées de niveau"), eternal(ChampionChallenges::Evolves)},
      {Loc::TOr("profile.eternals.count.casts", "Sorts lancés"), eternal(ChampionChallenges::Casts)},
      {Loc::TOr("profile.eternals.count.energy", "Énergie ramassée"), eternal(ChampionChallenges::Energy)},
      {Loc::TOr("profile.eternals.count.duels", "Duels gagnés"), eternal(ChampionChallenges::Duels)}};
  // Slots are matched to the eight cells by position. A layout with ten slots gets its last two
  // hidden, and one with six leaves out the last two figures.
  for (std::size_t i = 0; i < counters.size(); ++i) {
    SetActive(counters[i], i < std::size(cells));
    if (!counters[i] || i >= std::size(cells)) continue;
    SetText(counters[i]->labelText, cells[i].first);
    SetText(counters[i]->valueText, cells[i].second);
  }
}

}  // namespace features
