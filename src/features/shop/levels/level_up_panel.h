#pragma once
// Celebrates each new level with its rewards. What arrives during a match, or out of a chest, waits for its end.

#include <deque>

#include "content/device/layouts.h"
#include "features/shop/levels/level_up_intro.h"
#include "features/shop/reward_windows.h"
#include "net/wire/economy_records.h"
#include "ui/identity/reward_screen.h"
#include "ui/sound/reveals_rewards.h"

namespace features {

struct LevelUp {
  int oldLevel = 0, newLevel = 0;
  std::vector<net::LevelRewardInfo> rewards;

  bool SpansLevels() const { return newLevel - oldLevel > 1; }
  int ChestCount() const;
};

class LevelUpPanel : public ui::Lasting<LevelUpPanel>, public ui::RevealsRewards {
 public:
  static constexpr std::string_view ObjectName = "LevelUpPanel";
  static content::Layouts Look() { return content::Layouts::Of(&ui::RewardScreenSO::panelPrefab); }
  static bool IsAvailable() { return static_cast<bool>(Look()); }
  static void AutoCreate();  // after the first scene

  bool IsOpen() const { return IsActive(_view); }
  static bool IsShowing() { return HasInstance() && Instance().IsOpen(); }
  bool IsRevealing() const override { return IsOpen(); }
  static inline base::Event<> openedOrClosed;
  void ShowNextIfFree();

  void Created() override;

 private:
  void GiveWay();
  void ShowNext();
  bool Build();
  void Fill();
  void FillCards();
  void Claim();

  std::deque<LevelUp> _queue;
  std::optional<LevelUp> _current;
  bool _promisesChests = false;  // by levels that were claimed while others waited
  Ref<LevelUpView> _view;
  LevelUpIntro::Cards _cards;
  std::optional<LevelUpIntro> _intro;
  engine::SequenceHandle _entrance;
};

// A plain notice of a new level, for when the level-up window has no template. Scenes carry it; that of a match only
// keeps what it hears for the next one.
class LevelUpPopup : public Component {
 public:
  Ref<Object> panel;  // a child: a switched-off component would hear nothing
  Ref<Text> titleText, rewardsText;
  Ref<Button> closeButton;
  float autoHideSeconds = 0;  // 0: until it is closed
  std::string matchSceneName = "Game";
  FIELDS(LevelUpPopup, panel, titleText, rewardsText, closeButton, autoHideSeconds, matchSceneName)

  void Hide() { ShowNext(); }

  void Enabled() override;

 private:
  bool IsInMatch() const { return object().Scene() == matchSceneName; }
  void ShowNext();
  Sequence HideLater();

  engine::SequenceHandle _autoHide;
  std::deque<LevelUp> _queue;
};

}  // namespace features
