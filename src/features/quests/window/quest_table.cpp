/*
 * Fills the quest window with cards and takes each claim from click to payout. A click marks the
 * card and sends the request, and the answer either gives the card back or starts its turn and
 * payout. New lists only set a dirty flag, and the rebuild waits until no animation runs and no
 * claim is pending. SetUp has to come before Open, and Close resets the counters that stopped
 * sequences leave behind.
 */
#include "features/quests/window/quest_table.h"

#include "features/quests/window/quest_flights.h"
#include "net/account/player_profile.h"
#include "net/connection/server_clock.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using ui::SoundManager, ui::Sounds;

Sequence AskForRenewed() {
  // Carries the request past the renewal: started with 1200 ms left, it is sent about 1800 ms
  // after it.
  co_await engine::RealSeconds(3);
  QuestManager::Refresh();
}

}  // namespace

void QuestTable::SetUp(bool isPage) {
  _view = object().GetOrAdd<QuestWindowView>();
  // The layout records the sections' authored places here, so it has to be made before anything
  // moves them.
  _layout.emplace(*_view);
  _payout.emplace(*this, *_view, isPage);
  _view->HideTooltip();
  // ClaimAll counts as an animation, so no new list replaces the cards while it walks through
  // them.
  WhenClicked(_view->claimAllButton, *this, [this] { Start(Animate(ClaimAll())); });
  for (std::size_t i = 0; i < _view->tabs.size(); ++i)
    if (Ref<ui::MenuTab> tab = _view->tabs[i])
      WhenClicked(tab->Button(), *this, [this, i] { SelectTab(static_cast<QuestTab>(i)); });
}

void QuestTable::Subscribe() {
  WhileEnabled(
      ui::LocalizationManager::OnLanguageChanged,
      [this] {
        if (_isOpen && !IsAnimating()) Rebuild(false);
      },
      "language");
  WhileEnabled(QuestManager::Instance().OnQuestsUpdated, &QuestTable::OnQuestsUpdated, "quests");
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.economy.OnQuestClaimResult, &QuestTable::OnClaimResult, "claim");
  WhileEnabled(
      network.profile.OnCurrencyReceived, [this](int gold, int diamonds) { _payout->ShowBalances(gold, diamonds); },
      "currency");
}

void QuestTable::Open(bool allowDeal) {
  Close();
  _isOpen = true;
  Subscribe();
  net::NetworkManager& network = net::NetworkManager::Instance();
  _payout->ShowBalances(network.profile.Cached().Gold, network.profile.Cached().Diamonds);
  Rebuild(allowDeal);
}

void QuestTable::Close() {
  // Has to be asked before the counter is reset: a stopped ClaimSequence no longer reaches its own
  // request for chests.
  if (IsAnimating()) net::NetworkManager::Instance().economy.GetChests();  // as a card that still turns would have
  StopSequences();
  _isOpen = _dirty = false;
  // Stopped sequences never reach the decrement in Animate, so the count is reset by hand.
  _animations = 0;
  // An answer that arrives after this finds no entry and is ignored.
  _pending.clear();
  _view->HideTooltip();
  // Comes after StopSequences, as no piece may still be flying.
  _payout->Clear();
}

void QuestTable::Frame() {
  if (!_isOpen) return;
  if (engine::Time().realTime >= _nextTimerTick) TickTimers();
  DropOverdueClaims();
}

void QuestTable::OnQuestsUpdated(const QuestList&) {
  _dirty = true;
  FlushDirty();
}

void QuestTable::FlushDirty() {
  // The flag is tested last and cleared only if the rebuild runs. While something blocks it, it
  // stays set for the next call, which comes when an animation ends or a claim is settled.
  if (_isOpen && !IsAnimating() && _pending.empty() && std::exchange(_dirty, false)) Rebuild(true);
}

Sequence QuestTable::Animate(Sequence animation) {
  // A count and not a flag, because animations overlap: with ClaimAll and two turning cards it is
  // 3, and only the last to end can flush.
  ++_animations;
  co_await animation;
  --_animations;
  FlushDirty();
}

// --- filling ------------------------------------------------------------------------------------------

void QuestTable::Rebuild(bool allowDeal) {
  _view->HideTooltip();
  _cards.clear();
  QuestList quests = Sorted(QuestManager::Instance().Quests());
  if (_layout->MobileColumns()) FillColumns(quests);
  else FillTabs(quests);
  RefreshHeader();
  // Has to follow the filling, which puts the columns back to their full height.
  _layout->EndLastColumnAboveButton();
  TickTimers();
  // TakeIfNew comes last because it stores the list as dealt. A rebuild that may not deal, or has
  // no cards, leaves the deal due for a later one.
  if (allowDeal && !_cards.empty() && QuestDeal::TakeIfNew(quests))
    Start(Animate(QuestDeal::Deal(this, _view, _cards)));
}

void QuestTable::FillColumns(const QuestList& quests) {
  QuestList tournament = Only(quests, IsTournamentQuest), others = Without(quests, IsTournamentQuest);
  FillSection(_view->daily, QuestSection::Daily, Without(others, IsWeekly));
  FillSection(_view->weekly, QuestSection::Weekly, Only(others, IsWeekly));
  // The section is made only once a tournament quest exists. If there are none later, the layout
  // hides it.
  if (!tournament.empty()) FillSection(_layout->EnsureTournamentSection(), QuestSection::Tournament, tournament);
  _layout->LayoutMobileColumns(!tournament.empty());
}

void QuestTable::FillTabs(QuestList quests) {
  // Copied before the tab narrows the list, so the tabs' counts cover all quests whichever tab is
  // open.
  QuestList claimable = quests;
  std::erase_if(claimable, [this](const QuestInfo& quest) { return !IsLit(StateOf(quest)); });
  _layout->RefreshTabs(_tab, claimable);
  // Only this tab filters the list. On the daily and weekly tabs both sections are filled and one
  // is hidden, so its cards still count for the header and for claiming all.
  if (_tab == QuestTab::Tournament) quests = Only(quests, IsTournamentQuest);
  QuestList daily = Without(quests, IsWeekly), weekly = Only(quests, IsWeekly);
  FillSection(_view->daily, QuestSection::Daily, daily);
  FillSection(_view->weekly, QuestSection::Weekly, weekly);
  _layout->LayoutSections(_tab, !daily.empty(), !weekly.empty());
}

void QuestTable::FillSection(Ref<QuestSectionView> view, QuestSection section, const QuestList& quests) {
  if (!view) return;
  view->Clear();
  std::vector<QuestCardState> states;
  for (const QuestInfo& quest : quests) {
    AddCard(*view, quest);
    states.push_back(StateOf(quest));
  }
  view->ShowStates(section, states, _view->trackNodeTemplate);
}

void QuestTable::AddCard(QuestSectionView& section, const QuestInfo& quest) {
  Object* slot = section.AddSlot(_view->cardTemplate, section.cardRow, "Card_" + quest.QuestKey);
  if (!slot) return;
  Ref<QuestCardView> card = slot->Get<QuestCardView>();
  card->Bind(quest, StateOf(quest));
  // The index runs on across the sections, since _cards is emptied only at the start of a rebuild.
  card->ShowSkySlice(static_cast<int>(_cards.size()));
  SetPosition(card->body, {0, card->BaseLift()});
  // Both handlers belong to the card and not to the table, so they end with it.
  card->WhileAlive(card->HoverChanged, [this](QuestCardView& hovered, bool isOn) { OnCardHover(hovered, isOn); });
  WhenClicked(card->claimButton, *card, [this, card] { ClickClaim(card); });
  _cards.push_back(card);
}

QuestCardState QuestTable::StateOf(const QuestInfo& quest) const {
  // A claim still waiting for its answer is laid over the quest's own state, so a card made anew,
  // as after a change of tab, still shows as pending.
  return CardStateOf(quest, _pending.contains(quest.QuestKey));
}

Ref<QuestCardView> QuestTable::CardOf(const std::string& questKey) const {
  auto found = std::ranges::find_if(_cards, [&](auto card) { return card && card->Quest().QuestKey == questKey; });
  return found == _cards.end() ? nullptr : *found;
}

std::vector<Ref<QuestCardView>> QuestTable::ClaimableCards() const {
  std::vector<Ref<QuestCardView>> cards = _cards;
  std::erase_if(cards, [](auto card) { return !card || card->State() != QuestCardState::Claim; });
  return cards;
}

void QuestTable::RefreshHeader() { _view->ShowHeader(static_cast<int>(ClaimableCards().size())); }

void QuestTable::SelectTab(QuestTab tab) {
  // A rebuild would take away cards that are still moving. Pending claims don't block it, since
  // StateOf restores them.
  if (tab == _tab || IsAnimating()) return;
  ui::UiSfx::Replace(&Sounds::uiTab);
  _tab = tab;
  Rebuild(false);
}

void QuestTable::OnCardHover(QuestCardView& card, bool isOn) {
  bool isUnderWay = card.State() == QuestCardState::Progress || card.State() == QuestCardState::Near;
  if (isOn && isUnderWay && !IsAnimating() && !card.AnimLock) _view->ShowTooltip(card);
  else _view->HideTooltip();
}

void QuestTable::TickTimers() {
  _nextTimerTick = engine::Time().realTime + 1;
  std::int64_t now = net::ServerClock::NowUtc();
  if (_view->daily) _view->daily->ShowTimeLeft(UntilDailyRenewal(now));
  if (_view->weekly) _view->weekly->ShowTimeLeft(UntilWeeklyRenewal(now));
  // Ticks come about a second apart, so one falls within the last 1500 ms. A second one, at 400 ms
  // after 1400, finds the request already under way.
  if (UntilDailyRenewal(now) < 1500 && !_renewal.IsRunning())
    _renewal = Start(AskForRenewed());  // weeks end with a day
}

// --- claiming -----------------------------------------------------------------------------------------

void QuestTable::ClickClaim(Ref<QuestCardView> card) {
  if (!card || card->State() != QuestCardState::Claim) return;
  // A key already present isn't added again, so a repeated click sends nothing. The entry has to
  // exist before the request, because answers without one are dropped.
  if (!_pending.emplace(card->Quest().QuestKey, engine::Time().realTime).second) return;
  _view->HideTooltip();
  card->Pressed = true;
  // Set before the header is refreshed, so this card no longer counts as claimable.
  card->SetState(QuestCardState::Pending);
  RefreshHeader();
  QuestManager::Claim(card->Quest().QuestKey);
}

Sequence QuestTable::ClaimAll() {
  // Walks a copy of the list. A card that is gone or was claimed meanwhile is turned away by
  // ClickClaim.
  for (Ref<QuestCardView> card : ClaimableCards()) {
    ClickClaim(card);
    co_await engine::RealSeconds(0.18);
  }
}

void QuestTable::TakeBack(const std::string& questKey) {
  if (Ref<QuestCardView> card = CardOf(questKey)) {
    card->Pressed = false;
    card->SetState(QuestCardState::Claim);
  }
}

void QuestTable::DropOverdueClaims() {
  auto dropped = std::erase_if(_pending, [this](const auto& claim) {
    // A claim sent at 10 s is given up once the clock passes 18 s.
    bool isOverdue = engine::Time().realTime - claim.second > ClaimTimeout;
    // TakeBack must leave _pending alone, as erase_if is still walking it.
    if (isOverdue) TakeBack(claim.first);
    return isOverdue;
  });
  if (!dropped) return;
  RefreshHeader();
  _dirty = true;
  QuestManager::Refresh();
  net::NetworkManager::Instance().economy.GetChests();  // only the answer may have been lost
  FlushDirty();
}

void QuestTable::OnClaimResult(bool success, const std::string& questKey, int gold, int diamonds) {
  // Answers for claims that timed out, or were dropped by Close, end here without effect.
  if (!_pending.erase(questKey)) return;
  Ref<QuestCardView> card = CardOf(questKey);
  if (!success) {
    SoundManager::Sfx(&Sounds::uiError);
    TakeBack(questKey);
    if (card) Start(CardMoves::Shake(card->flipper, 8, 0.3f));
  } else if (card) {
    // A success whose card isn't in the current list plays nothing; its entry is gone, so a
    // waiting list can be shown.
    Start(Animate(ClaimSequence(card, gold, diamonds)));
  }
  RefreshHeader();
  FlushDirty();
}

Sequence QuestTable::ClaimSequence(Ref<QuestCardView> card, int newGold, int newDiamonds) {
  // Read before the first wait, as the card may be gone when the chests are asked for.
  bool isChest = card->Kind() == QuestRewardKind::Chest;
  _view->HideTooltip();
  card->Pressed = false;
  SoundManager::Sfx(&Sounds::questCardFlip);
  co_await CardMoves::Flip(card, _view->flipHalfDuration, [](QuestCardView& turned) {
    turned.SetState(QuestCardState::Claimed);
    // The seal is hidden while the card turns, so that SealDrop can bring it in afterwards.
    SetScale(turned.seal, 0);
  });
  RefreshHeader();
  if (card) _payout->Pay(*card, newGold, newDiamonds);
  co_await engine::RealSeconds(0.25);
  if (card) co_await CardMoves::SealDrop(card->seal, card->flipper);
  co_await engine::RealSeconds(0.45);
  if (net::NetworkManager& network = net::NetworkManager::Instance(); isChest) network.economy.GetChests();
  // Makes the flush at the end of Animate rebuild the table, unless another card is still busy.
  _dirty = true;
}

}  // namespace features
