/*
 * Shows how a tournament ended for the player and what he won, one result at a time. Show queues a
 * result, and ShowNext brings out the first when none is on screen and no match or draft is on;
 * _current holds the one shown. If a match or draft gets in the way, GiveWay puts it back at the
 * front of the queue. Fill writes the texts and makes the prize cards, then Intro animates those
 * cards, so it has to run after Fill. Either button closes the result and leads to the next.
 */
#include "features/tournaments/tournament_reward_popup.h"

#include <numbers>

#include "engine/objects/scenes.h"
#include "features/shop/reward_windows.h"
#include "features/tournaments/tournament_panel.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/culture_in_use.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/chest_opening_vfx.h"

namespace features {
namespace {

using match::TournamentClient, net::TournamentFinishedInfo, ui::CosmeticIconResolver, ui::Loc;
using ui::RewardScreenSO, ui::SoundManager, ui::Sounds;

// The caller names the sprite by member pointer, so this is the one place that handles art that
// didn't load, by giving null.
Ref<Sprite> ArtOf(Ref<Sprite> RewardScreenSO::*sprite) {
  Ref<RewardScreenSO> art = RewardScreenSO::Load();
  return art ? art.Get()->*sprite : nullptr;
}

// In the order in which each kind first comes.
std::vector<std::pair<std::string, int>> ChestsOf(const TournamentFinishedInfo& info) {
  // Ids a, b, a give a twice and b once.
  std::vector<std::pair<std::string, int>> chests;
  for (const std::string& id : info.chestIds)
    if (std::ranges::none_of(chests, [&](const auto& kind) { return kind.first == id; }))
      chests.emplace_back(id, std::ranges::count(info.chestIds, id));
  // With a count but no ids, the chests become a single kind with an empty id, so they still get a
  // card.
  if (chests.empty() && info.chestCount > 0) chests.emplace_back("", info.chestCount);
  return chests;
}

// The cards stand and rise in this order. Amounts of zero give no card, so an empty list means
// that nothing was won; the sound, the header and the note depend on that.
std::vector<Prize> PrizesOf(const TournamentFinishedInfo& info) {
  std::vector<Prize> prizes;
  auto number = [](int amount) { return ui::CultureInUse().Number(amount); };
  if (info.gold > 0) prizes.push_back(Prize::Gold(number(info.gold)));
  if (info.diamonds > 0) prizes.push_back(Prize::Diamonds(number(info.diamonds)));
  if (info.xp > 0) prizes.push_back(Prize::Xp(number(info.xp)));
  for (const auto& [id, count] : ChestsOf(info)) prizes.push_back(Prize::Chest(id, count));
  for (const std::string& id : info.items) prizes.push_back(Prize::Item(id));
  return prizes;
}

void WritePlace(TournamentRewardView& view, const TournamentFinishedInfo& info) {
  std::string rank = TournamentClient::RankLabel(info.rank, info.rankTo);
  SetText(view.title, match::DisplayName(info));
  SetText(view.rankText, rank);
  SetText(view.rankOf, Loc::TOr("tournament.reward.of", "sur {0}", info.totalPlayers));
  SetText(view.subtitle, info.rank == 1 ? Loc::TOr("tournament.reward.champion", "Tu remportes le tournoi !")
                                        : Loc::TOr("tournament.reward.rank", "Tu finis {0} sur {1} joueurs.", rank,
                                                   info.totalPlayers));
  // Places 1 to 3 get a crown. Any other rank, 0 included, gets no sprite, so the colour chosen
  // below doesn't matter for it.
  ShowSprite(view.crown, info.rank >= 1 && info.rank <= 3 ? ArtOf(&RewardScreenSO::crownSprite) : nullptr);
  SetColor(view.crown, info.rank == 1   ? Color{}
                       : info.rank == 2 ? Color{0.82f, 0.86f, 0.92f, 1}
                                        : Color{0.86f, 0.6f, 0.4f, 1});
}

float Cubed(float x) { return x * x * x; }

// Grows from 0.4 to 1 between 0.1 and 0.55 s, with a swell that passes full size on the way. At
// 0.325 s, a is 0.5: the growth gives 0.925 and the swell 1.09, so about 1.01. At both ends the
// swell is nothing.
float EmblemScale(float t) {
  float a = base::Clamp01((t - 0.1f) / 0.45f);
  return std::lerp(0.4f, 1.0f, 1 - Cubed(1 - a)) * (1 + 0.18f * std::sin(std::numbers::pi_v<float> * a) * (1 - a));
}

}  // namespace

void TournamentRewardPopup::Show(const TournamentFinishedInfo& info) {
  // A result goes through the queue even if it can be shown at once, so results keep their order
  // and one that comes during a match waits.
  Instance()._queue.push_back(info);
  Instance().ShowNext();
}

void TournamentRewardPopup::Created() {
  FollowMatches(*this, [this] { GiveWay(); });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    // Only the texts and cards are made again; the intro isn't replayed.
    if (_current) Fill(*_current);
  });
}

bool TournamentRewardPopup::Build() {
  // A failed spawn leaves _view empty, so the next call tries again.
  if (_view) return true;
  _view = engine::Spawn<TournamentRewardView>("tournaments/reward_popup", object());
  if (!_view) return false;
  SetSprite(_view->vignette, ui::ChestOpeningVfx::Vignette());
  WhenClicked(_view->primary, *this, &TournamentRewardPopup::OnPrimary);
  WhenClicked(_view->secondary, *this, &TournamentRewardPopup::OnSecondary);
  return true;
}

void TournamentRewardPopup::GiveWay() {
  if (_current && InMatchOrDraft()) {
    // It goes to the front to be shown again before later results. The exchange also empties
    // _current, without which ShowNext would return at once.
    _queue.push_front(*std::exchange(_current, std::nullopt));
    _intro.Stop();
    SetActive(_view, false);
  }
  ShowNext();
}

void TournamentRewardPopup::ShowNext() {
  // Build comes last, so no view is made without need, and the result is still in the queue if it
  // fails.
  if (_current || _queue.empty() || InMatchOrDraft() || !Build()) return;
  _current = std::move(_queue.front());
  _queue.pop_front();
  CosmeticIconResolver::EnsureCatalog();
  SetActive(_view, true);
  Fill(*_current);
  // A place without prizes gets its own sound here; otherwise the cards bring theirs in Intro.
  if (PrizesOf(*_current).empty()) SoundManager::Sfx(&Sounds::tournamentEliminated);
  _intro.Restart(*this, Intro());
}

void TournamentRewardPopup::Fill(const TournamentFinishedInfo& info) {
  TournamentRewardView& view = *_view;
  WritePlace(view, info);
  std::vector<Prize> prizes = PrizesOf(info);
  // The same view is filled again for the next result or a new language, so the old cards have to
  // go first.
  tournament_page::Clear(view.cardsRow);
  for (const Prize& prize : prizes)
    if (PrizeCard* card = ShowCopy(view.cardTemplate, view.cardsRow)) card->Show(prize);

  bool hasChests = !ChestsOf(info).empty();
  SetText(view.rewardsHeader,
          prizes.empty() ? Loc::TOr("tournament.reward.none", "Pas de récompense à cette place. Merci d'avoir joué !")
                         : Loc::TOr("tournament.reward.header", "TES RÉCOMPENSES"));
  SetText(view.note,
          hasChests ? Loc::TOr("tournament.reward.note_chests", "Déjà versé sur ton compte. Tes coffres t'attendent.")
          : prizes.empty() ? ""
                           : Loc::TOr("tournament.reward.note", "Déjà versé sur ton compte."));
  SetText(view.primaryLabel, hasChests ? Loc::TOr("tournament.reward.open_chests", "OUVRIR MES COFFRES")
                                       : Loc::TOr("tournament.reward.continue", "CONTINUER"));
}

// The emblem grows, then the cards rise into their places one after another.
Sequence TournamentRewardPopup::Intro() {
  std::vector<std::pair<Ref<PrizeCard>, Vec2>> cards;
  // Forces the layout now, since the cards were only just made and PositionOf must read their
  // final places.
  engine::RebuildLayout(_view->cardsRow);
  if (_view->cardsRow)
    for (auto* card : _view->cardsRow->AllInChildren<PrizeCard>()) cards.emplace_back(card, PositionOf(card));
  // The last of n cards comes to rest at 0.72 + 0.08n seconds, 0.18 s before the end. With three
  // cards that is 0.96 of 1.14 s.
  const float total = 0.9f + 0.08f * static_cast<float>(cards.size());
  std::size_t risen = 0;
  for (float t = 0; t < total; co_await engine::NextFrame()) {
    // Time moves on inside the loop, so the last pass runs with t at or beyond the total and
    // leaves everything at its final value.
    t += static_cast<float>(engine::Time().realDelta);
    SetAlpha(_view->veil, base::Clamp01(4 * t));
    SetScale(_view->emblem, EmblemScale(t));
    for (std::size_t i = 0; i < cards.size(); ++i) {
      // The share of the way still to go, from 1 down to 0, falling fast at first. Halfway through
      // its 0.35 s a card has 0.125 left: it lies 7.5 units low and is 0.875 opaque.
      float left = Cubed(1 - base::Clamp01((t - 0.45f - 0.08f * static_cast<float>(i)) / 0.35f));
      // Each card sounds once, as it starts to rise. The cards start in order, so a count is
      // enough, and a long frame can start several in one pass.
      if (left < 1 && i == risen) {
        ++risen;
        SoundManager::Sfx(&Sounds::tournamentReward);
      }
      SetAlpha(cards[i].first->group, 1 - left);
      SetPosition(cards[i].first, cards[i].second - Vec2{0, 60 * left});
    }
  }
}

void TournamentRewardPopup::Frame() {
  if (_current) tournament_page::Turn(_view->rays, -8);
}

void TournamentRewardPopup::OnPrimary() {
  // Emptied before ShowNext, which does nothing while a result is held.
  _current.reset();
  _intro.Stop();
  SetActive(_view, false);
  ShowNext();
  // Prizes can include chests, so the player's chests are asked for again.
  net::NetworkManager::Instance().economy.GetChests();
}

void TournamentRewardPopup::OnSecondary() {
  // Copied first, because OnPrimary empties _current and may put the next result in it.
  std::string id = _current ? _current->tournamentId : "";
  OnPrimary();
  if (id.empty()) return;
  // Outside the menu the id is left with the client, and the tournament page takes it up when the
  // menu loads.
  if (engine::ActiveScene() == "MainMenu") TournamentPanel::Instance().ShowTournament(id);
  else TournamentClient::PendingOpenTournamentId = id;
}

}  // namespace features
