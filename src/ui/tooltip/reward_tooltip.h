#pragma once
// Tells what a reward is, beside its tile: while the mouse is over it, or after a click until the next one.
//
//   RewardChipHover::Attach(tile, itemId, false);

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "ui/escape/escape_router.h"
#include "ui/identity/cosmetic_icon_resolver.h"

namespace ui {

class RewardTooltip : public engine::Component, public Closable {
 public:
  static constexpr float Margin = 8, PointerHeight = 13;
  engine::Ref<engine::Object> box, pointer;
  engine::Ref<engine::Button> catcher;
  engine::Ref<engine::Picture> icon;
  engine::Ref<engine::Text> nameText, metaText, descriptionText;
  FIELDS(RewardTooltip, box, pointer, catcher, icon, nameText, metaText, descriptionText)

  static RewardTooltip* Instance();  // made on first use, and kept through all scenes
  // A second sticky one of the same owner closes it.
  static void Show(const CosmeticInfo& info, engine::Part anchor, const engine::Component* owner, bool sticky);
  static void Hide(const engine::Component* owner, bool force);  // a sticky one only by force
  void HideNow();

  bool CanCloseOnEscape() const override { return _sticky; }
  void CloseOnEscape() override { HideNow(); }

 private:
  void Fill(const CosmeticInfo& info);
  void Place(engine::Part anchor);
  void PointAt(float x, bool isBelow);  // in the box's own space

  static inline engine::Ref<RewardTooltip> _instance;
  const engine::Component* _owner = nullptr;  // only compared: it may be on its way out
  bool _sticky = false;
};

class RewardTooltipTrigger : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  void PointerEnter(engine::PointerEvent&) override { Show(false); }
  void PointerExit(engine::PointerEvent&) override { RewardTooltip::Hide(this, false); }
  void PointerClick(engine::PointerEvent& event) override { Show(Sticks(event)); }
  void Disabled() override { RewardTooltip::Hide(this, true); }

 protected:
  virtual CosmeticInfo Info() const = 0;
  virtual bool Sticks(const engine::PointerEvent&) const { return true; }

 private:
  void Show(bool sticky) { RewardTooltip::Show(Info(), this, this, sticky); }
};

struct RewardChipHover : RewardTooltipTrigger {
  std::string itemId;
  bool isChest = false;

  static void Attach(engine::Object& tile, std::string_view id, bool chest);
  static CosmeticInfo Resolve(std::string_view id, bool chest);

 protected:
  CosmeticInfo Info() const override { return Resolve(itemId, isChest); }
};

}  // namespace ui
