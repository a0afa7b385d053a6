/*
 * Declares the card component and the timed moves played on it. A card's look follows from a quest
 * and a state: Bind takes both, and SetState changes the state alone. The card's own easing and
 * the sequences write to the same body, so the code that runs such a sequence holds AnimLock from
 * before its start until after its end.
 */
#pragma once
// One quest as a card: its five looks, how it moves by itself, and the moves that the window has it make.

#include "features/quests/quest_facts.h"
#include "ui/style/rgb.h"

namespace features {

class QuestCardView : public Component, public engine::HoverHandler {
 public:
  Ref<Object> body, flipper, front, back;  // the first lifts and flies, the second turns and shakes
  Ref<engine::RawPicture> sky;
  Ref<Sprite> skySprite;
  Ref<Graphic> overlay, border, outerGlow, topStrip, bottomGlow;
  std::vector<Ref<Graphic>> corners;
  Ref<Graphic> ringTrack, ringHalo;
  Ref<Picture> ringFill, rewardIcon, rewardObject;
  // The badge stands in for the reward icon when an Xp quest has none.
  Ref<Object> xpBadge, seal, progressPill;
  Ref<Text> amountText, titleText, progressText, claimLabel, claimedLabel, nearText;
  Ref<Button> claimButton;
  Ref<Object> crown, badgeDot, nearTag;
  std::vector<Ref<Graphic>> sparkles;
  // The first gold marks the lit states on border, top strip, ring and corners; the second is for
  // the corners of cards neither lit nor claimed.
  Color gold = ui::Rgb(0xF2C14E), frameGold = ui::Rgb(0xB8913F);
  Color arcProgress = ui::Rgb(0x36C2E0), arcClaimed = ui::Rgb(0x4A5480);
  Color borderProgress = ui::Rgb(0x34427E), borderClaimed = ui::Rgb(0x222C5A);
  Color overlayProgress = ui::Rgb(0x080C26).WithAlpha(0.55f), overlayClaim = ui::Rgb(0x462E06).WithAlpha(0.42f);
  Color overlayClaimed = ui::Rgb(0x06091A).WithAlpha(0.8f);
  Color titleLight = ui::Rgb(0xEEF1FF), titleDim = ui::Rgb(0x8791BB);
  Color tintGold = ui::Rgb(0xE0A93A), tintDiamonds = ui::Rgb(0x36C2E0);
  Color tintXp = ui::Rgb(0x8A7BFF), tintChest = ui::Rgb(0xC98A4A);
  Color amountGold = ui::Rgb(0xF2C14E), amountDiamonds = ui::Rgb(0x8FE0F5);
  Color amountXp = ui::Rgb(0xBDB3FF), amountChest = ui::Rgb(0xE9C98A);
  // Distances from the slot, upwards when positive. The hover lift is added to the lift of the
  // state, so a lit card under the pointer rests at 12 + 8 = 20.
  float claimLift = 12, claimedDrop = -6, hoverLift = 8, hoverScale = 1.04f;
  FIELDS(QuestCardView, body, flipper, front, back, sky, skySprite, overlay, border, outerGlow, topStrip, bottomGlow,
         corners, ringTrack, ringHalo, ringFill, rewardIcon, rewardObject, xpBadge, seal, progressPill, amountText,
         titleText, progressText, claimLabel, claimedLabel, nearText, claimButton, crown, badgeDot, nearTag, sparkles,
         gold, frameGold, arcProgress, arcClaimed, borderProgress, borderClaimed, overlayProgress, overlayClaim,
         overlayClaimed, titleLight, titleDim, tintGold, tintDiamonds, tintXp, tintChest, amountGold, amountDiamonds,
         amountXp, amountChest, claimLift, claimedDrop, hoverLift, hoverScale)

  bool AnimLock = false;  // a sequence moves it
  // It changes only the scale in Settle and does not itself block the button.
  bool Pressed = false;   // its claim is under way
  // Carries true when the pointer enters and false when it leaves, for claimed cards as well.
  base::Event<QuestCardView&, bool> HoverChanged;

  // Keeps its own copy of the quest, so the card does not depend on the caller's list staying
  // alive.
  void Bind(const QuestInfo& quest, QuestCardState state);
  void ShowSkySlice(int index);
  // Leaves texts and ring fill as they are; new progress needs another Bind.
  void SetState(QuestCardState state);
  void ShowBack(bool showsBack);

  const QuestInfo& Quest() const { return _quest; }
  QuestCardState State() const { return _state; }
  QuestRewardKind Kind() const { return _kind; }
  float BaseLift() const;

  void Created() override;
  void Frame() override;
  // The flag is set before the event goes out, so it already holds when listeners run.
  void PointerEnter(engine::PointerEvent&) override { HoverChanged.Raise(*this, _hover = true); }
  void PointerExit(engine::PointerEvent&) override { HoverChanged.Raise(*this, _hover = false); }

 private:
  Color TintOf(QuestRewardKind kind) const;
  Color AmountColorOf(QuestRewardKind kind) const;
  void ShowRewardObject();
  void Settle(float delta);
  void Shine(float time);

  QuestInfo _quest;
  QuestCardState _state = QuestCardState::Progress;
  QuestRewardKind _kind = QuestRewardKind::Gold;
  bool _hover = false;
  float _phase = 0;  // cards don't pulse in step
  // The crown's resting place, about which it sways by 3 either way.
  Vec2 _crownBase;
};

// All in real time. They end early and quietly when the card goes.
struct CardMoves {
  // The deal stacks cards at this scale and MoveToSlot starts from it, so the size does not jump
  // at take-off.
  static constexpr float DealtScale = 0.72f;

  static Sequence MoveToSlot(Ref<Object> body, float seconds);
  // The callback gets the card only if it still exists at the turn.
  static Sequence Flip(Ref<QuestCardView> card, float halfSeconds, std::function<void(QuestCardView&)> atMiddle);
  // Sets the whole position, so the flipper ends at zero on both axes.
  static Sequence Shake(Ref<Object> flipper, float amplitude, float seconds);
  static Sequence SealDrop(Ref<Object> seal, Ref<Object> flipper);
};

}  // namespace features
