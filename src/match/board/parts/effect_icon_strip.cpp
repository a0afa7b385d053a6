/*
 * Lays out status effects as icons along an arc. `Refresh` groups and sorts a pawn's effects and
 * redraws when their hash has changed, while `RefreshFromEffects` draws each time. `Draw` removes
 * the old slots and spawns new ones, the last of which may count the effects that found no place.
 * A hash reset to 0 makes the next `Refresh` draw again.
 */
#include "match/board/parts/effect_icon_strip.h"

#include <cmath>

#include "base/maths.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/board/parts/status_effect_grouper.h"

namespace match {
namespace {

const content::EffectIconDatabase& Icons() { return content::Get().effects; }

void Fill(EffectSlotView& view, const content::GroupedEffect& group, const content::EffectIconEntry& entry) {
  engine::SetSprite(view.icon, content::Load(entry.icon));
  engine::SetColor(view.icon, entry.tintColor);
  int turns = group.DisplayRemainingTurns();
  std::string value = StatusEffectGrouper::BadgeText(group, entry);
  engine::SetActive(view.turns, turns > 0 && entry.showDuration);
  engine::SetText(view.turnsText, std::to_string(turns));
  engine::SetActive(view.value, !value.empty());
  engine::SetText(view.valueText, value);
  if (view.badge) view.badge->Tell(group);
}

void FillHidden(EffectSlotView& view, std::span<const content::GroupedEffect> hidden) {
  engine::SetActive(view.icon, false);
  engine::SetActive(view.turns, false);
  engine::SetActive(view.value, false);
  engine::SetActive(view.hiddenCount, true);
  engine::SetText(view.hiddenCount, "+" + std::to_string(hidden.size()));
  if (view.badge) view.badge->TellOthers(hidden);
}

}  // namespace

void EffectIconStrip::Refresh(const Pawn* pawn) {
  if (!pawn) return Clear();
  Groups groups =
      Icons().SortGroupedByPriority(StatusEffectGrouper::Group(StatusEffectGrouper::BuildDisplayEffects(*pawn)));
  std::int32_t hash = HashOf(groups);
  // The hash alone isn't enough: a strip without slots is drawn whatever it says.
  if (hash == _lastEffectHash && !_slots.empty()) return;
  Draw(groups);
  // Stored after drawing, since `Draw` calls `Clear`, which resets it.
  _lastEffectHash = hash;
}

void EffectIconStrip::RefreshFromEffects(const std::vector<StatusEffect>& effects) {
  Draw(Icons().SortGroupedByPriority(StatusEffectGrouper::Group(effects)));
}

void EffectIconStrip::SetExpanded(bool expanded) {
  // Draws nothing by itself; the change shows with the next `Refresh`.
  if (std::exchange(_isExpanded, expanded) != expanded) _lastEffectHash = 0;
}

void EffectIconStrip::Clear() {
  for (const auto& slot : std::exchange(_slots, {})) engine::Destroy(slot);
  _lastEffectHash = 0;
  FitBackground(0);
}

void EffectIconStrip::Draw(const Groups& groups) {
  Clear();
  int count = static_cast<int>(groups.size()), total = std::min(count, MaxVisible());
  // Seven groups with room for five give a total of 5 and 4 shown; the fifth place then says "+3".
  int shown = count > total ? total - 1 : total;  // the last place may tell of the rest
  for (int i = 0; i < shown; ++i) {
    const content::GroupedEffect& group = groups[static_cast<std::size_t>(i)];
    const content::EffectIconEntry* entry = Icons().GetEntry(group.Type);
    // Leaves a gap in the arc, because the angles follow the index and not the number of slots
    // made.
    if (!entry || !entry->icon) continue;
    if (EffectSlotView* view = AddSlot(i, total, base::NameOf(group.Type))) Fill(*view, group, *entry);
  }
  if (EffectSlotView* view = count > total ? AddSlot(shown, total, "Overflow") : nullptr)
    FillHidden(*view, std::span(groups).subspan(static_cast<std::size_t>(shown)));
  FitBackground(total);
}

EffectSlotView* EffectIconStrip::AddSlot(int index, int total, std::string_view name) {
  Object* made = engine::Spawn(slot, object());
  auto* view = made ? made->Get<EffectSlotView>() : nullptr;
  if (!view) return nullptr;
  made->Rename("ArcSlot_" + std::string(name));
  _slots.push_back(made);
  float angle = ComputeArcAngle(index, total);
  engine::SetAngle(made, angle);
  // Takes back the slot's angle and the strip's own, so that the badge stays upright.
  engine::SetAngle(view->badge, -angle - transform().LocalRotation().z);  // the strip itself may be turned
  engine::SetActive(view->hiddenCount, false);
  return view;
}

float EffectIconStrip::ComputeArcAngle(int index, int total) const {
  // Spreads the slots evenly around 0: three of them at 20 degrees each lie at 20, 0 and -20.
  return total < 2 ? 0 : (static_cast<float>(total - 1) / 2 - static_cast<float>(index)) * anglePerSlot;
}

void EffectIconStrip::FitBackground(int total) {
  engine::SetActive(background, total > 0);
  // Reaches from the first slot to the last, with padding at both ends. Three slots at 20 degrees
  // with a padding of 10 make 60, a sixth of the circle, and the turn by half of that centres it.
  float arc = std::abs(anglePerSlot) * static_cast<float>(std::max(0, total - 1)) + 2 * backgroundPaddingAngle;
  engine::SetFill(background, base::Clamp01(arc / 360));
  engine::SetAngle(background, arc / 2);
}

std::int32_t EffectIconStrip::HashOf(const Groups& groups) const {
  // Unsigned, because overflow is expected here and would be undefined for signed numbers. The
  // visible maximum is part of the hash, so a change of it leads to a redraw too.
  auto hash = static_cast<std::uint32_t>(MaxVisible()) + 31 * static_cast<std::uint32_t>(groups.size());
  auto add = [&hash](int value) { hash = 31 * hash + static_cast<std::uint32_t>(value); };
  for (const content::GroupedEffect& group : groups) {
    add(static_cast<int>(group.Type));
    add(group.TotalValue);
    add(group.StackCount);
    for (const StatusEffect& stack : group.Stacks) add(stack.RemainingTurns);
  }
  return static_cast<std::int32_t>(hash);
}

}  // namespace match
