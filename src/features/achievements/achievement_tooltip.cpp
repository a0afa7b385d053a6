/*
 * Runs one tooltip shared by all triggers. A trigger calls Show on hover or on a finger's tap;
 * Show creates the view if there is none, notes owner, stickiness and frame, fills the panel and
 * then places it, in that order because its height depends on what it says. Leaving the owner, a
 * later press, Escape or HideAll all end in HideNow, which forgets the owner.
 */
#include "features/achievements/achievement_tooltip.h"

#include "base/clock.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "features/achievements/achievement_text.h"
#include "features/parts.h"
#include "features/profile/profile_style.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/pointer/input_helper.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using net::AchievementEntry, ui::Loc;
using Words = AchievementText;

constexpr int canvasOrder = 5150;
constexpr Color dim = Cream(115), soft = Cream(170), darkened{0.2f, 0.2f, 0.25f, 1};

// entry.level counts the levels reached, so it is also the index of the one under way. At level 2,
// indexes 0 and 1 are obtained, 2 shows progress and 3 is still to do. A one-shot has no progress
// to show and reads as to do until it is reached.
std::string StateOf(const AchievementEntry& entry, int index) {
  const net::AchievementLevelEntry& level = entry.levels[index];
  if (index < entry.level && level.unlockedAt > 0) return Words::UnlockedOn(level.unlockedAt, "d MMM");
  if (index < entry.level) return Loc::TOr("ach.ui.obtained_short", "Obtenu");
  if (index == entry.level && !IsOneShot(entry)) return Words::Progress(entry.value, level.threshold);
  return Loc::TOr("ach.ui.todo", "À faire");
}

std::string FooterOf(const AchievementEntry& entry) {
  if (entry.hidden) return Loc::TOr("ach.ui.tip_secret", "Succès secret : il se révèle quand tu le trouves.");
  return entry.HasTiers() ? Loc::TOr("ach.ui.tip_value", "Ta progression : {0}", Words::Format(entry.value)) : "";
}

// A hover within 0.06 s of the last sound stays silent. Only a sound that plays moves the time on,
// so a quick sweep over many cards still sounds now and then. Starting at -1 lets the very first
// hover be heard, even at an uptime of 0.
void PlayHoverSound() {
  constexpr double leastPause = 0.06;
  static double last = -1;
  if (std::abs(base::Uptime() - last) < leastPause) return;
  last = base::Uptime();
  ui::SoundManager::Sfx(&ui::Sounds::achievementHover);
}

}  // namespace

// --- what it says ---

void AchievementTierRowView::Fill(const AchievementEntry& entry, int index) {
  // Read without a check: the index must lie within entry.levels, as the loop in the tooltip's
  // Fill ensures.
  const net::AchievementLevelEntry& level = entry.levels[index];
  bool isReached = index < entry.level;
  // The level under way stands out in gold from the later ones.
  Color ahead = index == entry.level ? ProfileStyle::GoldText : dim;
  ShowMark(isReached, Words::TierColor(level.tier), 1);
  SetText(label, Words::TierName(level.tier) + (IsOneShot(entry) ? "" : " · " + Words::Format(level.threshold)));
  SetColor(label, isReached ? Color{} : ahead);
  SetText(stateText, StateOf(entry, index));
  SetColor(stateText, isReached ? ProfileStyle::DoneGold : ahead);
  SetText(rareText, Words::Percent(level.percent).append(ui::CultureInUse().percent));
  SetColor(rareText, dim);
}

void AchievementTooltipView::Fill(const AchievementEntry& entry) {
  object().SetActive(true);
  ShowAchievementMedal(icon, entry);
  SetColor(icon, entry.hidden ? darkened : Color{});
  SetText(nameText, GoalNameOf(entry));
  SetText(descText, Words::Description(entry.id, GoalOf(entry), entry.hidden));

  bool showsLevels = !entry.hidden && !entry.levels.empty();
  SetActive(tiersLabel, showsLevels);
  SetText(tiersLabel,
          entry.HasTiers() ? Loc::TOr("ach.ui.tip_tiers", "LES PALIERS") : Loc::TOr("ach.ui.tip_single", "LE SUCCÈS"));
  // Cleared even if no levels are to be shown, so that no rows of the entry before remain.
  ClearBut(tiersContainer, tierRowTemplate);
  SetActive(tiersContainer, showsLevels);
  if (showsLevels && tiersContainer && tierRowTemplate)
    for (int i = 0; i < std::ssize(entry.levels); ++i) ShowCopy(tierRowTemplate, tiersContainer)->Fill(entry, i);

  std::string footer = FooterOf(entry);
  SetText(footerText, footer);
  SetColor(footerText, soft);
  SetActive(footerText, !footer.empty());
  // Asks for the footer's state after the line above has set it: the divider needs levels over it
  // and a footer under it.
  SetActive(footerDivider, IsActive(footerText) && showsLevels);
}

// --- when and where ---

void AchievementTooltip::Show(const AchievementEntry& entry, Component& owner, bool sticky) {
  AchievementTooltip& tooltip = Instance();
  bool isSame = tooltip._owner.Get() == &owner;
  // A finger that comes down again on a sticky tooltip's owner may arrive first as a hover, which
  // sets _wasSticky; the tap that follows then closes the tooltip here instead of opening it anew.
  if (sticky && isSame && tooltip._wasSticky) return tooltip.HideNow();
  if (!tooltip.EnsureView()) return;
  // Has to read _sticky before it is overwritten below.
  tooltip._wasSticky = isSame && tooltip._sticky;  // a finger has come down again, whose tap or drag closes it
  tooltip._owner = &owner;
  tooltip._sticky = sticky;
  // Lets Frame tell the press that opened the tooltip from a later one, which closes it.
  tooltip._shownFrame = engine::Time().frame;
  engine::CanvasOf(tooltip._view)->takesPointer = sticky;  // the next press is meant for nothing below
  tooltip._view->Fill(entry);
  tooltip.Place(owner.object());
}

// An owner that is being destroyed reads as none already.
void AchievementTooltip::Hide(const Component& owner) {
  if (!HasInstance()) return;
  AchievementTooltip& tooltip = Instance();
  if (!tooltip._sticky && (!tooltip._owner || tooltip._owner.Get() == &owner)) tooltip.HideNow();
}

void AchievementTooltip::HideAll() {
  if (HasInstance()) Instance().HideNow();
}

void AchievementTooltip::HideNow() {
  // Without an owner, the next Show counts as a new one, even from the same component.
  _owner = nullptr;
  _sticky = false;
  SetActive(_view, false);
}

void AchievementTooltip::Frame() {
  bool isPressed = engine::Time().frame != _shownFrame && ui::InputHelper::PrimaryPressed();
  // Only a sticky tooltip is watched here; for the others the trigger calls Hide when the pointer
  // leaves or it is disabled.
  if (_sticky && (isPressed || !IsActive(_owner))) HideNow();
}

bool AchievementTooltip::EnsureView() {
  // Loaded only while there is no view. If that fails, Show gives up before it changes any state,
  // and the next one tries again.
  Ref<engine::Template> pattern = _view ? nullptr : engine::Load<engine::Template>(PrefabPath);
  if (pattern)
    _view = Spawn(pattern, AddAchievementCanvas(object(), "AchievementTooltipCanvas", canvasOrder))
                ->Get<AchievementTooltipView>();
  return static_cast<bool>(_view);
}

void AchievementTooltip::Place(Object& target) {
  engine::Transform& panel = _view->transform();
  Object& canvas = *_view->object().Parent();
  // The width is set before the layout is rebuilt, and the height read only afterwards, since
  // wrapped text needs the one to find the other.
  panel.SetSize({_view->width, panel.Size().y});
  engine::RebuildLayout(_view);

  Rect around = target.transform().Rect();
  Vec2 lower = engine::LocalToLocal(target, {around.x, around.y}, canvas);
  Vec2 upper = engine::LocalToLocal(target, Vec2{around.x, around.y} + around.Size(), canvas);
  Vec2 size = panel.Size(), reach = canvas.transform().Size() * 0.5f - Vec2{ScreenMargin, ScreenMargin};
  // Right of the owner if there is room, else left. With reach.x 952, an owner from 400 to 500 and
  // a width of 540, the right side would end at 500 + 16 + 540 = 1056, so the panel starts at 400
  // - 16 - 540 = -156.
  float x = upper.x + Gap + size.x > reach.x ? lower.x - Gap - size.x : upper.x + Gap;
  panel.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  panel.SetPivot({0, 1});
  // Places are measured from the canvas's centre to the panel's top left corner. The outer max and
  // min have the last word: a panel too large for the screen keeps its left and top edges in view
  // and runs over at the right and bottom.
  panel.SetAnchoredPosition(
      {std::max(std::min(x, reach.x - size.x), -reach.x), std::min(std::max(upper.y, size.y - reach.y), reach.y)});
  SetAlpha(_view->group, 1);
}

// --- what opens it ---

void AchievementTooltipTrigger::PointerEnter(engine::PointerEvent&) {
  if (!entry) return;
  AchievementTooltip::Show(*entry, *this, false);
  if (!isSilent) PlayHoverSound();
}

void AchievementTooltipTrigger::PointerClick(engine::PointerEvent& event) {
  // A mouse click does nothing here, since hovering has opened the tooltip already.
  if (entry && event.IsTouch()) AchievementTooltip::Show(*entry, *this, true);
}

}  // namespace features
