#pragma once
// Celebrates each new level with its rewards. What arrives during a match waits for its end.

#include <deque>

#include "content/device/layouts.h"
#include "features/shop/levels/level_up_intro.h"
#include "features/shop/reward_windows.h"
#include "net/wire/economy_records.h"
#include "ui/identity/reward_screen.h"

namespace features {

struct LevelUp {
  int oldLevel = 0, newLevel = 0;
  std::vector<net::LevelRewardInfo> rewards;

  bool SpansLevels() const { return newLevel - oldLevel > 1; }
  int ChestCount() const;
};

class LevelUpPanel : public ui::Lasting<LevelUpPanel> {
 public:
  static constexpr std::string_view ObjectName = "LevelUpPanel";
  static content::Layouts Look() { return content::Layouts::Of(&ui::RewardScreenSO::panelPrefab); }
  static bool IsAvailable() { return static_cast<bool>(Look()); }
  static void AutoCreate();  // after the first scene

  bool IsOpen() const { return IsActive(_view); }
  static bool IsShowing() { return HasInstance() && Instance().IsOpen(); }
  static inline base::Event<> openedOrClosed;

  void Created() override;

 private:
  void GiveWay();
  void ShowNextIfFree();
  void ShowNext();
  bool Build();
  void Fill();
  void FillCards();
  void Claim();

  std::deque<LevelUp> _queue;
  std::optional<LevelUp> _current;
  Ref<LevelUpView> _view;
  LevelUpIntro::Cards _cards;
  std::optional<LevelUpIntro> _intro;
  engine::SequenceHandle _entrance;
};

}  // namespace features
