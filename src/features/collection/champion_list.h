#pragma once
// The list of champions, and the drawer in which it lies.

#include "content/pawns/pawn_so.h"
#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

struct CollectionCard : Component {
  Ref<Button> button;
  Ref<Graphic> background, ring;
  Ref<Picture> portrait;
  Ref<Text> nameText, freeLabel;
  Ref<Object> isLocked, freeRotation;
  FIELDS(CollectionCard, button, background, ring, portrait, nameText, freeLabel, isLocked, freeRotation)

  bool owned = false, free = false;  // free: this week, and not owned
};

// One card for each champion that the player may see, and how many of them are theirs.
class CollectionCards : public Component {
 public:
  Ref<Object> championListContent;
  Ref<CollectionCard> pawnChoiceTemplate;
  Ref<Text> championListCount;
  Color cellColor = ui::Rgb(0x17234C), cellLockedColor = ui::Rgb(0x111A3A), cellSelectedColor = ui::Rgb(0x463C32);
  Color ringColor = ui::Rgb(0x2B3A80), ringSelectedColor = ui::Rgb(0xF2B04F), ringFreeColor = ui::Rgb(0x5FB8FF);
  Color nameColor = ui::Rgb(0xE6E9FF), nameLockedColor = ui::Rgb(0x7D86B3), portraitLockedColor{0.45f, 0.45f, 0.52f};
  FIELDS(CollectionCards, championListContent, pawnChoiceTemplate, championListCount, cellColor, cellLockedColor,
         cellSelectedColor, ringColor, ringSelectedColor, ringFreeColor, nameColor, nameLockedColor,
         portraitLockedColor)

  base::Event<const content::PawnSO*> clicked;

  void Populate();
  void Highlight(const content::PawnSO* selected);

  std::size_t Count() const { return _order.size(); }
  const content::PawnSO* First() const { return _order.empty() ? nullptr : _order.front(); }
  const content::PawnSO* Neighbour(const content::PawnSO* of, int step) const;  // round the ends

 private:
  void Fill(CollectionCard& card, const content::PawnSO& champion);

  std::vector<const content::PawnSO*> _order;
  std::vector<Ref<CollectionCard>> _cards;
};

// Slides the list of champions in from the left edge, past a phone's notch.
class CollectionDrawer : public Component {
 public:
  static constexpr bool needsRectangle = true;

  Ref<Object> listToggleButton, listToggleArrow;
  float listOpenX = -100, listClosedX = -600, listToggleWidth = 50, listToggleDuration = 0.25f;
  FIELDS(CollectionDrawer, listToggleButton, listToggleArrow, listOpenX, listClosedX, listToggleWidth,
         listToggleDuration)

  bool IsOpen() const { return _isOpen; }
  void SetOpen(bool open, bool instant);
  void Toggle() { SetOpen(!_isOpen, false); }
  OPERATIONS(CollectionDrawer, Toggle)

  void Frame() override;

 private:
  void Apply(float openness);

  bool _isOpen = false;
  float _openness = 0;
  engine::SequenceHandle _slide;
};

}  // namespace features
