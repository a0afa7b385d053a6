/*
 * Queues level-ups as they arrive and shows them one at a time in a window built on first need.
 * ShowNext moves the front of the queue into _current, fills the window from it and restarts the
 * entrance; Claim ends _current and moves on to the next. A match or draft sends the shown one
 * back to the queue. When the window has no template, LevelUpPopup does the work with a simpler
 * panel and its own queue.
 */
#include "features/shop/levels/level_up_panel.h"

#include "features/parts.h"
#include "features/shop/chests/chest_opening_popup.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using net::NetworkManager, ui::Loc;

// Belongs to the world rather than to a popup, so level-ups heard by one popup can be picked up by
// another. They are dropped when OnPlayerLeft fires, and the connection must end with this object
// because its handler captures it.
struct Deferred {
  explicit Deferred(engine::World&) {
    left = net::NetworkManager::Instance().OnPlayerLeft.Connect([this] { levelUps.clear(); });
  }
  ~Deferred() { left.Disconnect(); }
  std::vector<LevelUp> levelUps;
  base::Connection left;
};

// Sums currency over all levels gained: 100 and 150 gold become one "+250 Gold". Chests and items
// are not listed, so a level that gives only those gets the congratulation text.
std::string RewardsOf(const LevelUp& levelUp) {
  int gold = 0, diamonds = 0;
  for (const net::LevelRewardInfo& reward : levelUp.rewards) {
    gold += reward.gold;
    diamonds += reward.diamonds;
  }
  std::vector<std::string> parts;
  if (gold > 0) parts.push_back(base::Format("+{0} Gold", gold));
  if (diamonds > 0) parts.push_back(base::Format("+{0} Diamants", diamonds));
  return parts.empty() ? Loc::T("levelup.congrats") : base::Join(parts, "   ");
}

}  // namespace

int LevelUp::ChestCount() const {
  int count = 0;
  for (const net::LevelRewardInfo& reward : rewards) count += static_cast<int>(reward.chests.size());
  return count;
}

void LevelUpPanel::AutoCreate() {
  if (IsAvailable()) Instance();
}

void LevelUpPanel::Created() {
  FollowMatches(*this, [this] { GiveWay(); });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    if (_current) Fill();
  });
  WhileAlive(NetworkManager::Instance().economy.OnLevelUp, [this](const net::LevelUp& rise) {
    _queue.push_back({rise.oldLevel, rise.newLevel, rise.rewards});
    ShowNextIfFree();
  });
}

void LevelUpPanel::GiveWay() {
  if (_current && InMatchOrDraft()) {
    // It returns to the front to keep its turn, and _current is emptied so that ShowNextIfFree can
    // bring it back after the match, with its entrance played anew.
    _queue.push_front(*std::exchange(_current, std::nullopt));
    SetActive(_view, false);
    openedOrClosed.Raise();
  }
  ShowNextIfFree();
}

void LevelUpPanel::ShowNextIfFree() {
  if (!_current && !_queue.empty() && !InMatchOrDraft() && !ChestOpeningPopup::IsOpening()) ShowNext();
}

void LevelUpPanel::ShowNext() {
  // Without a window nothing could ever be shown, so the queue is emptied instead of growing.
  if (!_queue.empty() && !Build()) _queue.clear();
  SetActive(_view, !_queue.empty());
  if (!_queue.empty()) {
    _current = std::move(_queue.front());
    _queue.pop_front();
    Fill();
    // Play has to follow Fill: Fill writes the new level into the number and creates the cards,
    // then Play sets the number back to where the count starts. Restart also ends the previous
    // entrance, whose rays would otherwise go on turning.
    _entrance.Restart(*_view, _intro->Play(_current->oldLevel, _current->newLevel, _cards));
  }
  openedOrClosed.Raise();
}

bool LevelUpPanel::Build() {
  if (_view) return true;
  Object* window = IsAvailable() ? Spawn(Look().desktop, object()) : nullptr;
  if (!window) {
    base::LogError("[LevelUp] Aucun prefab de fenêtre dans RewardScreen (Resources).");
    return false;
  }
  _view = window->GetOrAdd<LevelUpView>();
  // The intro records the rest places of the badge and sparks here, so it must be made before
  // anything moves them, and once per window.
  _intro.emplace(*_view);
  WhenClicked(_view->claimButton, *this, &LevelUpPanel::Claim);
  // Closing counts as claiming, so a closed window still leads to the chests it promised.
  WhenClicked(_view->closeButton, *this, &LevelUpPanel::Claim);
  return true;
}

void LevelUpPanel::Fill() {
  LevelUpView& view = *_view;
  SetText(view.titleText, Loc::TOr("levelup.title", "NIVEAU SUPÉRIEUR"));
  SetText(view.levelCaptionText, Loc::TOr("levelup.level", "NIVEAU"));
  SetText(view.levelNumberText, std::to_string(_current->newLevel));
  SetActive(view.rangeBox, _current->SpansLevels());
  SetText(view.rangeText, Loc::TOr("levelup.range", "Niveau {0} → {1}", _current->oldLevel, _current->newLevel));
  SetText(view.rewardsTitleText, Loc::TOr("levelup.rewards", "RÉCOMPENSES"));
  FillCards();
  // Needs the card count, so it comes after FillCards; a count of 0 brings up the empty box.
  view.ArrangeCards(_cards.size());
  SetText(view.emptyText, Loc::TOr("levelup.no_reward", "Ce niveau ne donne pas de récompense. Continue comme ça !"));

  int chests = _current->ChestCount();
  SetText(view.claimLabel, chests ? Loc::TOr("levelup.claim_chest", "OUVRIR") : Loc::TOr("levelup.claim", "CONTINUER"));
  SetActive(view.claimHintText, chests > 0);
  SetText(view.claimHintText, ui::LocFormat::Plural(chests, "levelup.chests_to_open"));
}

void LevelUpPanel::FillCards() {
  DestroyAll(_cards);
  if (!_view->rewardGrid || !_view->cardTemplate) return;
  for (const net::LevelRewardInfo& reward : _current->rewards) {
    // Makes one card per prize: a level with gold, two chests and one item gets four. The level
    // tag shows only when several levels were gained at once.
    auto add = [&]() -> LevelRewardCardView& {
      LevelRewardCardView& card = *_cards.emplace_back(ShowCopy(_view->cardTemplate, _view->rewardGrid));
      card.ShowLevel(reward.level, _current->SpansLevels());
      return card;
    };
    if (reward.gold > 0) add().ShowAmount(Prize::Gold(base::Format("+{0}", reward.gold)));
    if (reward.diamonds > 0) add().ShowAmount(Prize::Diamonds(base::Format("+{0}", reward.diamonds)));
    for (const std::string& chestId : reward.chests) add().ShowChest(chestId);
    for (const std::string& itemId : reward.items)
      if (!itemId.empty()) add().ShowItem(itemId);
  }
}

void LevelUpPanel::Claim() {
  if (!_current) return;
  ui::UiSfx::Replace(&ui::Sounds::levelUpClaim);
  // The promise is kept until the queue runs out. If the first of two level-ups has a chest and
  // the second has none, the first click sets the flag and the second click asks for the chests,
  // once.
  _promisesChests |= std::exchange(_current, std::nullopt)->ChestCount() > 0;
  ShowNext();
  if (!_current && std::exchange(_promisesChests, false)) NetworkManager::Instance().economy.GetChests();
}

void LevelUpPopup::Enabled() {
  SetActive(panel, false);
  if (LevelUpPanel::IsAvailable()) return;
  Deferred& deferred = world().System<Deferred>();
  if (closeButton) WhileEnabled(closeButton->clicked, &LevelUpPopup::Hide);
  WhileEnabled(net::NetworkManager::Instance().economy.OnLevelUp, [this](const net::LevelUp& rise) {
    LevelUp next{rise.oldLevel, rise.newLevel, rise.rewards};
    // The popup of a match only stores what it hears, which is why it subscribes before the early
    // return below.
    if (IsInMatch()) return world().System<Deferred>().levelUps.push_back(std::move(next));
    _queue.push_back(std::move(next));
    if (!IsActive(panel)) ShowNext();
  });
  if (IsInMatch()) return;
  // Taking the list out of the store leaves it empty, so no other popup shows the same level-ups
  // again.
  std::ranges::move(std::exchange(deferred.levelUps, {}), std::back_inserter(_queue));
  ShowNext();
}

void LevelUpPopup::ShowNext() {
  // A timer left from the previous notice would cut this one short.
  _autoHide.Stop();
  SetActive(panel, !_queue.empty());
  if (_queue.empty()) return;
  const LevelUp& next = _queue.front();
  SetText(titleText, next.SpansLevels() ? Loc::T("levelup.levels_range", next.oldLevel, next.newLevel)
                                        : Loc::T("code.leveluppopup.niveau_0", next.newLevel));
  SetText(rewardsText, RewardsOf(next));
  _queue.pop_front();
  if (autoHideSeconds > 0) _autoHide = Start(HideLater());
}

Sequence LevelUpPopup::HideLater() {
  co_await engine::RealSeconds(autoHideSeconds);
  ShowNext();
}

}  // namespace features
