#pragma once
// Opens the chests that the server lists, one after the other, never over a match and after the new level that brought
// them. Whoever knows of a new one only asks for the list: `network.economy.GetChests()`.

#include <deque>

#include "features/shop/chests/chest_stage.h"
#include "features/shop/chests/loot_carousel.h"
#include "features/shop/reward_windows.h"
#include "net/connection/until_answered.h"
#include "net/wire/economy_records.h"
#include "ui/sound/reveals_rewards.h"

namespace features {

// The chest window's words and buttons, around its stage and its cards.
class ChestOpeningView : public Component {
 public:
  static constexpr int MostQueuePips = 8;

  Ref<ChestStage> stage;
  Ref<LootCarousel> carousel;
  Ref<Button> chestButton, actionButton, skipButton;
  Ref<Text> captionText, titleText, tierText, actionLabel, actionCountText, hintText;
  Ref<Object> tierRow, queueRoot, queuePips, actionCount;
  Ref<Graphic> tierPlate, tierPlateEdge;
  Ref<Picture> queuePipTemplate;
  Ref<Sprite> queuePipFilled, queuePipEmpty;
  FIELDS(ChestOpeningView, stage, carousel, chestButton, captionText, titleText, tierRow, tierPlate, tierPlateEdge,
         tierText, queueRoot, queuePips, queuePipTemplate, queuePipFilled, queuePipEmpty, actionButton, actionLabel,
         actionCount, actionCountText, hintText, skipButton)

  void ShowClosed(const ChestLook& look, std::string_view source);
  using Words = std::function<std::string()>;  // in the language of the moment
  void SetHeader(Words caption, Words title);
  void SetAction(Words label, std::function<void()> onClick, int count = 0);
  void HideButtons();
  void ShowQueue(int count);  // with the chest on screen

  void Frame() override;

 private:
  void ShowTier(const ChestLook& look);

  std::vector<Ref<Picture>> _queuePips;
};

class ChestOpeningPopup : public ui::Lasting<ChestOpeningPopup>, public ui::RevealsRewards {
 public:
  static constexpr std::string_view ObjectName = "ChestOpeningPopup";
  static constexpr std::string_view PrefabPath = "UI/ChestOpeningPanel";
  static constexpr float PatienceSeconds = 20;  // for the server's answer

  static void AutoCreate() { Instance(); }  // after the first scene
  static bool IsShowing() { return IsActive(Instance()._view); }
  static bool IsOpening() { return HasInstance() && Instance()._current && Instance()._phase != Phase::Closed; }

  void Created() override;
  bool IsRevealing() const override { return IsActive(_view); }

 private:
  using Loot = std::vector<net::ChestLootInfo>;
  enum class Phase { Closed, Opening, Revealing, Recap };

  void OnChestsReceived(std::vector<net::PendingChestInfo> chests);
  static bool MayInterrupt();
  void GiveWay();
  bool Build();
  void ShowNext();
  void RefreshQueue();

  void OnOpenClicked();
  Sequence AwaitAnswer();
  void OnChestOpened(bool success, const std::string& error, const Loot& loot);
  void LeaveClosed(std::string_view reason);
  Sequence BurstThenReveal(Loot loot);
  Sequence Reveal(Sequence turning);
  Sequence Recap();
  void OnNextClicked();
  void ShowFinalAction();

  struct Opening {
    std::string userId, chestUid;
    FIELDS(Opening, userId, chestUid)
  };

  std::deque<net::PendingChestInfo> _queue;
  std::vector<net::PendingChestInfo> _unanswered;  // perhaps open: the server tells once more what was in them
  std::optional<net::PendingChestInfo> _current;
  std::optional<net::UntilAnswered<Opening>> _opening;
  ChestLook _look;
  Phase _phase = Phase::Closed;
  Ref<ChestOpeningView> _view;
  engine::SequenceHandle _flow;
  bool _built = false;
};

}  // namespace features
