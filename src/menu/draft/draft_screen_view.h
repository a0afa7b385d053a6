/*
 * Holds the references that the draft code draws on, for the page with showcases and for the older
 * one. DraftControls is what both share, and its Player gives a side as a plain DraftPlayerView.
 * DraftScreenView narrows that return type to DraftSideView, so whoever holds it reaches the
 * showcase parts without a cast. The functions at the end move a DraftSideView or a slot.
 */
#pragma once
// "UI/DraftScreen", and what the older page has of it.

#include "engine/skeleton/skeleton_graphic.h"
#include "menu/common.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/widgets/champion_facts.h"

namespace menu {

struct DraftPlayerView {
  Ref<ui::AvatarView> avatar;
  Ref<Text> playerName;
  Ref<Object> banSlots, pickSlots;
  FIELDS(DraftPlayerView, avatar, playerName, banSlots, pickSlots)
};

struct DraftSideView : DraftPlayerView {
  Ref<Text> thinking, plateLabel, plateName, plateClass, hint, banWord;
  // breath is moved by DraftScreenFx::Frame and anim by the sequences, so the idle motion and an
  // entrance don't overwrite each other's position.
  Ref<Object> zone, anim, breath, hintPlate, banStamp, pickFx, nobody;
  Ref<Picture> splash;
  Ref<ui::ChampionFacts> facts;
  Vec2 faceTarget{380, 330};  // from the zone's upper left corner
  Ref<Group> plate;
  Ref<Graphic> sweep, banIcon, banShock, pickHalo, pickShock, pickFlash;
  // May hold any number, even none; past eight the targets repeat.
  std::vector<Ref<Graphic>> pickSparks;
  FIELDS_AFTER(DraftPlayerView, DraftSideView, thinking, zone, anim, breath, splash, sweep, faceTarget, plate,
               plateLabel, plateName, plateClass, hint, hintPlate, banStamp, banIcon, banShock, banWord, pickFx,
               pickHalo, pickShock, pickFlash, pickSparks, facts, nobody)
};

// One step of the bar. SetSteps clones it and gives its three parts the colors of done, current or
// coming.
struct DraftStepView : Component {
  Ref<Graphic> fill, outline;
  Ref<Text> label;
  FIELDS(DraftStepView, fill, outline, label)
};

struct DraftEndCardView : Component {
  Ref<Object> rise, inner;
  Ref<Picture> splash;
  Ref<Graphic> shine;
  Ref<Text> number, nameText, classText;
  Vec2 faceTarget{133, 210};
  float splashScale = 0.66f;
  FIELDS(DraftEndCardView, rise, inner, splash, shine, number, nameText, classText, faceTarget, splashScale)
};

// What a draft can't be played without.
struct DraftControls : Component {
  Ref<Text> phaseLabel, timerText, actionLabel;
  Ref<Picture> timerFill;
  Ref<Object> grid;
  Ref<Button> actionButton, quitButton;
  FIELDS(DraftControls, phaseLabel, timerText, timerFill, grid, actionButton, actionLabel, quitButton)

  virtual const DraftPlayerView& Player(bool isRed) const = 0;
};

struct DraftScreenView : DraftControls {
  Ref<Group> group, endGroup;
  DraftSideView blue, red;
  Ref<Text> circleNameTemplate, endLabel, endTimer, endBanBlue, endBanRed;
  Ref<Graphic> actionFill;
  Ref<Object> orbBlue, orbRed, stepsRoot, endCardsBlue, endCardsRed;
  Ref<DraftStepView> stepTemplate;
  // One pattern per side, both hidden by DraftScreenFx::Init.
  Ref<DraftEndCardView> endCardTemplateBlue, endCardTemplateRed;
  Ref<Picture> endBanBlueIcon, endBanRedIcon;
  float endCardsBesideBans = -110;  // else they stand in the middle
  FIELDS_AFTER(DraftControls, DraftScreenView, group, blue, red, circleNameTemplate, actionFill, orbBlue, orbRed,
               stepsRoot, stepTemplate, endGroup, endLabel, endTimer, endCardsBlue, endCardsRed, endCardTemplateBlue,
               endCardTemplateRed, endBanBlue, endBanBlueIcon, endBanRedIcon, endBanRed, endCardsBesideBans)

  const DraftSideView& Player(bool isRed) const override { return isRed ? red : blue; }
};

// "draft/older_page"
struct OlderDraftView : DraftControls {
  // Plain player views, as this page has no showcase. DraftShowcases puts the champions into the
  // two background pictures instead.
  DraftPlayerView blue, red;
  Ref<Picture> decoBackgroundBlue, decoBackgroundRed;
  Ref<engine::SkeletonGraphic> buttonActionRig;
  FIELDS_AFTER(DraftControls, OlderDraftView, blue, red, decoBackgroundBlue, decoBackgroundRed, buttonActionRig)

  const DraftPlayerView& Player(bool isRed) const override { return isRed ? red : blue; }
};

}  // namespace menu

// How a champion comes into a side's showcase, and into a slot.
namespace menu::looks {

// Puts only anim back to x = 0, scale 1 and full opacity. ResetFx does this too and also hides the
// effects.
void Settle(const DraftSideView& side);
void ResetFx(const DraftSideView& side);

// Only one of the four side sequences may run on a side at a time, since they all write its anim
// object. DraftScreenFx keeps a single handle per side for that.
Sequence Swap(DraftSideView side, bool isRed);
// Code that awaits it never gets past it, so it has to be stopped or restarted through its handle.
Sequence LockIn(DraftSideView side);  // has no end
// ShowKing or Show has to follow, to bring the picture and the plate back.
Sequence BanReveal(DraftSideView side);  // leaves the side faded out
Sequence PickReveal(DraftSideView side, bool isRed);
// Finds its parts by name in the slot, "MaskIconChampion" and "Burst", so renaming them there
// breaks it.
Sequence Stamp(Ref<Object> slot);

}  // namespace menu::looks
