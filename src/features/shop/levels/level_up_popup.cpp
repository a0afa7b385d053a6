/*
 * Shows level-ups as short text notices, taken in order from a queue. Enabled fills the queue from
 * two sources: the live event, and the world's store of what was heard during a match. ShowNext is
 * the single step forward, used by the close button, by the timer and by a new arrival while the
 * panel is hidden; on an empty queue it hides the panel.
 */
#include "features/shop/levels/level_up_popup.h"

#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

struct Deferred {
  explicit Deferred(engine::World&) {
    left = net::NetworkManager::Instance().OnPlayerLeft.Connect([this] { levelUps.clear(); });
  }
  ~Deferred() { left.Disconnect(); }
  std::vector<LevelUp> levelUps;
  base::Connection left;
};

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

void LevelUpPopup::Enabled() {
  SetActive(panel, false);
  // Steps aside before subscribing, so a level-up is not celebrated twice.
  if (LevelUpPanel::IsAvailable()) return;
  Deferred& deferred = world().System<Deferred>();
  if (closeButton) WhileEnabled(closeButton->clicked, &LevelUpPopup::Hide);
  WhileEnabled(net::NetworkManager::Instance().economy.OnLevelUp, [this](const net::LevelUp& rise) {
    LevelUp next{rise.oldLevel, rise.newLevel, rise.rewards};
    if (IsInMatch()) return world().System<Deferred>().levelUps.push_back(std::move(next));
    _queue.push_back(std::move(next));
    // While a notice is up, the new one just waits in the queue for the next ShowNext.
    if (!IsActive(panel)) ShowNext();
  });
  if (IsInMatch()) return;
  std::ranges::move(std::exchange(deferred.levelUps, {}), std::back_inserter(_queue));
  ShowNext();
}

void LevelUpPopup::ShowNext() {
  _autoHide.Stop();
  SetActive(panel, !_queue.empty());
  if (_queue.empty()) return;
  const LevelUp& next = _queue.front();
  SetText(titleText, next.SpansLevels() ? Loc::T("levelup.levels_range", next.oldLevel, next.newLevel)
                                        : Loc::T("code.leveluppopup.niveau_0", next.newLevel));
  SetText(rewardsText, RewardsOf(next));
  // The reference next points into the queue, so both texts must be set before this.
  _queue.pop_front();
  if (autoHideSeconds > 0) _autoHide = Start(HideLater());
}

Sequence LevelUpPopup::HideLater() {
  co_await engine::RealSeconds(autoHideSeconds);
  ShowNext();
}

}  // namespace features
