/*
 * Gives the wardrobe's code typed access to the parts of its layout, and declares the pair of
 * components that bends a card. The view structs hold references, colours and measures and leave
 * the behaviour to the cards, the panel and the ring. Each lists its members in FIELDS, and a
 * derived view adds its own to those of its base with FIELDS_AFTER.
 */
#pragma once
// The parts of the wardrobe: assets/wardrobe/wardrobe.xml and card.xml.

#include "content/device/layouts.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "features/common.h"
#include "features/owned/cosmetic_entries.h"
#include "ui/style/rgb.h"

namespace features {

// Declared ahead because the two classes refer to each other.
class WardrobePerspective;

// Sits on one graphic and bends its mesh each time that is rebuilt. Without an owner, or while the
// owner is flat, the mesh is left as it is.
class WardrobePerspectiveVertex : public Component, public engine::MeshModifier {
 public:
  Ref<WardrobePerspective> owner;

  void Modify(engine::Mesh& mesh, const Rect&) override;
  void Mark();
  // The bend was worked out for the transform's version at that time; another version means that
  // the part has moved on the card and its mesh no longer fits.
  bool HasMoved() const { return _bentAt != transform().Version(); }

 private:
  std::uint32_t _bentAt = 0;
};

// Turns a flat card about its upright middle line, by bending all that is drawn on it.
class WardrobePerspective : public Component {
 public:
  // A smaller distance makes the near and far halves differ more in size.
  float distance = 1700;  // from the eye to the card
  Ref<Object> rigid;      // follows as one piece, and is not bent
  FIELDS(WardrobePerspective, distance, (rigid, MayMiss))

  float Yaw() const { return _yaw; }
  // The ring calls this in every frame, so changes below 0.001 degrees are ignored and a card at
  // rest isn't rebuilt.
  void SetYaw(float degrees);  // above 0 the right half recedes
  bool IsTurned() const { return std::abs(_yaw) >= 0.01f; }
  void Rescan();  // after graphics were added
  void Refresh();
  // Takes and returns a point in the card's own space; a flat card returns it unchanged.
  Vec2 Project(Vec2 point) const;

  void Late() override;

 private:
  float SizeAt(float x) const;
  void PlaceRigid();

  float _yaw = 0;
  // Empty until the rigid part is first placed.
  std::optional<Vec2> _rigidHome;
  // Entries turn empty when their graphic is destroyed; Refresh drops them, and Late has to check
  // for them.
  std::vector<Ref<WardrobePerspectiveVertex>> _bent;
};

struct WardrobeChipView : Component {
  Ref<Button> button;
  Ref<Graphic> background, border;
  Ref<Text> label;
  FIELDS(WardrobeChipView, button, background, border, label)

  void Paint(Color fill, Color rim, Color ink) {
    SetColor(background, fill);
    SetColor(border, rim);
    SetColor(label, ink);
  }
};

// Holds only the text colour for the idle state, because the panel paints idle pills without fill
// or border.
struct WardrobePillView : WardrobeChipView {
  Ref<Picture> icon;
  Color activeFill = ui::Rgb(0xD4A64F), activeBorder = ui::Rgb(0xFFF0C2);
  Color activeText = ui::Rgb(0x231806), idleText = ui::Rgb(0xC9D3FF);
  FIELDS_AFTER(WardrobeChipView, WardrobePillView, icon, activeFill, activeBorder, activeText, idleText)
};

// The common part of wheel slots and automatic ones, so that one RenderSocket can draw either.
struct WardrobeSocketView : Component {
  Ref<Button> button;
  Ref<Graphic> frame;
  Ref<Picture> icon;
  Ref<Object> emptyMark;
  FIELDS(WardrobeSocketView, button, frame, icon, emptyMark)
};

struct WardrobeSlotView : WardrobeSocketView {
  Ref<Text> number;
  Ref<Graphic> numberBg;
  FIELDS_AFTER(WardrobeSocketView, WardrobeSlotView, number, numberBg)
};

struct WardrobeAutoSlotView : WardrobeSocketView {
  Ref<Object> circle;
  Ref<Text> title, subtitle;
  FIELDS_AFTER(WardrobeSocketView, WardrobeAutoSlotView, circle, title, subtitle)
};

struct WardrobeThumbView : Component {
  Ref<Button> button;
  Ref<Picture> portrait;
  Ref<Graphic> border;
  Ref<Object> lockMark, equippedMark, wheelMark, deathMark, duelMark, killMark, startMark, rarityCorner;
  Ref<Text> wheelNumber;
  FIELDS(WardrobeThumbView, button, portrait, border, lockMark, equippedMark, wheelMark, wheelNumber, deathMark,
         duelMark, killMark, startMark, rarityCorner)
};

// One template is copied for all four types, so the emotes' wheel and automatic slots stand beside
// the splash and the rig. The ring works through group, shade and wardrobePerspective, and takes
// the size from the card's transform.
struct WardrobeCardView : Component {
  Ref<WardrobePerspective> wardrobePerspective;
  Ref<Group> group;
  Ref<Graphic> shade, wave, sweep;
  Ref<Picture> headerIcon, splash, wheelRidoz, buyCurrencyIcon;
  Ref<Text> title, count, nameText, hintText, sortLabel, buyLabel, buyPrice, removeLabel;
  Ref<Object> previewPop, pedestal, wheel, autoPanel, badgeHolder, freeLabel, emptyText, equippedPlate, buyPriceGroup;
  Ref<Button> sideButton, zoomButton, sortButton, equipButton, buyButton, removeButton;
  Ref<engine::SkeletonGraphic> rig;
  Vec2 rigBox{440, 300};
  std::vector<Ref<WardrobeSlotView>> slots;
  std::vector<Ref<WardrobeAutoSlotView>> autoSlots;
  std::vector<Ref<WardrobeChipView>> filters;
  Ref<engine::ScrollView> scroll;
  Ref<engine::Grid> gridContent;
  Ref<WardrobeThumbView> thumbTemplate;
  FIELDS(WardrobeCardView, wardrobePerspective, group, shade, wave, sweep, headerIcon, splash, wheelRidoz,
         buyCurrencyIcon, title, count, nameText, hintText, sortLabel, buyLabel, buyPrice, removeLabel, previewPop,
         pedestal, wheel, autoPanel, badgeHolder, freeLabel, emptyText, equippedPlate, buyPriceGroup, sideButton,
         zoomButton, sortButton, equipButton, buyButton, removeButton, rig, rigBox, slots, autoSlots, filters, scroll,
         gridContent, thumbTemplate)
};

struct WardrobeView : Component {
  Ref<Group> canvasGroup;
  Ref<WardrobePillView> pillTemplate;
  Ref<WardrobeCardView> cardTemplate;
  Ref<Object> stage, floorRing, dustLayer;
  Ref<Button> prevButton, nextButton, closeButton;
  Ref<Graphic> dustTemplate;
  Ref<Picture> dragGhost;
  // sideOffsetX grows with the fit of the cards: 720 at a fit of 1.25 puts a side card at 900, if
  // the stage has room. A sideAlpha of 0 also stops the side cards from taking the pointer.
  float sideOffsetX = 720, sideYaw = 40, sideScale = 0.84f, sideShade = 0.45f, sideAlpha = 1, backScale = 0.62f,
        backShade = 0.75f;
  // The ring bounds these: spinSeconds counts as at least 0.05, sideGap as at least 16 and
  // maxCardScale as at least 1. A cardWidthFactor of 0 or less, or from 0.999 up, leaves the width
  // alone.
  float spinSeconds = 0.8f, cardMargin = 24, maxCardScale = 1.35f, cardWidthFactor = 0.92f, sideGap = 64;
  FIELDS(WardrobeView, canvasGroup, pillTemplate, cardTemplate, stage, floorRing, dustLayer, prevButton, nextButton,
         closeButton, dustTemplate, dragGhost, sideOffsetX, sideYaw, sideScale, sideShade, sideAlpha, backScale,
         backShade, spinSeconds, cardMargin, maxCardScale, cardWidthFactor, sideGap)
};

struct WardrobeScreenSO : content::ScreenAsset<WardrobeScreenSO> {
  static constexpr std::string_view ResourcePath = "WardrobeScreen";
  Ref<engine::Template> viewPrefab, viewPrefabMobile, kingSplashViewer;
  Ref<Sprite> kingIcon, ridozIcon, boatIcon, emoteIcon, goldIcon, diamondIcon;
  FIELDS(WardrobeScreenSO, viewPrefab, viewPrefabMobile, kingSplashViewer, kingIcon, ridozIcon, boatIcon, emoteIcon,
         goldIcon, diamondIcon)

  Ref<Sprite> IconFor(CosmeticType type) const {
    // The icons stand in the order of the enum's values, and the type has to be one of these four,
    // as the index isn't checked.
    return std::array{kingIcon, ridozIcon, boatIcon, emoteIcon}[static_cast<std::size_t>(type)];
  }
};

}  // namespace features
