/*
 * Builds prizes from an amount or an id and paints them on a card. Each maker picks an icon, two
 * texts and a tone; `PrizeCard::Show()` derives its colours from that one tone.
 */
#include "features/owned/prize.h"

#include "features/parts.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/loc.h"
#include "ui/widgets/chest_opening_vfx.h"

namespace features {
namespace {

using ui::CosmeticIconResolver, ui::CosmeticInfo, ui::Loc, ui::RewardScreenSO;

// The member pointer chooses the sprite. Without the art there is no icon, and the prize still has
// its texts.
Ref<Sprite> ArtOf(Ref<Sprite> RewardScreenSO::*sprite) {
  Ref<RewardScreenSO> art = RewardScreenSO::Load();
  return art ? art.Get()->*sprite : nullptr;
}

}  // namespace

Prize Prize::Gold(std::string value) {
  constexpr Color tone{0.83f, 0.65f, 0.31f, 1};
  return {ArtOf(&RewardScreenSO::goldIcon), std::move(value), Loc::TOr("reward.type.gold", "Or"), tone};
}

Prize Prize::Diamonds(std::string value) {
  constexpr Color tone{0.37f, 0.76f, 1, 1};
  return {ArtOf(&RewardScreenSO::diamondIcon), std::move(value), Loc::TOr("reward.type.diamonds", "Diamants"), tone};
}

Prize Prize::Xp(std::string value) {
  constexpr Color tone{0.61f, 0.55f, 1, 1};
  return {ArtOf(&RewardScreenSO::xpIcon), std::move(value), Loc::TOr("reward.type.xp", "Expérience"), tone};
}

Prize Prize::Chest(std::string_view id, int count) {
  CosmeticInfo chest = CosmeticIconResolver::ResolveChest(id);
  constexpr Color tone{0.94f, 0.81f, 0.48f, 1};
  // One chest shows its name above its type; three show "x3" above the name.
  if (count == 1) return {chest.Icon, chest.Name, chest.TypeLabel, tone};
  return {chest.Icon, base::Format("x{0}", count), chest.Name, tone};
}

Prize Prize::Item(std::string_view id) {
  constexpr Color tone{0.61f, 0.36f, 0.94f, 1};
  CosmeticInfo item = CosmeticIconResolver::Resolve(id);
  // An unknown or nameless item shows its raw id, so the card is never left without a value unless
  // the id is empty.
  std::string name = item.Known && !item.Name.empty() ? item.Name : std::string(id);
  std::string kind = item.TypeLabel.empty() ? Loc::TOr("reward.type.item", "Objet") : item.TypeLabel;
  // Only this maker passes a rarity; the others leave it unset.
  return {item.Icon, name, kind, tone, item.Rarity};
}

void PrizeCard::Show(const Prize& prize) {
  // `k` is the share of the way from the tone to the default colour: 0 keeps the tone, 0.5 is
  // halfway.
  auto lighter = [&](float k) { return base::Lerp(prize.tone, Color{}, k); };
  SetColor(object().Get<Graphic>(), lighter(0.15f));
  SetSprite(band, ui::ChestOpeningVfx::Fade());
  SetColor(band, prize.tone.WithAlpha(0.5f));
  SetColor(light, lighter(0.3f).WithAlpha(0.5f));
  // The light belongs to the icon and goes out without one.
  if (light) light->isVisible = static_cast<bool>(prize.icon);
  ShowSprite(icon, prize.icon);
  SetText(value, prize.value);
  SetText(label, base::Upper(prize.label));
  SetColor(label, lighter(0.5f));
}

}  // namespace features
