/*
 * Declares the stage of the purchase popup and the chip by which a ridoz is chosen for an emote.
 * Show is the way in and may be called again for each new item; it replaces what was there. Sizes
 * and offsets are fields, with separate values for a rig shown for itself and a ridoz that plays
 * an emote.
 */
#pragma once
// Shows the item that is about to be bought as large as it can: alive, as splash art, or as an icon. An emote is played
// by one of the player's ridoz.

#include "features/shop/purchase/purchase_request.h"
#include "ui/style/rgb.h"

namespace features {

struct ShopRidozChipView : Component {
  Ref<Button> button;
  Ref<Graphic> border;
  Ref<Picture> portrait;
  Ref<Text> label;
  Color idleBorder = ui::Rgb(0x39458F), selectedBorder = ui::Rgb(0xF0CF7A);
  Color idleText = ui::Rgb(0xD9D4F2), selectedText = ui::Rgb(0xF0CF7A);
  FIELDS(ShopRidozChipView, button, border, portrait, label, idleBorder, selectedBorder, idleText, selectedText)

  void SetSelected(bool on) {
    SetColor(border, on ? selectedBorder : idleBorder);
    SetColor(label, on ? selectedText : idleText);
  }
};

class ItemStage : public Component {
 public:
  static constexpr std::string_view IdleAnim = "idle", EmoteAnim = "emotes";
  static constexpr float EmoteDelay = 0.35f, EmoteDuration = 2, EmotePause = 1.6f;

  Ref<Graphic> stageGlow;
  Ref<Picture> splash, icon;
  Ref<engine::SkeletonGraphic> rig, emoteRig;  // the second lies inside the first
  Ref<Object> rigShadow, emotePedestal, ridozChips;
  Ref<Button> replayButton;
  Ref<ShopRidozChipView> ridozChipTemplate;
  // A rig is scaled up or down to fit its box; a ridoz with an emote gets the smaller one.
  Vec2 rigBox{560, 560}, emoteRidozBox{300, 300};
  // How far below the rig's home such a ridoz stands.
  float emoteRidozDrop = 120;
  FIELDS(ItemStage, stageGlow, splash, icon, rig, rigShadow, rigBox, emoteRig, emotePedestal, emoteRidozBox,
         emoteRidozDrop, replayButton, ridozChips, ridozChipTemplate)

  void Show(const PurchaseRequest& request);
  // Null while the item isn't an emote that can be played.
  const content::RidozSO* EmoteRidoz() const { return _emoteRidoz; }
  bool IsEmoteVisible() const { return _emoteVisible; }

  void Created() override;
  // Ends the loop and hides the bubble; the next Show sets both up anew.
  void Disabled() override { StopEmote(); }

 private:
  const content::RidozSO* FirstEmoteRidoz() const;
  void RenderStage();
  void RenderChips();
  void Choose(const content::RidozSO* ridoz);
  Sequence SetUpRig();
  void FitRig();
  void SetUpEmote();
  void DrawEmote(engine::SkeletonGraphic& bubble) const;
  void RestartEmote(float delay);
  Sequence LoopEmote(float delay);
  void PlayOnBoth(std::string_view animation, bool loops);
  void StopEmote();

  // A copy, since RenderStage writes the chosen ridoz's skeleton and animation into it.
  PurchaseRequest _request;
  // Not owned: one of the pointers in _request.reraze.
  const content::RidozSO* _emoteRidoz = nullptr;
  std::vector<Ref<ShopRidozChipView>> _chips;
  Vec2 _rigHome;
  engine::SequenceHandle _setUp, _emoteLoop;
  bool _emoteVisible = false;
};

}  // namespace features
