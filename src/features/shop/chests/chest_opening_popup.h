#pragma once
// Opens the chests that the server lists, one after the other, never over a match and after the new level that brought
// them, whose own come first. Whoever knows of a new one only asks for the list: `network.economy.GetChests()`.

#include <deque>

#include "features/shop/chests/chest_opening_view.h"
#include "features/shop/reward_windows.h"
#include "net/wire/economy_records.h"

namespace features {

class ChestOpeningPopup : public ui::Lasting<ChestOpeningPopup> {
 public:
  static constexpr std::string_view ObjectName = "ChestOpeningPopup";
  static constexpr std::string_view PrefabPath = "UI/ChestOpeningPanel";
  static constexpr float PatienceSeconds = 20;  // for the server's answer

  static void AutoCreate() { Instance(); }  // after the first scene
  static bool IsShowing() { return IsActive(Instance()._view); }

  void Created() override;

 private:
  using Loot = std::vector<net::ChestLootInfo>;
  enum class Phase { Closed, Opening, Revealing, Recap };

  void OnChestsReceived(const std::vector<net::PendingChestInfo>& chests);
  static bool MayInterrupt();
  void GiveWay();
  bool Build();
  void ShowNext();
  void RefreshQueue();

  void OnOpenClicked();
  Sequence AwaitAnswer();
  void OnChestOpened(bool success, const std::string& error, const Loot& loot);
  Sequence BurstThenReveal(Loot loot);
  Sequence Reveal(Sequence turning);
  Sequence Recap();
  void OnNextClicked();
  void ShowFinalAction();

  std::deque<net::PendingChestInfo> _queue;
  std::optional<net::PendingChestInfo> _current;
  ChestLook _look;
  Phase _phase = Phase::Closed;
  Ref<ChestOpeningView> _view;
  engine::SequenceHandle _flow;
  bool _built = false;
};

}  // namespace features
