// Champions and spells: what no type can say about them.

#include "base/text.h"
#include "content/lint/checks.h"
#include "content/tower_defence/td_pawns.h"

namespace content {
namespace {

using core::SpellType, core::StatusEffectType;

// Holds one spell against the rules for spells. It keeps references only, so the pawn, the spell
// and the faults must outlive it; CheckPawns makes one for each spell and runs it at once. A
// broken rule does not end the run, so one spell can get several faults.
class SpellCheck {
 public:
  SpellCheck(const PawnSO& owner, const SpellSO& spell, Faults& complain)
      : _owner(owner), _spell(spell), _complain(complain) {}

  void Run() {
    CheckEffects();
    if (_spell.IsPassive && _spell.Type != SpellType::Support) Fault("is passive, so its type is Support", "type");
    if (_spell.Type == SpellType::Control) Fault("is of type Control: use Damage with noDamage and an effect", "type");
    if (_spell.Type == SpellType::Support && _spell.AllyTargetOnly && _spell.AppliedEffect && !_spell.EffectOnSelf)
      Fault("gives an effect to allies, which the rules don't do", "appliedEffect");
    if (GivesShield()) Fault("gives a Shield as an effect: shields are no effects");
    if (_spell.DuelPhase == core::SpellDuelPhase::Aura || _spell.ImpactDuelPhase == core::SpellDuelPhase::Aura)
      Fault("resolves in the phase Aura, which holds no spells");
    // Either sign of the wait is enough, the prefab or a countdown effect.
    if (_spell.Delay > 0 && !_spell.delayedVisualPrefab && !_spell.CountdownEffectType)
      Fault("waits unseen: give it a delayedVisualPrefab", "delay");
    if (CanBeCast() && _spell.visuals.empty() && !_spell.detonateFrontPrefab) Fault("is cast unseen: give it visuals");
    CheckSummon();
    CheckUpgrade();
    if (_spell.Name.empty()) Fault("has no name", "name");
    if (_spell.Description.empty()) Fault("has no description", "description");
    if (!_spell.icon) Fault("has no icon", "icon");
    CheckLength("name", _spell.Name, 20);
    CheckLength("description", _spell.Description, 130);
  }

 private:
  // `problem` goes on with the sentence "the spell <id> ...", so it begins with a verb.
  void Fault(const std::string& problem, std::string_view field = {}) {
    _complain(_spell, "the spell " + _spell.Id.String() + " " + problem, field);
  }

  // "appliedEffectValue" and "appliedEffectDuration" are nothing without "appliedEffect".
  void CheckEffects() {
    // The names are put together from the described fields, as "appliedEffect" and "Value" make
    // "appliedEffectValue". A further effect among these fields is covered without a change here.
    for (const base::Field& effect : core::Spell::DescribedFields())
      for (const char* part : {"Value", "Duration"}) {
        std::string name = base::LowerFirst(effect.name) + part;
        if (_complain.IsWritten(_spell, name) && !_complain.IsWritten(_spell, effect.name))
          Fault("has " + name + " alone", name);
      }
  }

  // With MinRange 3 and Range 2 no distance fits, so such a spell counts as never cast and needs
  // no visuals. A spell on oneself needs no range.
  bool CanBeCast() const { return !_spell.IsPassive && (_spell.SelfTarget || _spell.MinRange <= _spell.Range); }

  bool GivesShield() const {
    for (const auto& applied : _spell.AppliedEffects())
      if (applied.type == StatusEffectType::Shield) return true;
    return false;
  }

  void CheckSummon() {
    bool isSummon = _spell.Type == SpellType::Summon;
    // Both sides must agree, so this finds a summon without a creature as well as a creature on a
    // spell of another type.
    if (isSummon != static_cast<bool>(_spell.summonPawnSO)) Fault("is a summon with a creature, or neither", "type");
    if (_spell.summonPawnSO && _spell.summonPawnSO->showInCollection)
      Fault("summons a champion that can be drafted", "summonPawnSO");
  }

  // The upgrade has to be a spell of the same pawn and needs a strictly higher level; an equal one
  // is a fault.
  void CheckUpgrade() {
    if (!_spell.UpgradedBySpellId) return;
    auto upgrade = std::ranges::find(_owner.spells, _spell.UpgradedBySpellId, &SpellSO::Id);
    if (upgrade == _owner.spells.end()) Fault("is upgraded by no spell of its champion", "upgradedBySpellId");
    else if (upgrade->RequiredLevel <= _spell.RequiredLevel)
      Fault("has an upgrade of no higher level", "upgradedBySpellId");
  }

  // The limit itself passes: with `most` at 20, a name of 20 characters is fine and one of 21 is a
  // fault.
  void CheckLength(std::string_view field, std::string_view text, std::size_t most) {
    if (std::size_t length = base::Characters(text).size(); length > most)
      Fault("has a " + std::string(field) + " of " + std::to_string(length) + " characters, more than " +
                std::to_string(most),
            field);
  }

  const PawnSO& _owner;
  const SpellSO& _spell;
  Faults& _complain;
};

bool IsEnemy(const PawnSO& pawn) { return pawn.pawnId.Text().starts_with(TdPawnPrefix); }

void CheckId(const Catalogues& all, const PawnSO& pawn, Faults& complain) {
  std::string_view id = pawn.pawnId.Text();
  if (id.empty() || base::Lower(id) != id) complain(pawn, "an id is in lower case", "pawnId");
  // For "huz_x" the part before the first underscore, "huz", has to be the id of a known pawn, and
  // "huz_x" itself must stay out of the collection. Enemies may have underscores without an owner.
  std::size_t underscore = id.find('_');
  if (underscore == id.npos || IsEnemy(pawn)) return;
  bool hasOwner = !pawn.showInCollection && all.pawns.GetPawnById(id.substr(0, underscore));
  if (!hasOwner) complain(pawn, "only a creature has \"_\" in its id, behind its champion's", "pawnId");
}

}  // namespace

void CheckPawns(const Catalogues& all, Faults& complain) {
  // Counted over all pawns, so two champions can't share a spell id either. The first holder gets
  // no fault and each later one does: three pawns with one id make two faults.
  std::map<std::string_view, int> pawnIds, spellIds;
  for (const PawnSO& pawn : all.pawnAssets) {
    CheckId(all, pawn, complain);
    if (++pawnIds[pawn.pawnId.Text()] > 1) complain(pawn, "the id " + pawn.pawnId.String() + " is taken", "pawnId");
    if (pawn.isKing != (all.pawns.kingPawn == &pawn)) complain(pawn, "there is one king", "isKing");
    if (pawn.spells.size() > 4) complain(pawn, "a match has buttons for 4 spells of a pawn", "spells");
    // Starts again for each pawn. Equal levels may follow each other, a lower one may not.
    auto level = core::EvolutionLevel::Bronze;
    for (const SpellSO& spell : pawn.spells) {
      SpellCheck(pawn, spell, complain).Run();
      if (++spellIds[spell.Id.Text()] > 1) complain(spell, "the id " + spell.Id.String() + " is taken", "id");
      if (spell.RequiredLevel < level) complain(spell, "the levels fall along the list of spells", "requiredLevel");
      level = spell.RequiredLevel;
    }
    for (const PawnSO& other : all.pawnAssets)  // waves tell enemies apart by parts of ids
      if (&other != &pawn && IsEnemy(pawn) && other.pawnId.Text().find(pawn.pawnId.Text()) != std::string_view::npos)
        complain(pawn, "the id is a part of " + other.pawnId.String(), "pawnId");
  }
}

// Every cast and every landing of a delayed spell has its place in the order.
void CheckResolutionOrder(const Catalogues& all, Faults& complain) {
  // Counts the steps of both lists together, so one that stands in each counts twice. `expect`
  // then strikes out what the spells account for, and what remains at the end belongs to no spell.
  std::map<std::string, int> listed;
  for (const auto* part : {&all.orderFile.beforeDuels, &all.orderFile.afterDuels}) {
    if (part->empty()) complain(all.orderFile, "no spell resolves before, or none after the duels");
    for (const std::string& step : *part) ++listed[step];
  }
  auto expect = [&](const std::string& step, int count) {
    if (listed[step] != count)
      complain(all.orderFile, "\"" + step + "\" stands " + std::to_string(listed[step]) + " times in the order, not " +
                                  std::to_string(count));
    // Reading listed[step] has made an entry even for a missing step. Without this line the last
    // loop would report that step as unknown.
    listed.erase(step);
  };
  for (const PawnSO& pawn : all.pawnAssets)
    for (const SpellSO& spell : pawn.spells) {
      // A spell "hook" with a delay needs "hook" and "hook impact" once each; without a delay
      // "hook impact" must not stand there. A passive spell is never cast, so its id must be
      // absent.
      expect(spell.Id.String(), spell.IsPassive ? 0 : 1);
      expect(spell.Id.String() + " impact", spell.Delay > 0 ? 1 : 0);
    }
  for (const auto& [step, count] : listed) complain(all.orderFile, "there is no spell \"" + step + "\"");
}

}  // namespace content
