/*
 * Draws one pawn, or a group of enemies behind one representative, and slides the result sideways.
 * `Show` and `ShowGroup` both go through `Take`, which compares the request with what was last
 * drawn and ends the call if nothing differs. `Slide` is independent of that and eases towards a
 * place measured from the position kept by `Created`.
 */
#include "match/hud/pawns/pastille.h"

#include "base/maths.h"
#include "content/device/art.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/enemy_groups.h"
#include "ui/loc/loc.h"

namespace match {

FIELDS_OF(Pastille, icon, deathIcon, level, plate, stats, effects, countBadge, countText, infoMore, spellIcon, loot,
          lootText)

void Pastille::Created() {
  // Position and width at rest are read once, before any slide; reading them later would take a
  // shifted place for the base.
  _baseX = transform().AnchoredPosition().x;
  if (plate) _plateWidth = plate->transform().Size().x;
}

void Pastille::Enabled() {
  // A blank pawn makes the next `Take` see a difference, so everything is drawn again, here and
  // after a change of language.
  _pawn = {};
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, [this] { _pawn = {}; });
}

// --- what it shows ----------------------------------------------------------------------------------------------

void Pastille::Show(const Pawn& pawn, bool isExpanded) {
  // Count 0 marks a single pawn. It differs from a group of one, so switching between the two
  // redraws and hides the group's parts.
  if (!Take(pawn, 0, isExpanded, nullptr)) return;
  ShowFace(pawn);
  ShowCondition(pawn);
  SetActive(countBadge, false);
  SetActive(infoMore, false);
}

void Pastille::ShowGroup(const Pawn& representative, int count, bool isExpanded, const Pawn* pointedAt) {
  if (!Take(representative, count, isExpanded, pointedAt)) return;
  ShowFace(representative);
  if (pointedAt) ShowCondition(*pointedAt);
  else ShowKind(representative);
  SetActive(countBadge, count > 1);
  SetText(countText, "x" + std::to_string(count));
  ShowSpellAndLoot(representative);
}

bool Pastille::Take(const Pawn& pawn, int count, bool isExpanded, const Pawn* pointedAt) {
  static const Pawn nobody;
  // A blank pawn stands for "none pointed at", so that case can be compared like the others.
  const Pawn& pointed = pointedAt ? *pointedAt : nobody;
  if (count == _count && isExpanded == _isExpanded && base::Same(pawn, _pawn) && base::Same(pointed, _pointedAt))
    return false;
  _pawn = pawn;
  _pointedAt = pointed;
  _count = count;
  _isExpanded = isExpanded;
  if (effects) effects->SetExpanded(isExpanded);
  return true;
}

void Pastille::ShowFace(const Pawn& pawn) {
  ShowPortrait(icon, pawn);
  SetActive(deathIcon, !pawn.IsAlive);
  ShowLevel(level, pawn.Level);
}

void Pastille::ShowCondition(const Pawn& pawn) {
  stats.Show(pawn);
  if (effects) effects->Refresh(pawn.IsAlive ? &pawn : nullptr);
}

void Pastille::ShowKind(const Pawn& representative) {
  stats.Show(CreateTemplatePawn(representative));
  if (effects) effects->RefreshFromEffects(IntrinsicEffects(representative));
}

void Pastille::ShowSpellAndLoot(const Pawn& representative) {
  const content::SpellSO* spell = SignatureSpell(representative);
  Ref<engine::Sprite> picture = spell ? content::Load(spell->icon) : nullptr;
  SetActive(infoMore, true);
  SetSprite(spellIcon, picture);
  SetActive(spellIcon, static_cast<bool>(picture));
  SetText(lootText, std::to_string(GetEnergyDropAmount(representative)));
}

// --- where it is ------------------------------------------------------------------------------------------------

void Pastille::Slide(bool isOut, float offset, float speed) {
  constexpr float arrived = 0.05f;
  Vec2 place = transform().AnchoredPosition();
  float target = _baseX + (isOut ? offset : 0);
  // Covers a share of the remaining way: from 0 towards 50 at speed 10 and a delta of 0.02, the
  // steps reach 10, then 18. Such steps only approach the target, hence the snap below.
  place.x = base::Lerp(place.x, target, engine::Time().delta * speed);
  if (std::abs(place.x - target) < arrived) place.x = target;
  transform().SetAnchoredPosition(place);
  // Both differences carry the sign of the direction, so sliding left works too: -55 of -110 gives
  // 0.5. The test for 0 avoids a division by zero.
  SetAlpha(infoMore, offset == 0 ? 0 : base::Clamp01((place.x - _baseX) / offset));
  if (!plate) return;
  // Converted into the pastille's own scale: moved by 20 at scale 0.5, the plate shifts back by 40
  // and grows by 40.
  float way = (place.x - _baseX) / transform().LocalScale().x;
  SetPosition(plate, {-way, 0});
  SetSize(plate, {_plateWidth + std::abs(way), plate->transform().Size().y});
}

}  // namespace match
