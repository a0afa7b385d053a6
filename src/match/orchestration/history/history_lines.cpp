/*
 * Turns the events of one turn into readable history lines. LineWriter visits them in order, and
 * the overload for an event's type opens a line, adds to an earlier one, or sets the event aside
 * for a line to come. It remembers the spell told last, the pawns whose deaths were told and what
 * auras did, so the order of events decides where an effect lands. Pawns are looked up in the
 * state before the turn, then in the one after it. Two further functions pick a side's colour and
 * name who falls in a duel.
 */
#include "match/orchestration/history/history_lines.h"

#include "base/containers.h"
#include "content/catalogues.h"
#include "core/model/events_of.h"
#include "match/board/pawns/champion.h"
#include "match/playback/turn_phases.h"
#include "ui/loc/loc.h"
#include "ui/loc/pawn_in_sentence.h"

namespace match {
namespace {

using namespace core;
using content::SpriteId, ui::Loc;
using enum HistoryCategory;

const content::SpellSO* FindSpell(Name spellId) { return content::Get().pawns.GetSpellSOById(spellId); }

// The creature's own line tells whom its aura struck.
bool IsOfAura(const DamageEvent& hit) { return hit.SourceSpellId == playback::summonAuraSource; }

// Told with another event, or by the board alone.
constexpr EventKinds withoutLine =
    EventKinds::Of<DuelPhaseMarkerEvent, RevealEvent, HookClashEvent, BombMarksClearedEvent, StatusEffectTickEvent,
                   StatusEffectExpiredEvent, PassiveAuraTickEvent, PredatorMarkBlockedEvent, EnemySentEvent,
                   EnemyReceivedEvent, TDIncomeEvent>();

// An overload for each kind of event that gets a line, or a place in one that came before it.
class LineWriter {
 public:
  LineWriter(const TurnHistoryEntry& turn, const MatchInfo& match)
      : _turn(turn), _events(turn.Result.Events), _match(match) {}

  HistoryLines Write() && {
    // Empty slots are skipped but still counted, since lines refer to events by this index.
    for (_index = 0; _index < std::ssize(_events); ++_index)
      if (const auto& event = _events[static_cast<std::size_t>(_index)]) Visit(*event, *this);
    return std::move(_lines);
  }

  // Catches kinds without an overload of their own, since an exact non-template match is
  // preferred. A kind missing from withoutLine stops the build.
  template <class Event>
  void operator()(const Event&) {
    static_assert(withoutLine.Has<Event>(),
                  "What does the history tell of the new event? An overload below, or withoutLine");
  }

  // --- moves ---
  void operator()(const MoveEvent& move) { Add(Mouvements, move.PawnId, move.PlayerId).DestinationTile = move.To; }

  void operator()(const SummonMoveEvent& move) {
    Add(Mouvements, move.SummonPawnId, move.CasterId).DestinationTile = move.To;
  }

  // --- levels and lives ---
  void operator()(const EvolveEvent& evolution) {
    // The pawn's id serves as the side too, because HistoryTeamColor derives the owner from it.
    Add(Evolutions, evolution.PawnId, evolution.PawnId).NewLevel = evolution.NewLevel;
  }

  void operator()(const ResurrectEvent& revival) {
    // Once revived, the pawn may fall again in this turn, and that death has to be told too.
    _fallen.Remove(revival.RevivedPawnId);
    HistoryDisplayEntry& line = Add(Evolutions, revival.RevivedPawnId, revival.KingId);
    line.PawnIcon = FirstPortrait(revival.RevivedPawnId);
    line.IsResurrect = true;
    line.DestinationTile = revival.SpawnPosition;
  }

  void operator()(const EliminationEvent& elimination) {
    const Pawn* king = _turn.PreState.GetKing(elimination.PlayerId);
    // Without a king in the state before the turn, the player's id takes the pawn's place and the
    // line gets no icon.
    HistoryDisplayEntry& line = Add(Evolutions, king ? king->Id : elimination.PlayerId, elimination.PlayerId);
    line.PawnIcon = king ? FirstPortrait(king->Id) : SpriteId();
    line.NewLevel = 1;
    line.SpellName = Loc::T("code.turnhistorymanager.elimine_0_e", elimination.Placement);
  }

  // Most deaths were told by what caused them.
  void operator()(const DeathEvent& death) {
    // Add refuses a pawn that a killing hit or a duel has already marked, so its death isn't told
    // twice.
    if (!_fallen.Add(death.PawnId)) return;
    if (!death.IsPredatorMarkKill && IsOfOwnSpell(death)) return AddToSpell("mort", death.PawnId);
    HistoryDisplayEntry& line = CauseOf(death);
    line.AffectedPawns.push_back({death.PawnId, Portrait(death.PawnId), 0, Loc::T("history.aura.kill")});
    // A fresh line holds its own index already. If deaths 7 and 9 share a cause, the line opened
    // at 7 ends up with 7 and 9.
    if (line.EventIndex != _index) line.EventIndices.push_back(_index);
  }

  // --- spells; what they do follows them ---
  void operator()(const SpellCastEvent& cast) {
    if (GoesOn(cast)) return;
    AddSpell(cast.CasterId, cast.SpellId, cast.TargetPosition);
    // An index, because a pointer into the vector would dangle once it grows.
    _spell = _lines.size() - 1;
  }

  void operator()(const SpellImpactEvent& impact) {
    HistoryDisplayEntry& line = AddSpell(impact.CasterId, impact.SpellId, impact.TargetPosition);
    if (FindSpell(impact.SpellId)) line.SpellName = Loc::T("history.spell_impact", line.SpellName);
    // The impact becomes the current spell, so the damage that follows joins this line and not the
    // one of the cast.
    _spell = _lines.size() - 1;
  }

  void operator()(const DamageEvent& hit) {
    // Marked for aura hits as well, so the DeathEvent that follows opens no second line.
    if (hit.Killed) _fallen.Add(hit.TargetPawnId);
    // An aura's hits come before the line they belong to, so they wait under the creature's id. A
    // hit absorbed by a shield adds its index to the spell but no effect.
    if (IsOfAura(hit)) _doneByAuras[hit.SourcePawnId].push_back(_index);
    else AddToSpell(hit.Killed ? "mort" : hit.ShieldAbsorbed ? "" : "damage", hit.TargetPawnId);
  }
  void operator()(const HealEvent& shield) { AddToSpell("heal", shield.TargetPawnId); }
  void operator()(const ControlEffectEvent& control) { AddToSpell(control.EffectName, control.TargetPawnId); }
  void operator()(const SummonEvent& summon) {
    _fallen.Remove(summon.SummonPawnId);
    if (!summon.IsShadow) AddToSpell({}, summon.SummonPawnId);
  }
  void operator()(const BombMarkPlacedEvent& mark) { AddToSpell({}, mark.OwnerPawnId); }
  void operator()(const BombDetonatedEvent& mark) { AddToSpell({}, mark.OwnerPawnId); }
  void operator()(const DisplacementEvent& push) { AddToSpell("moved", push.TargetPawnId); }
  void operator()(const SwapEvent& swap) { AddToSpell("moved", swap.TargetPawnId); }

  // Doesn't become the current spell, so later effects still go to the spell before it. With 2
  // turns left the name ends in (2t).
  void operator()(const DelayedSpellTickEvent& tick) {
    HistoryDisplayEntry& line = AddSpell(tick.CasterId, tick.SpellId, tick.CasterPosition);
    line.SpellName = base::Format("{0} ({1}t)", line.SpellName, tick.NewTurnsRemaining);
  }

  void operator()(const DelayedSpellCancelledEvent& cancelled) {
    HistoryDisplayEntry& line = AddSpell(cancelled.CasterId, cancelled.SpellId, Position::None);
    line.SpellName = Loc::T("code.turnhistorymanager.0_annule", line.SpellName);
  }

  // --- duels ---
  void operator()(const DuelEvent& duel) {
    // Marked before the deaths are visited, since the duel's line already tells them.
    for (Name pawnId : FallenIn(duel)) _fallen.Add(pawnId);
    HistoryDisplayEntry& line = Begin(Duels, duel.Pawn1Id, duel.Pawn1PlayerId);
    line.Pawn1Icon = Portrait(duel.Pawn1Id);
    line.Pawn2Icon = Portrait(duel.Pawn2Id);
    line.Pawn1Name = NameOf(duel.Pawn1Id);
    line.Pawn2Name = NameOf(duel.Pawn2Id);
    line.Pawn1PlayerId = duel.Pawn1PlayerId;
    line.Pawn2PlayerId = duel.Pawn2PlayerId;
    line.Score1 = duel.Pawn1Score;
    line.Score2 = duel.Pawn2Score;
    line.WinnerId = duel.WinnerId.value_or(Name());
    line.BothDied = duel.BothDied;
  }

  // --- passives and auras ---
  void operator()(const AuraEffectEvent& aura) {
    AddPassive(aura.SourcePawnId, aura.SpellId).AffectedPawns = {
        {aura.AffectedPawnId, Portrait(aura.AffectedPawnId), aura.MobilityChange, ""}};
  }

  void operator()(const SummonAuraEvent& aura) {
    std::string effect = aura.AuraType == "Kill" ? Loc::T("history.aura.kill") : Loc::T("history.aura.paralyze");
    HistoryDisplayEntry& line = Begin(Passifs, aura.SummonPawnId, aura.SummonPawnId);
    line.SourcePawnIcon = Portrait(aura.SummonPawnId);
    line.SpellName = Loc::T("history.summon_aura", line.PawnName, effect);
    for (Name pawnId : aura.AffectedPawnIds) line.AffectedPawns.push_back({pawnId, Portrait(pawnId), 0, effect});
    // With hits 3 and 4 set aside and the aura at 5, the line holds 5, 3, 4. The subscript makes
    // an empty list for a creature without any.
    std::ranges::copy(_doneByAuras[aura.SummonPawnId], std::back_inserter(line.EventIndices));
  }

  void operator()(const StatusEffectAppliedEvent& applied) {
    if (applied.SourceSpellId == "summon_aura") return _doneByAuras[applied.SourcePawnId].push_back(_index);
    if (applied.SourcePawnId == applied.TargetPawnId) return;
    // Searches the whole turn, so a spell counts as told even if its event comes later. Effects
    // whose spell appears in neither form are passives.
    if (IsTold<SpellCastEvent>(applied.SourceSpellId) || IsTold<SpellImpactEvent>(applied.SourceSpellId)) {
      // Shields and cancellations are told by other overloads, so adding them here would show them
      // twice.
      bool hasOwnEvent =
          applied.EffectType == StatusEffectType::Shield || applied.EffectType == StatusEffectType::Cancelled;
      if (!hasOwnEvent) AddToSpell(base::NameOf(applied.EffectType), applied.TargetPawnId);
      return;
    }
    AddPassive(applied.SourcePawnId, applied.SourceSpellId).AffectedPawns = {
        {applied.TargetPawnId, Portrait(applied.TargetPawnId), 0, EffectName(applied.EffectType)}};
  }

  // --- energy ---
  void operator()(const EnergyCollectedEvent& orb) {
    AddEnergy(orb.PawnId, orb.PlayerId, orb.Amount, Loc::T("history.reason.orb"));
  }

  void operator()(const EnergyStealEvent& theft) {
    AddEnergy(theft.SourcePawnId, theft.SourcePawnId, theft.Amount, Loc::T("history.reason.steal"));
  }

  void operator()(const EnergyIncomeEvent& income) {
    std::string reason = income.Source == "tile"      ? Loc::T("history.reason.tile")
                         : income.Source == "passive" ? Loc::T("history.reason.passive")
                                                      : Loc::T("history.reason.income");
    // Add has set a portrait, which income doesn't show, so it is emptied again.
    AddEnergy(income.PawnId, income.PlayerId, income.Amount, std::move(reason)).PawnIcon = {};
  }

  void operator()(const EnergyTileDestroyedEvent& tile) {
    AddEnergy(tile.SourcePawnId, tile.SourcePawnId, 0, Loc::T("code.turnhistorymanager.tuile_detruite"));
  }

 private:
  // The reference holds until the next line is added, which may move the vector's contents; finish
  // a line before opening another.
  HistoryDisplayEntry& Begin(HistoryCategory category, Name pawnId, Name sideOf) {
    return _lines.emplace_back(HistoryDisplayEntry{.Category = category,
                                                   .TurnNumber = _turn.TurnNumber,
                                                   .EventIndex = _index,
                                                   .EventIndices = {_index},
                                                   .PawnId = pawnId,
                                                   .PawnName = NameOf(pawnId),
                                                   .TeamColor = HistoryTeamColor(sideOf, _match)});
  }

  HistoryDisplayEntry& Add(HistoryCategory category, Name pawnId, Name sideOf) {
    HistoryDisplayEntry& line = Begin(category, pawnId, sideOf);
    line.PawnIcon = Portrait(pawnId);
    return line;
  }

  HistoryDisplayEntry& AddSpell(Name casterId, Name spellId, Position target) {
    HistoryDisplayEntry& line = Add(Sorts, casterId, casterId);
    PresentSpell(line, spellId);
    line.TargetTile = target;
    return line;
  }

  HistoryDisplayEntry& AddPassive(Name sourceId, Name spellId) {
    HistoryDisplayEntry& line = Begin(Passifs, sourceId, sourceId);
    line.SourcePawnIcon = Portrait(sourceId);
    PresentSpell(line, spellId);
    return line;
  }

  HistoryDisplayEntry& AddEnergy(Name pawnId, Name sideOf, int amount, std::string reason) {
    HistoryDisplayEntry& line = Add(Energie, pawnId, sideOf);
    line.Amount = amount;
    line.Reason = std::move(reason);
    return line;
  }

  static void PresentSpell(HistoryDisplayEntry& line, Name spellId) {
    const content::SpellSO* spell = FindSpell(spellId);
    // An unknown spell is shown by its id, without icon or description.
    line.SpellName = spell ? spell->LocalizedName() : spellId.String();
    if (!spell) return;
    line.SpellIcon = spell->icon;
    line.SpellDescription = spell->LocalizedDescription();
  }

  // The French names stand in the catalogue of effects, not among the texts.
  static std::string EffectName(StatusEffectType type) {
    const content::EffectIconEntry* entry = content::Get().effects.GetEntry(type);
    std::string_view typeName = base::NameOf(type);
    return entry ? entry->LocalizedName() : Loc::TOr(ui::LocKeys::EffectName(typeName), typeName);
  }

  // Spells that were cast at once tell first whom they moved, then the rest.
  bool GoesOn(const SpellCastEvent& cast) {
    // Of two casts in one group, the movement phase at event 2 opens a line; the second phase at
    // event 6, by the same caster, appends 6 to it and makes it the current spell again. With no
    // such line, the cast opens its own.
    if (!cast.SimultaneousGroupId || cast.IsSimultaneousMovementPhase) return false;
    for (std::size_t i = 0; i < _lines.size(); ++i) {
      const auto* begun = EventOfLine<SpellCastEvent>(_lines[i]);
      if (!begun || begun->CasterId != cast.CasterId || begun->SimultaneousGroupId != cast.SimultaneousGroupId)
        continue;
      _lines[i].EventIndices.push_back(_index);
      _spell = i;
      return true;
    }
    return false;
  }

  // In a spell's line the gravest effect comes first. What has no type is only shown on the board.
  void AddToSpell(std::string_view type, Name pawnId) {
    // An effect before any spell has no line to join and is dropped.
    if (!_spell) return;
    HistoryDisplayEntry& line = _lines[*_spell];
    line.EventIndices.push_back(_index);
    if (type.empty()) return;
    auto effect = std::ranges::find(line.Effects, type, &SpellEffect::EffectType);
    if (effect == line.Effects.end()) {
      auto gravity = [](std::string_view name) {
        return name == "mort" ? 0 : name == "damage" ? 1 : name == "heal" ? 2 : 3;
      };
      // Equal ranks stay in order of arrival. Into damage (1) and moved (3), heal (2) goes between
      // them.
      auto place = std::ranges::upper_bound(line.Effects, gravity(type), {},
                                            [=](const SpellEffect& other) { return gravity(other.EffectType); });
      effect = line.Effects.insert(place, {std::string(type), {}, {}});
    }
    // Ids and icons grow together, so one index serves both; a pawn hit twice stands there twice.
    effect->AffectedPawnIds.push_back(pawnId);
    effect->AffectedPawnIcons.push_back(Portrait(pawnId));
  }

  template <class Event>
  const Event* EventOfLine(const HistoryDisplayEntry& line) const {
    // Gives null where the line was opened by another kind of event, which callers use as a test.
    return _events[static_cast<std::size_t>(line.EventIndex)]->template As<Event>();
  }

  // Of the spell that was told last.
  bool IsOfOwnSpell(const DeathEvent& death) const {
    if (!_spell || _lines[*_spell].PawnId != death.PawnId) return false;
    const auto* cast = EventOfLine<SpellCastEvent>(_lines[*_spell]);
    const auto* impact = EventOfLine<SpellImpactEvent>(_lines[*_spell]);
    // A delayed cast hasn't struck yet, so it can't be what killed its caster.
    if (cast && cast->IsDelayed) return false;
    // _spell points to lines opened by a cast or an impact, so when cast is null, impact isn't.
    const content::SpellSO* spell = FindSpell(cast ? cast->SpellId : impact->SpellId);
    return spell && (spell->KillsCasterOnImpact || spell->Id == death.EndOfTurnSpellId);
  }

  // One line for all who fall by the same marks, or with the same pawn.
  HistoryDisplayEntry& CauseOf(const DeathEvent& death) {
    using enum StatusEffectType;
    const StatusEffect* mark = death.IsPredatorMarkKill ? EffectBefore(death.PawnId, PredatorMark) : nullptr;
    Name causeId = mark ? mark->SourcePawnId : WhoseFallTook(death.PawnId);
    // Lines opened by something other than a death are passed over, so the pawn's spells and moves
    // stay apart. A pawn that falls at event 4 without a cause gets a line under its own id, and
    // its creature falling at 5 joins that line.
    for (HistoryDisplayEntry& line : _lines)
      if (causeId && line.PawnId == causeId && EventOfLine<DeathEvent>(line)) return line;
    HistoryDisplayEntry& line = AddPassive(causeId ? causeId : death.PawnId, mark ? mark->SourceSpellId : Name());
    if (!mark) line.SpellName = Loc::T("history.falls", SubjectOf(line));
    return line;
  }

  // Creatures and shadows fall with their owner, the revived with who brought them back.
  Name WhoseFallTook(Name pawnId) const {
    const Pawn* pawn = _turn.Find(pawnId);
    if (pawn && pawn->SummonOwnerPawnId) return *pawn->SummonOwnerPawnId;
    // A revival of this turn can't be seen in the state before it, so it is read from the events;
    // an older one shows as a Zombified effect.
    for (const ResurrectEvent& revival : EventsOf<ResurrectEvent>(_events))
      if (revival.RevivedPawnId == pawnId) return revival.KingId;
    const StatusEffect* zombie = EffectBefore(pawnId, StatusEffectType::Zombified);
    return zombie ? zombie->SourcePawnId : Name();
  }

  const StatusEffect* EffectBefore(Name pawnId, StatusEffectType type) const {
    // Null for a pawn that joined during the turn, such as a new creature.
    const Pawn* pawn = _turn.PreState.FindPawn(pawnId);
    return pawn ? pawn->FindEffect(type) : nullptr;
  }

  template <class Event>
  bool IsTold(Name spellId) const {
    for (const Event& event : EventsOf<Event>(_events))
      if (event.SpellId == spellId) return true;
    return false;
  }

  const content::PawnSO* ChampionOf(Name pawnId) const {
    const Pawn* pawn = _turn.Find(pawnId);
    return pawn ? GetPawnSO(*pawn) : content::Get().pawns.GetPawnById(Name::Find(ChampionIdOf(pawnId)));
  }

  std::string SubjectOf(const HistoryDisplayEntry& line) const {
    const content::PawnSO* champion = ChampionOf(line.PawnId);
    return ui::PawnInSentence(champion ? champion->pawnId.Text() : "", line.PawnName).first;
  }

  std::string NameOf(Name pawnId) const {
    // The champion's name comes first, then the pawn's own, then the part of the id that names the
    // champion.
    if (const content::PawnSO* champion = ChampionOf(pawnId)) return champion->LocalizedName();
    const Pawn* pawn = _turn.Find(pawnId);
    return pawn && pawn->Name ? pawn->Name.String() : std::string(ChampionIdOf(pawnId));
  }

  // Creatures without one are known by their owner's.
  SpriteId Portrait(Name pawnId) const {
    const Pawn* pawn = _turn.Find(pawnId);
    const content::PawnSO* champion = pawn ? GetPawnSO(*pawn) : nullptr;
    if (champion) return champion->GetPortrait(pawn->Level);
    // Climbs from owner to owner until a portrait is found or no owner is left, so owners must not
    // form a ring.
    return pawn && pawn->SummonOwnerPawnId ? Portrait(*pawn->SummonOwnerPawnId) : SpriteId();
  }

  SpriteId FirstPortrait(Name pawnId) const {
    const content::PawnSO* champion = ChampionOf(pawnId);
    return champion ? champion->GetPortrait(EvolutionLevel::Bronze) : SpriteId();
  }

  const TurnHistoryEntry& _turn;
  const TurnEvents& _events;
  const MatchInfo& _match;
  int _index = 0;
  HistoryLines _lines;
  std::optional<std::size_t> _spell;  // the line of the spell that was told last
  base::OrderedSet<Name> _fallen;     // their deaths were told
  base::OrderedMap<std::vector<int>, Name> _doneByAuras;  // events, told before the creature's own
};

}  // namespace

const Pawn* TurnHistoryEntry::Find(Name pawnId) const {
  // The state before the turn wins, so a pawn that evolved or fell appears as it was at the start.
  // Pawns that joined during the turn are found in the new state.
  const Pawn* pawn = PreState.FindPawn(pawnId);
  return pawn ? pawn : Result.NewState.FindPawn(pawnId);
}

HistoryLines CategorizeEvents(const TurnHistoryEntry& turn, const MatchInfo& match) {
  return LineWriter(turn, match).Write();
}

Color HistoryTeamColor(Name id, const MatchInfo& match) {
  static constexpr Color bySeat[] = {{0.3f, 0.5f, 1, 1}, {1, 0.3f, 0.3f, 1}, {0.6f, 0.2f, 0.8f, 1}, {1, 0.5f, 0, 1}};
  if (!id) return {};
  Name playerId = OwnerOf(id);
  if (playerId == match.ViewerId()) return bySeat[0];
  const Player* player = match.CurrentState() ? match.CurrentState()->GetPlayer(playerId) : nullptr;
  // The first seat's blue is the viewer's, wherever the viewer sits.
  bool hasColor = player && player->SlotIndex > 0 && player->SlotIndex < std::ssize(bySeat);
  // An opponent in seat 0 gets red, as do unknown players and seat indexes past 3; seats 2 and 3
  // keep purple and orange.
  return bySeat[hasColor ? player->SlotIndex : 1];
}

// A draw gives two empty names and a single loser leaves the second empty, so callers have to bear
// empty ids.
std::array<Name, 2> FallenIn(const DuelEvent& duel) {
  if (duel.BothDied) return {duel.Pawn1Id, duel.Pawn2Id};
  // WinnerId may be unset or hold an empty name; both mean that nobody fell.
  if (!duel.WinnerId || !*duel.WinnerId) return {};
  return {*duel.WinnerId == duel.Pawn1Id ? duel.Pawn2Id : duel.Pawn1Id};
}

}  // namespace match
