/*
 * Queues ranked unlocks and shows them as a stack of cards once the screen has been calm for long
 * enough. Each frame RunStack finds room, lets at most one card arrive and one depart, then moves
 * the cards and returns the faded ones to a pool. The deque of items runs from newest to oldest,
 * and a card that leaves stays in it until it is invisible. All waiting uses real time. Apart from
 * that, the achievements are requested once, after the player has been at home for a while.
 */
#include "features/achievements/toast/achievement_toast.h"

#include <cmath>
#include <ranges>

#include "account/cognito_auth_service.h"
#include "engine/assets/template.h"
#include "engine/objects/scenes.h"
#include "engine/objects/world.h"
#include "features/achievements/achievement_parts.h"
#include "features/achievements/achievement_text.h"
#include "features/parts.h"
#include "features/shop/reward_windows.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "match/end/match_end_screen.h"
#include "match/end/report/match_report_panel.h"
#include "match/hud/game_hud.h"
#include "menu/sign_in/login_flow_panel.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/free_room.h"
#include "ui/phone/screen_edges.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using match::MatchEndScreen, match::MatchReportPanel, net::NetworkManager, ui::Loc;

constexpr int toastsOrder = 5200, starsInGroup = 5;

double Now() { return engine::Time().realTime; }

// Whether something has been so for a while, without a break.
bool HasLasted(bool isSo, std::optional<double>& since, float seconds) {
  // The start is kept while the state holds and is lost at the first break. With 1.2 seconds, calm
  // from 10, broken at 11 and back at 11.1, this is true from 12.3.
  since = isSo ? std::optional(since.value_or(Now())) : std::nullopt;
  return since && Now() - *since >= seconds;
}

}  // namespace

// --- a card ---

void AchievementToastView::Fill(const AchievementNotice& notice) {
  const net::AchievementUnlock& unlock = notice.unlock;
  std::int64_t threshold = AchievementText::Identify(unlock.api).threshold;
  ShowSprite(icon, AchievementText::Icon(unlock.api, false));
  SetText(headerText, Loc::TOr("ach.ui.unlocked", "SUCCÈS DÉBLOQUÉ"));
  SetText(nameText, AchievementText::Name(unlock.id, threshold, false, !unlock.api.ends_with("_ALL")));
  SetText(detailText, notice.extra < 1 ? AchievementText::Description(unlock.id, threshold, false)
                                       : Loc::TOr("ach.ui.and_more", "+ {0} autres succès débloqués", notice.extra));
  bool isOfSeries = unlock.api != unlock.id;
  // Levels count from 1, places from 0. Level 7 is place 6: 6 % 5 + 1 = 2 stars, and 6 / 5 = 1
  // full group before them. Level 0 gives place -1 and so no stars.
  int place = std::max(unlock.level, 0) - 1;
  ShowAchievementStars(starsContainer, starTemplate, isOfSeries ? place % starsInGroup + 1 : 0, place / starsInGroup);
  SetActive(starsContainer, isOfSeries);
}

void AchievementToastView::PlaySound() const {
  if (!sound.clip) ui::SoundManager::Sfx(&ui::Sounds::achievementUnlocked);
  else ui::SoundManager::Instance().PlaySound(sound);
}

// A panel that isn't at least one unit below the top edge counts as unplaced and gets -24.
float AchievementToastView::TopY() const { return PositionOf(panel).y <= -1 ? PositionOf(panel).y : -24; }

float AchievementToastView::Height() const { return panel ? panel->transform().Size().y : 128; }

void AchievementToastView::MoveTo(float y) { SetPosition(panel, {PositionOf(panel).x, y}); }

// Anchors and pivot change together, so the position is then measured from the new corner. The
// height is kept, as MoveCards governs it.
void AchievementToastView::StandOn(bool left) {
  if (!panel) return;
  constexpr float least = 24;
  Vec2 corner{left ? 0 : 0.5f, 1};
  panel->transform().SetAnchors(corner, corner);
  panel->transform().SetPivot(corner);
  SetPosition(panel, {left ? std::max(least, ui::UnsafeEdges(transform().Size()).left) : 0, PositionOf(panel).y});
}

// --- when cards come ---

void AchievementToast::Show(const std::vector<net::AchievementUnlock>& unlocks) { Instance().Enqueue(unlocks); }

void AchievementToast::Created() {
  WhileAlive(NetworkManager::Instance().profiles.OnAchievementsUnlocked, &AchievementToast::Enqueue);
}

void AchievementToast::Frame() {
  if (!_queue.empty() || !_items.empty()) RunStack();
  RequestOncePerSession();
}

void AchievementToast::Enqueue(const std::vector<net::AchievementUnlock>& unlocks) {
  // RunStack doesn't time the calm while the queue is empty, so an old start would let the new
  // card in at once.
  if (_queue.empty()) _calmSince.reset();  // nobody has looked since
  std::ranges::move(AchievementNotice::Rank(unlocks), std::back_inserter(_queue));
}

bool AchievementToast::IsCalm() const {
  if (MatchReportPanel::IsOpen()) return false;
  // Within a match only its end counts as calm: the end screen after its intro or, if that isn't
  // open, the one of the HUD.
  if (InMatch()) return MatchEndScreen::IsOpen() ? MatchEndScreen::IntroDone() : match::GameHUD::EndScreenShown();
  return !InMatchOrDraft() && !menu::LoginFlowPanel::Overlay() && !world().Find<TutorialOverlay>();
}

// The greatest speaks for all.
void AchievementToast::Gather() {
  if (_queue.size() <= MaxDetailed) return;
  auto importance = [](const AchievementNotice& notice) { return AchievementNotice::Importance(notice.unlock); };
  AchievementNotice all = *std::ranges::max_element(_queue, {}, importance);
  // Starts at -1 because the chosen card is counted in the loop but isn't "other". Three plain
  // notices give -1 + 1 + 1 + 1 = 2; one with 2 extra and two plain ones give -1 + 3 + 1 + 1 = 4.
  all.extra = -1;
  for (const AchievementNotice& notice : _queue) all.extra += 1 + notice.extra;  // some were taken back
  _queue = {all};
}

void AchievementToast::RequestOncePerSession() {
  if (_sessionRequested) return;
  NetworkManager& network = NetworkManager::Instance();
  bool isAtHome =
      engine::ActiveScene() == "MainMenu" && network.IsConnected() && !account::CognitoAuthService::UserId().empty();
  // Leaving the menu or losing the connection starts the delay again; once the request is out, the
  // first line ends this for good.
  _sessionRequested = HasLasted(isAtHome, _menuSince, RequestDelay);
  if (_sessionRequested) network.profiles.RequestAchievements("");
}

// --- the stack ---

void AchievementToast::RunStack() {
  if (MatchReportPanel::IsOpen()) TakeBack();
  bool isAlone = ui::NoticeTurn::IsShared() && !_items.empty();  // the next one waits until it has been read
  // FindRoom runs even with an empty queue, because MoveCards needs the _top that it sets.
  bool hasRoom = FindRoom(), isCalm = !_queue.empty() && HasLasted(hasRoom && IsCalm(), _calmSince, CalmSeconds);
  // Take stands last so that the turn is only asked for when a card could really come now.
  if (isCalm && Now() - _lastArrival >= (isAlone ? Hold : Interval) && _turn.Take()) Arrive();
  // Each arrival prolongs the stay of all. With the last one at 10, three cards start to leave at
  // about 13.4, 13.75 and 14.1, the oldest first.
  if (Now() - _lastArrival >= Hold && Now() - _lastDeparture >= LeaveStagger) Depart();
  MoveCards(static_cast<float>(engine::Time().realDelta));
  RemoveFaded();
  // While calm lasts, the turn is kept for the next card even if none is shown.
  if (!isCalm && _items.empty()) _turn.Leave();
}

// Windows that nothing may disturb leave none. At the end of a match its screen leaves the left side free, but for the
// call to the next one.
bool AchievementToast::FindRoom() {
  _top = _usualTop;
  AchievementToastView* card = _items.empty() ? Next() : _items.front().view.Get();
  // Without a card this still says yes, so that Arrive runs and clears a queue that can't be
  // shown.
  if (!card || !card->panel) return true;
  if (InMatch()) {
    // Heights are negative downwards, so the smaller value is the lower place, beneath the
    // banners.
    _top = std::min(_top, -ui::FreeRoom::TakenByBanners(*_canvas));
    return true;
  }
  if (_items.empty()) card->StandOn(false);
  // Space for the cards under the first: three cards of height 128 need 2 * (128 + 12) = 280 more.
  float below = static_cast<float>(CardsAtOnce() - 1) * (card->Height() + Gap);
  float moved = _items.empty() ? 0 : _items.front().y - _usualTop;
  std::optional<float> way = ui::FreeRoom::WayOut(*card->panel, moved, ui::FreeRoom::Ways::Both, below);
  _top += way.value_or(0);
  return way.has_value();
}

// With those that are about to come.
int AchievementToast::CardsAtOnce() const {
  if (ui::NoticeTurn::IsShared()) return 1;
  // Gather will merge more than two into one, so they need room for one only.
  std::size_t coming = _queue.size() > MaxDetailed ? 1 : _queue.size();
  std::size_t staying = std::ranges::count(_items, false, &Item::leaving);
  return base::Clamp(static_cast<int>(coming + staying), 1, MaxVisible);
}

void AchievementToast::Arrive() {
  Gather();
  AchievementToastView* card = Take();
  if (!card) return _queue.clear();
  card->Fill(_queue.front());
  card->StandOn(InMatch());  // the quests of the end screen stand on the right
  _step = card->Height() + Gap;
  // Enters unseen, 0.9 of a step above the first slot: with a step of 140 and a top of -24 it
  // starts at 102. MoveCards follows in the same frame and places it.
  _items.push_front({card, _queue.front(), _top + 0.9f * _step});
  _queue.pop_front();
  _lastArrival = Now();
  card->PlaySound();
  int most = ui::NoticeTurn::IsShared() ? 1 : MaxVisible;
  // Counts from the newest, so the oldest beyond the limit leave. Those already leaving use up no
  // place.
  for (int staying = 0; Item & item : _items) item.leaving = item.leaving || ++staying > most;
}

void AchievementToast::Depart() {
  for (Item& item : _items | std::views::reverse) {
    // Cards already on their way out are skipped, so each call sends off one more.
    if (std::exchange(item.leaving, true)) continue;
    _lastDeparture = Now();
    return;
  }
}

// The report was opened before they had been read.
void AchievementToast::TakeBack() {
  for (Item& item : _items)
    if (!std::exchange(item.leaving, true)) _queue.push_front(item.notice);
}

void AchievementToast::MoveCards(float delta) {
  constexpr float sinking = 30;
  // The exponential makes the speed independent of the frame rate: about 63% of the way is covered
  // in 0.35 * 0.3 = 0.105 seconds.
  float share = base::Clamp01(1 - std::exp(-delta / (0.35f * Move)));
  for (float slot = 0; Item & item : _items) {
    // Only staying cards advance the slot, so the others close the gap while a leaving one sinks
    // 30 units.
    item.y += item.leaving ? -delta * sinking / FadeOut : (_top - _step * slot++ - item.y) * share;
    item.alpha = base::Clamp01(item.alpha + (item.leaving ? -delta / FadeOut : delta / Move));
    item.view->MoveTo(item.y);
    SetAlpha(item.view->group, item.alpha);
  }
}

void AchievementToast::RemoveFaded() {
  std::erase_if(_items, [this](const Item& item) {
    if (!item.leaving || item.alpha > 0) return false;
    // FindRoom measures a pooled card as unmoved, so it has to go back to its usual height.
    item.view->MoveTo(_usualTop);
    SetActive(item.view, false);
    _pool.push_back(item.view);
    return true;
  });
}

// The card stays in the pool, hidden, so FindRoom can measure it repeatedly; only Take removes it.
// Null if the template can't be loaded.
AchievementToastView* AchievementToast::Next() {
  if (_pool.empty()) {
    Ref<engine::Template> pattern = engine::Load<engine::Template>(PrefabPath);
    if (!pattern) return nullptr;
    if (!_canvas) _canvas = AddAchievementCanvas(object(), "AchievementToastCanvas", toastsOrder);
    _pool.emplace_back(Spawn(pattern, _canvas)->Get<AchievementToastView>());
    _usualTop = _pool.back()->TopY();
    SetActive(_pool.back(), false);
  }
  return _pool.back().Get();
}

AchievementToastView* AchievementToast::Take() {
  AchievementToastView* card = Next();
  if (!card) return nullptr;
  _pool.pop_back();
  card->object().SetActive(true);
  card->object().MoveLast();
  return card;
}

}  // namespace features
