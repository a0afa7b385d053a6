/*
 * Builds a row of cards from the player's careers and hides those that do not fit. FillChampions
 * copies a card for each played champion that is not hidden and has it fill both its sides;
 * SizeCards then sets the heights and Refit checks the widths. A card's flip component turns it on
 * pointer events and calls the handler set in AddCard to open the details.
 */
#include "features/profile/champions/profile_champion_cards.h"

#include "base/maths.h"
#include "engine/objects/clock.h"
#include "engine/ui/layout_group.h"
#include "features/parts.h"
#include "features/profile/champions/profile_champion_detail.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_page.h"
#include "features/profile/profile_style.h"
#include "features/social/social_ui.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using ui::Loc;

// Adds up widths in child order, with the row's padding and spacing. With room 500, padding 20,
// spacing 10 and cards of 150, the third ends at 20 + 3 * 150 + 2 * 10 = 490 and fits, while a
// fourth would need 650. The loop goes on after a card that is too wide, so a narrower one behind
// it can still show.
void ProfileCardsFit::Refit() {
  constexpr float tolerance = 0.5f;
  float room = transform().Size().x;
  if (room <= 1) return;
  auto* row = object().Get<engine::Row>();
  float spacing = row ? row->spacing : 0, used = row ? row->padding.Width() : 0;
  for (Object* child : object().Children()) {
    auto* card = child->Get<ProfileChampionRowView>();
    if (!card) continue;
    float width = card->Layout().preferred.x > 0 ? card->Layout().preferred.x : child->transform().Size().x;
    bool fits = room + tolerance >= used + width;
    child->SetActive(fits);
    if (fits) used += spacing + width;
  }
}

void ProfileChampionCards::FillChampions(const std::vector<net::ChampionCareer>& careers) {
  if (!championsContainer || !championRowTemplate) return;
  championsContainer->object().ClearChildren();
  _cards.clear();
  // Leaving out careers without games also keeps SizeCards from dividing by zero.
  for (const net::ChampionCareer& career : careers)
    if (career.games > 0 && !ProfileChampions::IsHidden(career.id)) AddCard(career);
  SetActive(championsEmptyText, _cards.empty());
  SizeCards();
  // New cards need not resize the row, so Resized cannot be relied on here.
  championsContainer->Refit();
}

void ProfileChampionCards::AddCard(const net::ChampionCareer& career) {
  ProfileChampionRowView* card = ShowCopy(championRowTemplate, championsContainer, "Card_" + career.id);
  card->Fill(career);
  _cards.push_back({card, career.games});
  // The handler holds a copy of the career, as the list it came from may be gone by the click.
  // Without the detail view no handler is set here.
  if (auto* flip = card->object().Get<ProfileCardFlip>(); flip && ProfileChampionDetail::IsAvailable())
    flip->onOpen = [career] { ProfileChampionDetail::Show(ProfilePage::Instance(), career); };
}

void ProfileChampionCards::SetHeights(float least, float most) {
  championCardMinHeight = least;
  championCardMaxHeight = most;
  SizeCards();
}

// Heights follow the games played, measured against the most played card: between 190 and 300, a
// card with 10 games where the most is 40 gets 190 + 110 * 0.25 = 217.5.
void ProfileChampionCards::SizeCards() {
  if (_cards.empty()) return;
  auto mostGames = static_cast<float>(std::ranges::max(_cards, {}, &PlayedCard::games).games);
  for (const auto& [card, games] : _cards)
    card->Layout().min.y = card->Layout().preferred.y =
        base::Lerp(championCardMinHeight, championCardMaxHeight, static_cast<float>(games) / mostGames);
}

// --- a card ---

void ProfileChampionRowView::Fill(const net::ChampionCareer& career) {
  ProfileChampions::ShowSplash(portrait, career.id);
  SetText(nameText, ProfileChampions::NameOf(career.id));
  SetText(gamesText, Loc::TOr("profile.champion_card_sub", "{0} parties · {1} %", career.games,
                              ProfileStyle::WinRate(career.wins, career.games)));
  FillChampionBack(career);
}

void ProfileChampionRowView::FillChampionBack(const net::ChampionCareer& career) {
  SetText(backNameText, ProfileChampions::NameOf(career.id));
  Write(backWinRateText, ui::CultureInUse().Percent(ProfileStyle::WinRate(career.wins, career.games)),
        ProfileStyle::WinColor);
  SetText(backWinRateLabel, Loc::TOr("profile.card.winrate", "de victoires"));
  FillRecord(career);

  // Divides by statGames, so it is called only where that is above 0: 45 kills in 10 games give
  // 4.5.
  auto perGame = [&career](int count) {
    return ui::CultureInUse().Number(static_cast<float>(count) / static_cast<float>(career.statGames), "0.0");
  };
  SetActive(backKdText, career.statGames > 0);
  if (career.statGames > 0)
    SetText(backKdText, Loc::TOr("profile.card.kd", "{0} élim. · {1} mort par partie", perGame(career.kills),
                                 perGame(career.deaths)));
  SetText(backChallengesTitle, Loc::TOr("profile.eternals.back_title", "DÉFIS"));
  ProfileChallengeRowView::FillAll(backChallenges, career);
  SetOrHide(backLastText, LastPlayed(career));
}

void ProfileChampionRowView::FillRecord(const net::ChampionCareer& career) {
  bool tellsOnlyWins = career.losses <= 0 && career.draws <= 0;
  // With neither losses nor draws recorded, the games not won count as losses: 30 games with 18
  // wins make 12, and the bars take 0.6 and 0.4.
  int losses = tellsOnlyWins ? std::max(0, career.games - career.wins) : career.losses;
  auto total = static_cast<float>(std::max(career.wins + career.draws + losses, 1));
  for (auto [bar, count] : {std::pair(barWins, career.wins), {barDraws, career.draws}, {barLosses, losses}})
    if (bar) bar->flexible.x = static_cast<float>(count) / total;
  SetActive(barDraws, career.draws > 0);
  SetText(backRecordText, Loc::TOr("profile.card.record", "{0} V · {1} N · {2} D", career.wins, career.draws, losses));
}

std::string ProfileChampionRowView::LastPlayed(const net::ChampionCareer& career) {
  // The empty text makes SetOrHide hide the line.
  if (career.lastPlayed.empty()) return "";
  return Loc::TOr("profile.card.last", "Dernière partie : {0}", SocialUi::Ago(career.lastPlayed));
}

// --- how it turns ---

void ProfileCardFlip::Enabled() {
  _wantBack = _closing = false;
  _phase = 1;
  ShowFace(false);
  ApplyScales();
}

void ProfileCardFlip::Frame() {
  constexpr float shortestTurn = 0.01f;
  // Each half of the turn takes halfSeconds: at 0.12, a frame of 0.03 s moves the phase by 0.25.
  // The floor avoids dividing by zero.
  float step = static_cast<float>(engine::Time().realDelta) / std::max(halfSeconds, shortestTurn);
  _closing = _closing || _wantBack != _showingBack;
  _phase = base::Clamp01(_closing ? _phase - step : _phase + step);
  // Clamping lands on exactly 0, so the comparison holds. The face changes here, where the card is
  // at its thinnest.
  if (_closing && _phase == 0) {
    ui::SoundManager::Sfx(_wantBack ? &ui::Sounds::profileCardFlip : &ui::Sounds::profileCardFlipBack);
    ShowFace(_wantBack);
    _closing = false;
  }
  ApplyScales();
}

void ProfileCardFlip::ShowFace(bool isBack) {
  _showingBack = isBack;
  SetActive(front, !isBack);
  SetActive(back, isBack);
}

void ProfileCardFlip::ApplyScales() {
  constexpr float thinnest = 0.001f;
  float size = _showingBack || _wantBack ? hoverScale : 1;
  for (Ref<Object> face : {front, back}) SetStretch(face, {size * std::max(base::Smoothstep(_phase), thinnest), size});
}

// A finger enters and leaves with every tap, and could never keep a card turned.
void ProfileCardFlip::PointerEnter(engine::PointerEvent& event) {
  if (!event.IsTouch()) _wantBack = true;
}

void ProfileCardFlip::PointerExit(engine::PointerEvent& event) {
  if (!event.IsTouch()) _wantBack = false;
}

void ProfileCardFlip::PointerClick(engine::PointerEvent& event) {
  // A mouse click, or a tap on a back already showing, opens the card.
  if (!event.IsTouch() || _showingBack) return onOpen ? onOpen() : void();
  // Turns back the whole row, this card included, so its own wish is set afterwards.
  if (Object* row = object().Parent())
    for (ProfileCardFlip* card : row->AllInChildren<ProfileCardFlip>()) card->_wantBack = false;
  _wantBack = true;
}

}  // namespace features
