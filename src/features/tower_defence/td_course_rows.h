/*
 * Declares the views that make up the course window's cards, buttons and malus lines. They share
 * one pattern: references to the parts on screen, a set of colours for the states, and a method
 * that takes the current choice and shows it. No view here stores the choice, so each must be
 * bound again when it changes. Level and reward rows build on a common card that has a normal and
 * a selected look, while tier buttons carry their own colours.
 */
#pragma once
// The rows and buttons of the course window. Each shows one level, tier, malus or reward.

#include "features/common.h"
#include "features/parts.h"
#include "features/tower_defence/courses.h"
#include "ui/style/rgb.h"

namespace features {

// A forward declaration is enough, since this header only takes it by reference.
class CourseRewards;
using TierColors = std::array<Color, TierCount>;

struct TDPipView : Component {
  Ref<Graphic> fill, edge;
  Ref<Object> shine;
  Color edgeFilledColor = ui::Rgb(0xE3B560), edgeEmptyColor = ui::Rgb(0xA08856), emptyFillColor = ui::Rgb(0x0B1130);
  FIELDS(TDPipView, fill, shine, edge, edgeFilledColor, edgeEmptyColor, emptyFillColor)

  void Set(bool isFilled, Color color);
};

struct TDMalusLineView : Component {
  // May be unset: the malus list checks it before use and then shows the text alone.
  Ref<TDPipView> pip;
  Ref<Text> text;
  FIELDS(TDMalusLineView, pip, text)
};

// A card that lights up when it is the chosen one.
struct TDRowView : Component {
  Ref<Graphic> background, border;
  Color backgroundColor = ui::Rgb(0x17234C), backgroundSelectedColor = ui::Rgb(0x1F2C5A);
  Color borderColor = ui::Rgb(0x34467E), borderSelectedColor = ui::Rgb(0xD9A53A);
  FIELDS(TDRowView, background, border, backgroundColor, backgroundSelectedColor, borderColor, borderSelectedColor)

  void ShowSelected(bool isSelected);
};

struct TDLevelRowView : TDRowView {
  // The window adds the click handler to each copied row, so a handler belongs to one copy and one
  // index.
  Ref<Button> button;
  Ref<Object> selectedGlow, doneSlot, playableSlot, lockedSlot, pipsRow, selectedChevron, pendingBadge;
  Ref<Text> numberText, nameText;
  Ref<TDPipView> pipTemplate;
  // The initial value belongs to nameLockedColor alone; namePlayableColor starts as a default
  // Color.
  Color namePlayableColor, nameLockedColor = ui::Rgb(0x6F78A8);
  FIELDS_AFTER(TDRowView, TDLevelRowView, button, selectedGlow, doneSlot, playableSlot, numberText, lockedSlot,
               nameText, pipsRow, pipTemplate, selectedChevron, pendingBadge, namePlayableColor, nameLockedColor)

  void Bind(const CourseChoice& choice, int index, const CourseRewards& rewards, const TierColors& colors);
};

struct TDTierButtonView : Component {
  Ref<Button> button;
  Ref<Graphic> background, border;
  Ref<Object> selectedGlow, lockIcon, doneCheck;
  Ref<TDPipView> pip;
  Ref<Text> label;
  Color backgroundColor = ui::Rgb(0x16205C), backgroundLockedColor = ui::Rgb(0x10173A);
  // Border and label have a selected colour, the background has none.
  Color borderColor = ui::Rgb(0x5A6AA6), borderSelectedColor = ui::Rgb(0xF0CF7A), borderLockedColor = ui::Rgb(0x37427A);
  Color labelColor = ui::Rgb(0xE3E7FA), labelSelectedColor = ui::Rgb(0xF0CF7A), labelLockedColor = ui::Rgb(0x6B75A8);
  FIELDS(TDTierButtonView, button, background, border, selectedGlow, pip, lockIcon, label, doneCheck, backgroundColor,
         backgroundLockedColor, borderColor, borderSelectedColor, borderLockedColor, labelColor, labelSelectedColor,
         labelLockedColor)

  void Bind(const CourseChoice& choice, int tier, Color color);
};

class TDRewardRowView : public TDRowView {
 public:
  Ref<TDPipView> pip;
  Ref<Object> goldItem, xpItem, chestItem, doneCheck;
  Ref<Text> tierText, goldText, xpText, chestText, statusText, claimLabel;
  Ref<Button> claimButton;
  Ref<Group> itemsGroup;
  Color tierColor, tierLockedColor = ui::Rgb(0x6B75A8);
  // Copied from statusDoneColor at construction, so statusDoneColor must stay declared first.
  // Changing it later does not change this one.
  Color statusDoneColor = ui::Rgb(0xF0CF7A), statusAvailableColor = statusDoneColor,
        statusLockedColor = ui::Rgb(0x6F78A8);
  float dimAlpha = 0.45f;
  FIELDS_AFTER(TDRowView, TDRewardRowView, pip, tierText, goldItem, goldText, xpItem, xpText, chestItem, chestText,
               statusText, claimButton, claimLabel, doneCheck, itemsGroup, tierColor, tierLockedColor, statusDoneColor,
               statusAvailableColor, statusLockedColor, dimAlpha)

  void Bind(const CourseChoice& choice, int tier, Color color, const CourseRewards& rewards);

 private:
  void ShowAmounts(int gold, int xp, int chests);
  void SetRewardObject(const std::vector<std::string>& items);
  void ShowStatus(const LevelProgress& level, int tier, bool mayBringSomething);

  // Left out of the FIELDS_AFTER list, unlike the members above it.
  Ref<Object> _rewardObject;
};

}  // namespace features
