// Champions and spells: what no type can say about them.

#include "base/text.h"
#include "content/lint/checks.h"

namespace content {
namespace {

using core::SpellType, core::StatusEffectType;

class SpellCheck {
 public:
  SpellCheck(const PawnSO& owner, const SpellSO& spell, Faults& complain)
      : _owner(owner), _spell(spell), _complain(complain) {}

  void Run() {
    CheckFlags();
    if (_spell.isPassive && _spell.type != SpellType::Support) Fault("is passive, so its type is Support", "type");
    if (_spell.type == SpellType::Control) Fault("is of type Control: use Damage with noDamage and an effect", "type");
    if (_spell.type == SpellType::Support && _spell.allyTargetOnly && _spell.hasAppliedEffect && !_spell.effectOnSelf)
      Fault("gives an effect to allies, which the rules don't do", "hasAppliedEffect");
    if (GivesShield()) Fault("gives a Shield as an effect: shields are no effects");
    if (_spell.spellDuelPhase == core::SpellDuelPhase::Aura || _spell.impactSpellDuelPhase == core::SpellDuelPhase::Aura)
      Fault("resolves in the phase Aura, which holds no spells");
    if (_spell.delay > 0 && !_spell.delayedVisualPrefab && !_spell.hasCountdownEffectType)
      Fault("waits unseen: give it a delayedVisualPrefab", "delay");
    if (CanBeCast() && _spell.visuals.empty() && !_spell.detonateFrontPrefab) Fault("is cast unseen: give it visuals");
    CheckSummon();
    CheckUpgrade();
    if (_spell.displayName.empty()) Fault("has no name", "displayName");
    if (_spell.description.empty()) Fault("has no description", "description");
    if (!_spell.icon) Fault("has no icon", "icon");
    CheckLength("displayName", _spell.displayName, 20);
    CheckLength("description", _spell.description, 130);
  }

 private:
  void Fault(const std::string& problem, std::string_view field = {}) {
    _complain(_spell, "the spell " + _spell.spellId.String() + " " + problem, field);
  }

  // "hasAppliedEffect" and "appliedEffectType" are nothing without each other.
  void CheckFlags() {
    for (const base::Field& field : SpellSO::DescribedFields()) {
      if (!field.name.starts_with("has")) continue;
      std::string type = base::LowerFirst(field.name.substr(3));
      if (!type.ends_with("Type")) type += "Type";
      bool hasFlag = _complain.IsWritten(_spell, field.name), hasType = _complain.IsWritten(_spell, type);
      if (hasFlag != hasType) Fault("has " + (hasFlag ? std::string(field.name) : type) + " alone", hasFlag ? field.name : type);
    }
  }

  bool CanBeCast() const { return !_spell.isPassive && (_spell.selfTarget || _spell.minRange <= _spell.range); }

  bool GivesShield() const {
    for (const auto& applied : _spell.ToSpellModel().AppliedEffects())
      if (applied.type == StatusEffectType::Shield) return true;
    return false;
  }

  void CheckSummon() {
    bool isSummon = _spell.type == SpellType::Summon;
    if (isSummon != static_cast<bool>(_spell.summonPawnSO)) Fault("is a summon with a creature, or neither", "type");
    if (!_spell.summonPawnSO) return;
    if (_spell.summonPawnSO->pawnId != _spell.summonPawnId) Fault("wants the creature in both fields", "summonPawnId");
    if (_spell.summonPawnSO->showInCollection) Fault("summons a champion that can be drafted", "summonPawnSO");
  }

  void CheckUpgrade() {
    if (!_spell.upgradedBySpellId) return;
    auto upgrade = std::ranges::find(_owner.spells, _spell.upgradedBySpellId, &SpellSO::spellId);
    if (upgrade == _owner.spells.end()) Fault("is upgraded by no spell of its champion", "upgradedBySpellId");
    else if (upgrade->requiredLevel <= _spell.requiredLevel) Fault("has an upgrade of no higher level", "upgradedBySpellId");
  }

  void CheckLength(std::string_view field, std::string_view text, std::size_t most) {
    if (std::size_t length = base::Characters(text).size(); length > most)
      Fault("has a " + std::string(field) + " of " + std::to_string(length) + " characters, more than " + std::to_string(most), field);
  }

  const PawnSO& _owner;
  const SpellSO& _spell;
  Faults& _complain;
};

bool IsEnemy(const PawnSO& pawn) { return pawn.pawnId.Text().starts_with("td_"); }

void CheckId(const Catalogues& all, const PawnSO& pawn, Faults& complain) {
  std::string_view id = pawn.pawnId.Text();
  if (id.empty() || base::Lower(id) != id) complain(pawn, "an id is in lower case", "pawnId");
  std::size_t underscore = id.find('_');
  if (underscore == id.npos || IsEnemy(pawn)) return;
  bool hasOwner = !pawn.showInCollection && all.pawns.GetPawnById(id.substr(0, underscore));
  if (!hasOwner) complain(pawn, "only a creature has \"_\" in its id, behind its champion's", "pawnId");
}

}  // namespace

void CheckPawns(const Catalogues& all, Faults& complain) {
  std::map<std::string_view, int> pawnIds, spellIds;
  for (const PawnSO& pawn : all.pawnAssets) {
    CheckId(all, pawn, complain);
    if (++pawnIds[pawn.pawnId.Text()] > 1) complain(pawn, "the id " + pawn.pawnId.String() + " is taken", "pawnId");
    if (pawn.isKing != (all.pawns.kingPawn == &pawn)) complain(pawn, "there is one king", "isKing");
    if (pawn.spells.size() > 4) complain(pawn, "a match has buttons for 4 spells of a pawn", "spells");
    auto level = core::EvolutionLevel::Bronze;
    for (const SpellSO& spell : pawn.spells) {
      SpellCheck(pawn, spell, complain).Run();
      if (++spellIds[spell.spellId.Text()] > 1) complain(spell, "the id " + spell.spellId.String() + " is taken", "spellId");
      if (spell.requiredLevel < level) complain(spell, "the levels fall along the list of spells", "requiredLevel");
      level = spell.requiredLevel;
    }
    for (const PawnSO& other : all.pawnAssets)  // waves tell enemies apart by parts of ids
      if (&other != &pawn && IsEnemy(pawn) && other.pawnId.Text().find(pawn.pawnId.Text()) != std::string_view::npos)
        complain(pawn, "the id is a part of " + other.pawnId.String(), "pawnId");
  }
}

// Every cast and every landing of a delayed spell has its place in the order.
void CheckResolutionOrder(const Catalogues& all, Faults& complain) {
  std::map<std::string, int> listed;
  for (const auto* part : {&all.orderFile.beforeDuels, &all.orderFile.afterDuels}) {
    if (part->empty()) complain(all.orderFile, "no spell resolves before, or none after the duels");
    for (const std::string& step : *part) ++listed[step];
  }
  auto expect = [&](const std::string& step, int count) {
    if (listed[step] != count)
      complain(all.orderFile, "\"" + step + "\" stands " + std::to_string(listed[step]) + " times in the order, not " + std::to_string(count));
    listed.erase(step);
  };
  for (const PawnSO& pawn : all.pawnAssets)
    for (const SpellSO& spell : pawn.spells) {
      expect(spell.spellId.String(), spell.isPassive ? 0 : 1);
      expect(spell.spellId.String() + " impact", spell.delay > 0 ? 1 : 0);
    }
  for (const auto& [step, count] : listed) complain(all.orderFile, "there is no spell \"" + step + "\"");
}

}  // namespace content
