/*
 * Turns an achievement's api, tier or numbers into words, medals and colours. Identify asks the
 * catalogue first and falls back on SplitApi; Title passes what it finds on to Name. Words come
 * from Loc with a fallback for missing keys, and whole numbers go through Format so that they look
 * alike everywhere here. It keeps no state of its own.
 */
#include "features/achievements/achievement_text.h"

#include "base/date.h"
#include "core/achievements/achievement_catalog.h"
#include "engine/assets/asset.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/style/rgb.h"

namespace features {

using core::AchievementCatalog, ui::Loc, ui::Rgb;

// Cuts at the last underscore: "TD_WIN_30" gives "TD_WIN" and 30, "TD_WIN_ALL" gives "TD_WIN" and
// 0. With any other ending, with no underscore or with only a leading one, the whole api is the id
// and the threshold 1.
AchievementText::Level AchievementText::SplitApi(std::string_view api) {
  if (api.empty()) return {};
  std::size_t cut = api.rfind('_');
  if (cut == api.npos || cut == 0) return {std::string(api), 1};
  std::string id(api.substr(0, cut));
  if (auto threshold = base::ParseNumber<std::int64_t>(api.substr(cut + 1))) return {id, *threshold};
  return api.substr(cut + 1) == "ALL" ? Level{id, 0} : Level{std::string(api), 1};
}

AchievementText::Level AchievementText::Identify(std::string_view api) {
  auto [def, index] = AchievementCatalog::TryFindLevel(api);
  return def ? Level{def->Id, def->Levels[index].Threshold} : SplitApi(api);
}

// --- words ---

std::string AchievementText::CategoryName(std::string_view category) {
  return Loc::TOr("ach.cat." + std::string(category), category);
}

std::string AchievementText::Name(const std::string& id, std::int64_t threshold, bool hidden, bool withNumber) {
  if (hidden) return Loc::TOr("ach.hidden.name", "Succès secret");
  std::string name = Loc::TOr("ach." + id + ".name", id);
  // The form with the leading space goes first, so that "Boom ({0})" becomes "Boom" without a
  // trailing blank. A {0} outside brackets stays and is filled in below.
  if (threshold < 1 || !withNumber) name = base::Replace(base::Replace(name, " ({0})", ""), "({0})", "");
  return base::Replace(name, "{0}", Format(threshold));
}

// Series that begin at 1 have a sentence for that level.
std::string AchievementText::Description(const std::string& id, std::int64_t threshold, bool hidden) {
  if (hidden) return Loc::TOr("ach.hidden.desc", "Continue à jouer pour le découvrir.");
  std::string key = "ach." + id + ".desc";
  if (threshold == 1 && Loc::Has(key + "_first")) key += "_first";
  return base::Replace(Loc::TOr(key, ""), "{0}", Format(threshold));
}

std::string AchievementText::Title(std::string_view api) {
  auto [id, threshold] = Identify(api);
  // The ending decides about the number, even where the catalogue gives such an api a threshold of
  // its own.
  return Name(id, threshold, false, !api.ends_with("_ALL"));
}

std::string AchievementText::TierName(std::string_view tier) {
  constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"argent", "Argent"}, {"or", "Or"}, {"legende", "Légende"}, {"secret", "Secret"}};
  // Stands for every tier that isn't in the table.
  std::string_view fallback = "Bronze";
  for (auto [known, name] : names)
    if (known == tier) fallback = name;
  return Loc::TOr("ach.tier." + std::string(tier), fallback);
}

// --- numbers ---

std::string AchievementText::Format(std::int64_t number) {
  std::string text = ui::CultureInUse().Number(static_cast<double>(number));
  // Some cultures, French among them, part thousands with no-break spaces; both kinds become plain
  // ones here.
  return base::Replace(base::Replace(text, "\u202F", " "), "\u00A0", " ");
}

std::string AchievementText::Progress(std::int64_t value, std::int64_t goal) {
  // A value of 70 with a goal of 50 reads "50 / 50".
  return Format(std::min(value, goal)) + " / " + Format(goal);
}

std::string AchievementText::Percent(float percent) { return ui::CultureInUse().Number(percent, "0.#"); }

std::string AchievementText::UnlockedOn(std::int64_t moment, std::string_view datePattern) {
  std::string date = ui::CultureInUse().Text(base::LocalDate(moment), datePattern);
  return Loc::TOr("ach.ui.unlocked_on", "Obtenu le {0}", date);
}

// --- looks ---

// The levels of one tier share a medal (assets/art/medals); a single level has its own (assets/art/feats).
Ref<Sprite> AchievementText::Icon(std::string_view api, bool locked) {
  auto [def, index] = AchievementCatalog::TryFindLevel(api);
  // An api that the catalogue doesn't know has no medal, so callers must cope with null.
  if (!def) return nullptr;
  // Locked comes before all else, then the single level, then the tier: id "TD" at a level of tier
  // "or" loads "Achievements/TD_or", one of several levels.
  std::string_view metal = locked ? "locked" : def->Levels.size() == 1 ? "won" : def->Levels[index].Tier;
  return engine::Load<Sprite>("Achievements/" + def->Id + "_" + std::string(metal));
}

Color AchievementText::TierColor(std::string_view tier) {
  constexpr std::pair<std::string_view, std::uint32_t> metals[] = {
      {"argent", 0xC4CEE0}, {"or", 0xF0C45C}, {"legende", 0xCE94FF}, {"secret", 0xAA82E6}, {"enfer", 0xE86048}};
  for (auto [name, color] : metals)
    if (name == tier) return Rgb(color);
  // Any tier outside the table ends here.
  return Rgb(0xD68E58);
}

// Every group but 0 and 1 shares the third colour.
Color AchievementText::StarColor(int group) { return Rgb(group == 0 ? 0xF0CF7A : group == 1 ? 0x82E0DE : 0xCE94FF); }

}  // namespace features
