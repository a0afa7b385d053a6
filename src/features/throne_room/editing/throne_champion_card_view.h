/*
 * Declares a card that holds one Content at a time and reports to its owner through two callbacks.
 * Show replaces the Content, and Shown gives back what the card holds now.
 */
#pragma once
// A card of the slot picker: a champion, or one of his skins. Owned ones can be carried into the room.

#include <functional>

#include "engine/skeleton/skeleton_graphic.h"
#include "features/owned/drag_source.h"
#include "features/owned/throne_loadout.h"
#include "ui/pips/notification_pip.h"

namespace features {

class ThroneChampionCardView : public Component, public engine::HoverHandler {
 public:
  struct Content {
    ThroneGuest guest;
    std::string name;
    bool isOwned = false, isSelected = false, isEquipped = false;
    // Without a value the card hides its skin count.
    std::optional<ThroneLoadout::Skins> skins;
    // The slot in which he stands, counted from 0; -1 for none.
    int shownAt = -1;
  };

  Ref<Button> button;
  Ref<Object> selectedBackground, rigArea, skinCount, skinCountFull, slotBadge, lockBadge, equippedBadge;
  Ref<engine::SkeletonGraphic> rig;
  Ref<Picture> portraitFallback;
  Ref<Text> nameText, skinCountText, slotBadgeText;
  Ref<ui::NotificationPip> pip;
  FIELDS(ThroneChampionCardView, button, selectedBackground, rigArea, rig, portraitFallback, nameText, skinCount,
         skinCountFull, skinCountText, slotBadge, slotBadgeText, lockBadge, equippedBadge, pip)

  std::function<void(const Content&)> onClick;
  // Also called with false when a drag begins, though the pointer hasn't left the card.
  std::function<void(const Content&, bool isOver)> onHover;

  void Show(Content content);
  const Content& Shown() const { return _content; }
  void SetNewCount(int count);

  void Created() override;
  void Disabled() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent&) override { Hover(false); }

 private:
  void Hover(bool isOver) const;
  void ShowFigure();
  void FitFigure() const;

  Content _content;
  // Keeps Moved and Ended from reaching the controller for a drag this card didn't begin.
  bool _dragging = false;
};

}  // namespace features
