/*
 * Answers a pointer over an effect icon with a tooltip built from groups that were told
 * beforehand. Tell and TellOthers copy one group or several into _effects, and _isList notes which
 * of the two came last. Show then reads both: a list becomes the rows of an overflow tooltip, a
 * single group a rich tooltip or, without its configuration, a plain spell tooltip. Place gives
 * these the rectangle on the screen to stand at.
 */
#include "match/board/parts/effect_icon_tooltip_trigger.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "match/board/parts/status_effect_grouper.h"
#include "ui/loc/loc.h"
#include "ui/notice/on_screen.h"
#include "ui/tooltip/rich_tooltip_builder.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {
namespace {

using content::EffectIconEntry, content::GroupedEffect, ui::TooltipManager;

std::string DescriptionOf(const GroupedEffect& effect, const EffectIconEntry* entry) {
  return entry ? StatusEffectGrouper::BuildGroupedTooltipDescription(effect, entry->LocalizedDescription())
               : std::string();
}

// An effect without a database entry still gets its row, with the type's name, no picture and no
// description. Told alone, it gets no tooltip.
ui::OverflowEffectInfo RowOf(const GroupedEffect& effect) {
  const EffectIconEntry* entry = content::Get().effects.GetEntry(effect.Type);
  std::string name = entry ? entry->LocalizedName() : std::string();
  if (name.empty()) name = base::NameOf(effect.Type);
  return {entry ? content::Load(entry->icon) : nullptr, entry ? entry->tintColor : Color(), name,
          DescriptionOf(effect, entry)};
}

}  // namespace

void EffectIconTooltipTrigger::Tell(const GroupedEffect& effect) {
  _effects.assign(1, effect);
  _isList = false;
}

void EffectIconTooltipTrigger::TellOthers(std::span<const GroupedEffect> effects) {
  _effects.assign(effects.begin(), effects.end());
  _isList = true;
}

// A cluster of badges that opens under the finger has other icons when it is lifted.
void EffectIconTooltipTrigger::PointerDown(engine::PointerEvent& event) { TooltipTrigger::PointerClick(event); }

bool EffectIconTooltipTrigger::Show(TooltipManager& tooltips) {
  if (_effects.empty()) return false;
  if (_isList) {
    std::vector<ui::OverflowEffectInfo> rows;
    for (const GroupedEffect& effect : _effects) rows.push_back(RowOf(effect));
    tooltips.ShowOverflowEffectsTooltip(ui::Loc::T("effects.others"), rows, Place());
    return true;
  }
  const GroupedEffect& effect = _effects[0];
  const EffectIconEntry* entry = content::Get().effects.GetEntry(effect.Type);
  if (!entry) return false;
  std::string description = DescriptionOf(effect, entry);
  if (!ui::RichTooltipConfigSO::IsAvailable()) {
    tooltips.ShowSpellTooltip(entry->LocalizedName(), description, Place());
    return true;
  }
  int turns = 0;
  // With one stack the turns go to the builder apart, and the text is made anew from the entry's.
  // With more stacks turns stays 0 and the grouped description from above is kept.
  if (effect.StackCount == 1) {  // they stand below the title
    turns = effect.DisplayRemainingTurns();
    description = StatusEffectGrouper::FormatDescription(entry->LocalizedDescription(), effect.TotalValue, turns);
  }
  tooltips.ShowRich(ui::RichTooltipBuilder::State(effect.Type, turns, description), Place());
  return true;
}

base::Rect EffectIconTooltipTrigger::Place() const {
  // An icon on a canvas takes no camera and is measured as an object. One in the world is
  // projected through the main camera, if there is one and the object has a graphic.
  const engine::Camera* camera = engine::CanvasOf(object()) ? nullptr : engine::Camera::Main(world());
  auto* icon = camera ? object().Get<engine::Graphic>() : nullptr;
  return icon ? ui::OnScreen(*icon, *camera) : ui::OnScreen(object());
}

}  // namespace match
