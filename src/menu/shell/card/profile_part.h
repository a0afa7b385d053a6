/*
 * Declares the player card and two small pointer helpers. The card wires its clicks once, listens
 * while enabled and plays the plate's entrance when started. The level badge reaches the card
 * through its parents and switches it between level number and experience; the avatar's helper
 * works alone on its own hint.
 */
#pragma once
// The player's own card: avatar, name and plate, level.

#include "menu/common.h"
#include "net/wardrobe/loadout_store.h"
#include "ui/identity/plate_view.h"

namespace menu {

class ProfilePart : public Component {
 public:
  // Taken from the loadout store instead of being spelled out again, so the card's fallback
  // picture reads the very key that the store defines.
  static constexpr std::string_view KING_SKIN_PREF = net::LoadoutStore::kingSkin;

  Ref<Text> nameUserText, levelText, xpText, createAccountText;
  Ref<Picture> profileIcon;
  Ref<ui::PlateView> plate;
  Ref<Object> xpRow, xpBar;
  // The bar's width at full progress; SetXpProgress sets a share of it.
  float xpBarMaxWidth = 80;
  // False shows the bare number; true puts a smaller, localized word in front of it.
  bool levelPrefix = false;
  Ref<Button> createAccountButton, avatarButton, roomEditButton;
  Ref<Object> pencil, viewProfile, newAvatarsPip;  // on the avatar
  FIELDS(ProfilePart, nameUserText, profileIcon, levelText, plate, xpRow, xpBar, xpBarMaxWidth, xpText, levelPrefix,
         createAccountButton, createAccountText, avatarButton, roomEditButton, pencil, viewProfile, newAvatarsPip)

  void Refresh();
  void ShowXpBreakdown();
  void ShowLevelNumber();
  void SetXpProgress(float normalized);
  void SetRoomEditButton(bool show);

  void Created() override;
  void Enabled() override;
  void Started() override;

 private:
  void Listen();
  void OnXpUpdated(int level, int xp, int xpForNextLevel);
  void ShowLevel();
  void RefreshName();
  void RefreshAvatar();
  void RefreshPlate();
  void RefreshGuestButton();
  void LayOutOnPlate();

  // A threshold below 1 is read as the highest level, so until the first update the card shows a
  // plain total without a goal.
  int _level = 1, _xp = 0, _xpForNextLevel = 0;
  bool _hoveringLevel = false;
};

// On the level's badge, which tells the experience while the pointer rests on it.
struct LevelCountHover : Component, engine::HoverHandler {
  void PointerEnter(engine::PointerEvent&) override;
  void PointerExit(engine::PointerEvent&) override;
};

// Shows its hint only under the pointer.
struct AvatarHoverEdit : Component, engine::HoverHandler {
  Ref<Object> hint;
  FIELDS(AvatarHoverEdit, hint)

  void PointerEnter(engine::PointerEvent&) override { SetActive(hint, true); }
  void PointerExit(engine::PointerEvent&) override { SetActive(hint, false); }
  // Puts the hint away without waiting for the pointer to leave, so it isn't still showing when
  // the object comes back.
  void Disabled() override { SetActive(hint, false); }
};

}  // namespace menu
