/*
 * Shows one piece of chest loot as a card that turns from back to face. Fill chooses a Face from
 * the loot's type, then sets the icon, glow and badge, and leaves the words to Write, which can
 * run again later. Turn animates the flip and calls ShowFace when the card is thinnest; ShowFace
 * also works alone, to reveal a card at once. Fill has to come first, since ShowFace reads the
 * duplicate flag it stores.
 */
#include "features/shop/chests/chest_loot_card_view.h"

#include "content/catalogues.h"
#include "features/owned/cosmetic_entries.h"
#include "features/owned/holdings.h"
#include "features/parts.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/identity/rarity_badge.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/chest_opening_vfx.h"

namespace features {
namespace {

using net::ChestLootInfo, ui::CosmeticIconResolver, ui::Loc, ui::RealTween, ui::RewardScreenSO;

// What the front of a card shows. The tone colours the glow when there is no rarity, and a smaller
// iconInset makes a larger icon.
struct Face {
  Ref<Sprite> icon;
  std::string kind, name, foot;
  Color tone;
  float iconInset = 46;
  std::optional<content::CosmeticRarity> rarity;
};

Ref<Sprite> IconOf(Ref<Sprite> RewardScreenSO::*icon) {
  Ref<RewardScreenSO> screen = RewardScreenSO::Load();
  return screen ? (*screen).*icon : nullptr;
}

std::string Credited() { return Loc::TOr("chest.card.credited", "Crédité sur ton compte"); }

Face GoldFace(const ChestLootInfo& loot) {
  return {IconOf(&RewardScreenSO::goldIcon),
          Loc::TOr("reward.type.gold", "Or"),
          Loc::TOr("chest.loot.gold", "{0} or", loot.amount),
          Credited(),
          {0.94f, 0.81f, 0.48f}};
}

Face DiamondFace(const ChestLootInfo& loot) {
  return {IconOf(&RewardScreenSO::diamondIcon),
          Loc::TOr("reward.type.diamonds", "Diamants"),
          Loc::TOr("chest.loot.diamonds", "{0} diamants", loot.amount),
          Credited(),
          {0.37f, 0.76f, 1}};
}

Face XpFace(const ChestLootInfo& loot) {
  Ref<Sprite> icon = IconOf(&RewardScreenSO::xpIcon);
  // A plain dot stands in if there is no XP icon, so the card isn't left without a picture.
  return {icon ? icon : ui::ChestOpeningVfx::Dot(),
          Loc::TOr("reward.type.xp", "Expérience"),
          Loc::TOr("chest.loot.xp", "{0} XP", loot.amount),
          Loc::TOr("chest.card.xp", "Ajoutés à ta progression"),
          {0.61f, 0.55f, 1}};
}

// Takes the first name that isn't empty: the resolved item's if it is known, then the loot's
// displayName, then its id. An unknown item with no displayName and the id "hat_3" is shown as
// "hat_3".
std::string NameOf(const ui::CosmeticInfo& item, const ChestLootInfo& loot) {
  for (const std::string& name : {item.Known ? item.Name : "", loot.displayName, loot.itemId})
    if (!name.empty()) return name;
  return "?";
}

Face DuplicateFace(const ChestLootInfo& loot) {
  // A duplicate pays gold, so its amount is read as gold and the card starts from the gold face.
  // The item it replaces is named just in the foot.
  Face face = GoldFace(loot);
  face.kind = Loc::TOr("chest.card.duplicate", "Déjà possédé");
  std::string name = NameOf(CosmeticIconResolver::ResolveReward(loot.itemId, loot.type, loot.pawnId), loot);
  face.foot = Loc::TOr("chest.card.instead_of", "à la place de {0}", name);
  return face;
}

// The first free place of the wheel takes a new emote by itself.
bool IsOnWheel(const std::string& emoteId) {
  EmoteWheel wheel = EmoteWheel::Stored();
  return wheel.SlotOf(emoteId) >= 0 || !wheel.IsFull();
}

// Where it is put on.
std::string FootOf(const ChestLootInfo& loot) {
  const std::string& type = loot.type;
  // An emote gets this line if it is on the wheel or a place is free. With a full wheel that lacks
  // it, it falls through to the throne room line below, so this test must come first.
  if (type == "PAWN_UNLOCK" || (type == "EMOTE" && IsOnWheel(loot.itemId)))
    return Loc::TOr("chest.card.pawn", "Jouable dès ta prochaine partie");
  if (type == "EMOTE" || type == "RIDOZ" || type == "BOAT" || type == "__KING_SKIN")
    return Loc::TOr("chest.card.equip_throne", "À équiper dans ta salle du trône");
  if (type == "BORDER" || type == "AVATAR" || type == "PLATE" || type == "NAMESTYLE")
    return Loc::TOr("chest.card.equip_profile", "À équiper en cliquant ton avatar");
  // A voice whose pawn isn't owned yet says to unlock that pawn. An owned or unknown pawn gets the
  // general line.
  const content::PawnSO* speaker = type == "VOICE" ? content::Get().pawns.GetPawnById(loot.pawnId) : nullptr;
  if (speaker && !Holdings::Owns(*speaker))
    return Loc::TOr("voice.locked", "Débloque {0} pour choisir ses voix.", speaker->LocalizedName());
  return Loc::TOr("chest.card.equip", "À équiper dans ta collection");
}

Face ItemFace(const ChestLootInfo& loot) {
  ui::CosmeticInfo item = CosmeticIconResolver::ResolveReward(loot.itemId, loot.type, loot.pawnId);
  Face face{item.Icon,
            item.TypeLabel.empty() ? CosmeticIconResolver::TypeLabel(loot.type) : item.TypeLabel,
            NameOf(item, loot),
            FootOf(loot),
            {0.66f, 0.71f, 0.85f},
            8,
            item.Rarity};
  // A pawn shows no rarity even if the resolver gives one, so the glow takes this tone instead of
  // a rarity colour.
  if (loot.type == "PAWN_UNLOCK") {
    face.tone = {0.31f, 0.55f, 0.94f};
    face.rarity.reset();
  }
  return face;
}

Face FaceOf(const ChestLootInfo& loot) {
  // Tested before the type, because a duplicate can still carry the type of the item it stands
  // for.
  if (loot.wasDuplicate) return DuplicateFace(loot);
  if (loot.type == "GOLD") return GoldFace(loot);
  if (loot.type == "DIAMONDS") return DiamondFace(loot);
  return loot.type == "XP" ? XpFace(loot) : ItemFace(loot);
}

}  // namespace

void ChestLootCardView::Fill(const ChestLootInfo& loot, const ChestLook& chest) {
  SetColor(backGlow, chest.fx.accent.WithAlpha(0.25f));
  ShowSprite(backChest, chest.art ? chest.art->Closed() : nullptr);

  Face shown = FaceOf(loot);
  _rarity = shown.rarity;
  _isDuplicate = loot.wasDuplicate;
  ShowSprite(icon, shown.icon);
  if (icon) icon->transform().SetOffsets(Vec2{1, 1} * shown.iconInset, Vec2{-1, -1} * shown.iconInset);
  // The lambda keeps its own copy of the loot, as it can run after Fill has returned and the
  // caller's loot is gone.
  ui::KeepTranslated(*this, [this, loot] { Write(loot); });
  SetColor(wellGlow, (_rarity ? content::CosmeticRarityInfo::Border(*_rarity) : shown.tone).WithAlpha(0.42f));
  if (Ref<ui::RarityBadge> badge = ui::RarityBadge::AttachCorner(well, _rarity, ui::BadgeSize::Small, {-8, -8})) {
    badge->transform().SetAnchors({1, 1}, {1, 1});
    badge->transform().SetPivot({1, 1});
  }
}

void ChestLootCardView::Write(const ChestLootInfo& loot) {
  // The face is built anew because its strings are already translated; reusing the one from Fill
  // would keep the old language.
  Face shown = FaceOf(loot);
  SetText(kindText, base::Upper(shown.kind));
  SetText(nameText, shown.name);
  SetText(footText, shown.foot);
  SetText(shortText, shown.name);
}

Sequence ChestLootCardView::Turn() {
  // Set before the first wait, so the card counts as revealed while it is still turning.
  _isRevealed = true;
  ui::SoundManager::Sfx(&ui::Sounds::chestCardReveal);
  // Narrows to 0.02 of the width, where the sides are swapped unnoticed. The second tween starts
  // from the same 0.02, so the width doesn't jump.
  co_await RealTween(0.16f, [this](float k) { SetStretch(inner, {1 - 0.98f * k, 1}); });
  ShowFace();
  co_await RealTween(0.22f, [this](float k) {
    SetStretch(inner, {0.02f + 0.98f * k, 1});
    SetAlpha(flash, 0.8f * (1 - k));
  });
  // Started without waiting, so Turn ends after 0.16 + 0.22 = 0.38 s while the shine runs on for
  // 0.7 s.
  Start(Shine());
}

void ChestLootCardView::ShowFace() {
  _isRevealed = true;
  SetActive(back, false);
  SetActive(face, true);
  SetActive(tag, _isDuplicate);
  // Full size and no flash are set here too, so a card revealed without Turn ends up looking the
  // same.
  SetScale(inner, 1);
  SetAlpha(flash, 0);
}

// A phone shows the short text in place of the words; Write fills both, so either can be shown.
void ChestLootCardView::Shorten() {
  SetActive(words, !engine::IsPhone());
  SetActive(shortText, engine::IsPhone());
}

Sequence ChestLootCardView::Shine() {
  // Sweeps from -420 to 420 and slows towards the end.
  co_await RealTween(0.7f, [this](float k) { SetPosition(shine, {-420 + 840 * OutSquare(k), 0}); });
}

}  // namespace features
