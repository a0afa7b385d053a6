/*
 * Holds the small parts that the tooltips share: translated words, tagged labels, effect names and
 * colours. Each colour comes from the config if there is one, else from a constant here, so the
 * texts can be built without it.
 */
#include "ui/tooltip/rich_tooltip_builder.h"

#include "base/maths.h"
#include "content/catalogues.h"
#include "ui/loc/loc.h"
#include "ui/style/colored_text.h"

namespace ui {

std::string RichTooltipBuilder::W(std::string_view key, std::string_view french) { return Loc::TOr(key, french); }

RichTooltipContent::Chip RichTooltipBuilder::Chip(std::string_view key, std::string_view french, std::string value) {
  return {W(key, french), std::move(value)};
}

std::string RichTooltipBuilder::Who(std::string_view label) {
  return Colored(label, Cfg() ? Cfg()->whoColor : base::Color{0.79f, 0.81f, 0.93f, 1});
}

// Null without a config, even if the catalogue knows the effect; NameOf then uses the name of the
// enum value.
const content::EffectIconEntry* RichTooltipBuilder::Entry(Effect type) {
  return Cfg() ? content::Get().effects.GetEntry(type) : nullptr;
}

std::string RichTooltipBuilder::NameOf(Effect type) {
  const content::EffectIconEntry* entry = Entry(type);
  return entry ? entry->LocalizedName() : std::string(base::NameOf(type));
}

base::Color RichTooltipBuilder::NameColor(const content::EffectIconEntry* entry) {
  // Keeps 60 % of the entry's colour and takes 40 % from the default one.
  return entry ? base::Lerp(entry->NameColor(), base::Color{}, 0.4f) : base::Color{};
}

base::Color RichTooltipBuilder::Good() { return Cfg() ? Cfg()->bonusColor : base::Color{0.5f, 0.89f, 0.65f, 1}; }
base::Color RichTooltipBuilder::Bad() { return Cfg() ? Cfg()->malusColor : base::Color{1, 0.54f, 0.59f, 1}; }

}  // namespace ui
