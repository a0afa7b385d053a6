/*
 * Turns a reward tier into visible objects: chips for gold, diamonds and XP, then tiles for chests
 * and items. FillRewards puts them all into one row, while FillPodiumRewards makes two rows in a
 * block, with larger chips, and returns the row of tiles. Both clear their target first, so they
 * can be called again, and a null tier just leaves it empty. ShrinkToFit is a separate step for
 * the caller, to be taken once the layout has given the row its width.
 */
#include "features/tournaments/page/reward_displays.h"

#include <cmath>

#include "ui/loc/culture_in_use.h"
#include "ui/tooltip/reward_tooltip.h"
#include "ui/widgets/tournament_ui.h"

namespace features::tournament_page {
namespace {

using ui::TournamentScreenSO;

Ref<Sprite> IconOf(Ref<Sprite> TournamentScreenSO::*icon) {
  Ref<TournamentScreenSO> screen = TournamentScreenSO::Load();
  return screen ? screen.Get()->*icon : nullptr;
}

// Below 0 leaves that axis alone.
void SetRoom(Part part, Vec2 size) {
  if (!part) return;
  auto& room = part->GetOrAdd<engine::LayoutElement>();
  if (size.x >= 0) room.min.x = room.preferred.x = size.x;
  if (size.y >= 0) room.min.y = room.preferred.y = size.y;
}

// Fixes the width to what the text wants, rounded up with 2 to spare: 41.3 becomes 44. It has to
// follow the last change of text or font size, which is why AddChips calls it after Enlarge.
void FitAmount(Ref<Text> amount) {
  if (!amount) return;
  amount->autoSize = false;
  SetRoom(amount, {std::ceil(amount->PreferredSize().x) + 2, -1});
}

void Enlarge(TournamentRewardItemView& chip) {
  SetRoom(chip.icon, {46, 46});
  SetRoom(chip.xpBadge, {46, 40});
  // The badge may be hidden at this point, so inactive children are searched too.
  if (Text* letters = chip.xpBadge ? chip.xpBadge->InChildren<Text>(engine::Inactive::Include) : nullptr)
    letters->size = 16;
  if (chip.amountText) chip.amountText->size = 28;
  SetRoom(chip, {-1, 52});
}

void AddChips(TournamentPageView& view, Part parent, const Tier& tier, bool areLarge) {
  const struct {
    int amount;
    Ref<Sprite> icon;
    Color ink;
    bool isXp = false;
  } currencies[] = {{tier.gold, IconOf(&TournamentScreenSO::goldIcon), goldInk},
                    {tier.diamonds, IconOf(&TournamentScreenSO::diamondIcon), Rgb(0xBFE9FF)},
                    {tier.xp, IconOf(&TournamentScreenSO::xpIcon), Rgb(0xD9C2FF), true}};
  // An amount of 0 or less gets no chip.
  for (const auto& [amount, icon, ink, isXp] : currencies) {
    TournamentRewardItemView* chip = amount > 0 ? ShowCopy(view.rewardItemTemplate, parent) : nullptr;
    if (!chip) continue;
    SetSprite(chip->icon, icon);
    SetActive(chip->icon, static_cast<bool>(icon));
    // The badge stands in for a missing XP icon; gold and diamonds without an icon show their
    // amount alone.
    SetActive(chip->xpBadge, isXp && !icon);
    Write(chip->amountText, (isXp ? "+" : "") + ui::CultureInUse().Number(amount), ink);
    if (areLarge) Enlarge(*chip);
    FitAmount(chip->amountText);
  }
}

// A wide picture gets a wide tile, up to a point.
void SizeIcon(engine::LayoutElement& room, Ref<Sprite> sprite, float height) {
  constexpr float widest = 3.2f;
  // A height of 0 keeps the template's own size, and the width below then follows from its
  // preferred height.
  if (height > 0) room.min = room.preferred = {height, height};
  if (!sprite) return;
  Vec2 size = sprite->size;
  // At height 68, a 200 by 100 picture gets a width of 136, and a 500 by 100 one stops at 217.6.
  // Pictures taller than wide get a square. Only the preferred width grows, so the minimum stays
  // as it was.
  room.preferred.x = room.preferred.y * std::clamp(size.y > 0 ? size.x / size.y : 1, 1.0f, widest);
}

void AddTile(TournamentPageView& view, Part parent, const std::string& id, bool isChest, float iconHeight) {
  if (id.empty()) return;
  ui::CosmeticInfo item = ui::RewardChipHover::Resolve(id, isChest);
  // An item without an icon gets no tile at all, whereas a chest does and falls back to the
  // general chest icon below.
  TournamentCosmeticTileView* tile =
      item.Icon || isChest ? ShowCopy(view.cosmeticTemplate, parent, "Tile_" + id) : nullptr;
  if (!tile) return;
  Ref<Sprite> sprite = item.Icon ? item.Icon : IconOf(&TournamentScreenSO::chestIcon);
  SetSprite(tile->icon, sprite);
  // With no sprite to show, the empty picture is dimmed to a faint patch.
  SetColor(tile->icon, Color{}.WithAlpha(sprite ? 1 : 0.15f));
  if (tile->iconSize) SizeIcon(*tile->iconSize, sprite, iconHeight);
  Color frame = item.Rarity ? content::CosmeticRarityInfo::Border(*item.Rarity) : Rgb(0xB8913F);
  SetBorder(tile->border, frame);
  SetGlow(tile->glow, frame.WithAlpha(0.35f), item.Rarity.has_value());
  ui::RewardChipHover::Attach(tile->object(), id, isChest);
}

void AddTiles(TournamentPageView& view, Part parent, const Tier& tier, float iconHeight) {
  for (const std::string& id : tier.chests) AddTile(view, parent, id, true, iconHeight);
  for (const std::string& id : tier.items) AddTile(view, parent, id, false, iconHeight);
}

// Removes a row that received nothing, so that it takes no room in the block, and gives null in
// its place.
Object* UnlessEmpty(Object* row) {
  if (row && row->ChildCount() > 0) return row;
  Destroy(row);
  return nullptr;
}

}  // namespace

void FillRewards(TournamentPageView& view, Part row, const Tier* tier) {
  Clear(row);
  if (!row || !tier) return;
  AddChips(view, row, *tier, false);
  AddTiles(view, row, *tier, 0);
}

Object* FillPodiumRewards(TournamentPageView& view, Part block, const Tier* tier) {
  Clear(block);
  if (!block || !tier) return nullptr;
  Object* currencies = Clone(view.podiumCurrenciesTemplate, block);
  Object* objects = Clone(view.podiumObjectsTemplate, block);
  AddChips(view, currencies, *tier, true);
  AddTiles(view, objects, *tier, 68);
  UnlessEmpty(currencies);
  // Only the row of tiles is handed back; ResultsPane keeps it to shrink it in Frame.
  return UnlessEmpty(objects);
}

void PaintPlace(TournamentRewardRowView& row, int rank) {
  static constexpr struct {
    Color ink, border, fill;
  } looks[] = {{Rgb(0xC3CBEF), rowBorder, rowFill},
               {goldInk, Rgb(0xC99A3B), Rgb(0x3A2F1E)},
               {Rgb(0xDFE5FF), faintInk, Rgb(0x2A3150)},
               {Rgb(0xF0B27A), Rgb(0xA8642A), Rgb(0x33261E)}};
  // Entry 0 is the plain look, for rank 4 and beyond as well as for anything below 1.
  const auto& look = looks[rank >= 1 && rank <= 3 ? rank : 0];
  SetColor(row.placeText, look.ink);
  SetBorder(row.border, look.border);
  SetColor(row.fill, look.fill);
}

// A smaller row has room for more: its padding reaches out by that much.
void ShrinkToFit(Part row, float pivotX) {
  constexpr float smallest = 0.6f;
  auto* layout = row ? row->Get<engine::Row>() : nullptr;
  if (!layout) return;
  engine::Transform& place = row->transform();
  // The padding may be negative from an earlier call, so it is taken out again; otherwise the
  // row's own correction would distort what it seems to want.
  float width = place.Size().x, wanted = layout->Wants(engine::Horizontal).preferred - layout->padding.Width();
  // A width of 1 or less counts as not laid out yet and gives full size. With 300 available and
  // 400 wanted the scale is 0.75; with 600 wanted it stops at 0.6, and the contents still don't
  // fit entirely.
  float scale = width <= 1 || width >= wanted ? 1 : std::max(width / wanted, smallest);
  // Frame calls this again and again, so nothing is touched while the scale already matches.
  if (std::abs(scale - place.LocalScale().x) < 0.001f) return;
  Vec2 min = place.OffsetMin(), max = place.OffsetMax();
  place.SetPivot({pivotX, 0.5f});
  // The offsets read before the pivot changed are written back, to keep the row's rectangle where
  // it was.
  place.SetOffsets(min, max);
  SetScale(row, scale);
  // For 300 at scale 0.75 this is 100. Pivot 0.5 puts -50 on each side, pivot 0 puts all of it on
  // the right, and the contents get 400, drawn as 300.
  float gained = width / scale - width;
  layout->padding = {.left = -gained * pivotX, .right = -gained * (1 - pivotX)};
}

}  // namespace features::tournament_page
