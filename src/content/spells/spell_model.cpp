// Authored spells and the spells of the rules: fields of the same name hold the same.

#include "base/text.h"
#include "content/pawns/pawn_so.h"
#include "content/spells/spell_so.h"

namespace content {
namespace {

// "Range" is authored as "range", the optional "AppliedEffect" as "hasAppliedEffect" and "appliedEffectType".
struct Pair {
  const base::Field* rule;
  const base::Field* authored;
  // Null if there is no authored "has" field; then an empty name is what marks the effect as
  // absent.
  const base::Field* flag;  // of an optional effect
};

// Four names break the pattern; the others only lose their leading capital.
std::string AuthoredName(std::string_view rule) {
  if (rule == "Id") return "spellId";
  if (rule == "Name") return "displayName";
  if (rule == "DuelPhase") return "spellDuelPhase";
  if (rule == "ImpactDuelPhase") return "impactSpellDuelPhase";
  return base::LowerFirst(rule);
}

// Built on the first call and kept, since the field descriptions do not change. A rule field
// without an authored counterpart is left out, so neither conversion touches it.
const std::vector<Pair>& Pairs() {
  static const std::vector<Pair> pairs = [] {
    std::vector<Pair> found;
    const base::Type& authored = base::typeOf<SpellSO>;
    for (const base::Field& rule : base::typeOf<core::Spell>.Fields()) {
      std::string name = AuthoredName(rule.name);
      const base::Field* flag = authored.FindField("has" + std::string(rule.name));
      // With a flag, "AppliedEffect" is sought as "appliedEffectType"; a name that already ends in
      // "Type" is not given a second one.
      if (flag && !name.ends_with("Type")) name += "Type";
      if (const base::Field* field = authored.FindField(name)) found.push_back({&rule, field, flag});
    }
    return found;
  }();
  return pairs;
}

bool IsOptional(const Pair& pair) { return pair.rule->type->kind == base::Kind::Optional; }
// Only names can be empty here. An optional of another kind without a flag thus counts as set.
bool IsEmptyName(const base::Field& field, const void* record) {
  return field.type->kind == base::Kind::Name && static_cast<const base::Name*>(field.In(record))->Empty();
}

}  // namespace

// Starts from a default spell, so an optional that is not set stays empty.
core::Spell SpellSO::ToSpellModel() const {
  core::Spell spell;
  for (const Pair& pair : Pairs()) {
    void* to = pair.rule->In(&spell);
    if (IsOptional(pair)) {
      bool isSet = pair.flag ? *static_cast<const bool*>(pair.flag->In(this)) : !IsEmptyName(*pair.authored, this);
      if (!isSet) continue;
      // The value goes into the new element of the optional, not over the optional itself.
      to = pair.rule->type->container->append(to);
    }
    pair.authored->type->assign(to, pair.authored->In(this));
  }
  // Comes after the pairs, so the linked pawn has the last word on what is summoned.
  if (summonPawnSO) {
    spell.SummonPawnId = summonPawnSO->pawnId;
    spell.SummonPawnName = summonPawnSO->displayName;
    spell.SummonDuelScore = summonPawnSO->duelScore;
    spell.SummonEnergyDrop = summonPawnSO->energyDropOverride;
  }
  return spell;
}

// An absent optional takes the authored default from a fresh SpellSO; otherwise a value from
// before the call would linger.
void SpellSO::FromSpellModel(const core::Spell& spell) {
  const SpellSO plain;
  for (const Pair& pair : Pairs()) {
    const void* from = pair.rule->In(&spell);
    if (IsOptional(pair)) {
      bool isSet = pair.rule->type->container->size(from);
      if (pair.flag) *static_cast<bool*>(pair.flag->In(this)) = isSet;
      // The cast only satisfies the signature of at; the spell is read, not changed.
      from = isSet ? pair.rule->type->container->at(const_cast<void*>(from), 0) : pair.authored->In(&plain);
    }
    pair.authored->type->assign(pair.authored->In(this), from);
  }
}

}  // namespace content
