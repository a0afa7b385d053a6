#include "match/orchestration/history/history_lines.h"

#include "content/catalogues.h"
#include "core/model/events_of.h"
#include "match/board/pawns/champion.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using namespace core;
using content::SpriteId, ui::Loc;
using enum HistoryCategory;

const content::SpellSO* FindSpell(Name spellId) { return content::Get().pawns.GetSpellSOById(spellId); }

// Both sides may cast the same spell in one turn.
bool IsHitOf(const DamageEvent& hit, Name spellId, Name casterId) {
  return hit.SourceSpellId == spellId && (!hit.SourcePawnId || OwnerOf(hit.SourcePawnId) == OwnerOf(casterId));
}

// Told with another event, or by the board alone.
constexpr EventKinds withoutLine =
    EventKinds::Of<DuelPhaseMarkerEvent, RevealEvent, DeathEvent, DamageEvent, HealEvent, ControlEffectEvent,
                   HookClashEvent, SummonEvent, BombMarkPlacedEvent, BombMarksClearedEvent, BombDetonatedEvent,
                   StatusEffectTickEvent, StatusEffectExpiredEvent, PassiveAuraTickEvent, PredatorMarkBlockedEvent,
                   EnemySentEvent, EnemyReceivedEvent, TDIncomeEvent>();

// An overload for each kind of event that gets a line.
class LineWriter {
 public:
  LineWriter(const TurnHistoryEntry& turn, const MatchInfo& match)
      : _turn(turn), _events(turn.Result.Events), _match(match) {}

  HistoryLines Write() && {
    for (_index = 0; _index < std::ssize(_events); ++_index)
      if (const auto& event = _events[static_cast<std::size_t>(_index)]) Visit(*event, *this);
    return std::move(_lines);
  }

  template <class Event>
  void operator()(const Event&) {
    static_assert(withoutLine.Has<Event>(), "What does the history tell of the new event? An overload below, or withoutLine");
  }

  // --- moves ---
  void operator()(const MoveEvent& move) { Add(Mouvements, move.PawnId, move.PlayerId).DestinationTile = move.To; }

  void operator()(const SummonMoveEvent& move) {
    HistoryDisplayEntry& line = Add(Mouvements, move.SummonPawnId, move.CasterId);
    line.PawnIcon = SummonPortrait(move.SummonPawnId);
    line.DestinationTile = move.To;
  }

  // --- levels and lives ---
  void operator()(const EvolveEvent& evolution) {
    Add(Evolutions, evolution.PawnId, evolution.PawnId).NewLevel = evolution.NewLevel;
  }

  void operator()(const ResurrectEvent& revival) {
    HistoryDisplayEntry& line = Add(Evolutions, revival.RevivedPawnId, revival.KingId);
    line.PawnIcon = FirstPortrait(revival.RevivedPawnId);
    line.IsResurrect = true;
    line.DestinationTile = revival.SpawnPosition;
  }

  void operator()(const EliminationEvent& elimination) {
    const Pawn* king = _turn.PreState.GetKing(elimination.PlayerId);
    HistoryDisplayEntry& line = Add(Evolutions, king ? king->Id : elimination.PlayerId, elimination.PlayerId);
    line.PawnIcon = king ? FirstPortrait(king->Id) : SpriteId();
    line.NewLevel = 1;
    line.SpellName = Loc::T("code.turnhistorymanager.elimine_0_e", elimination.Placement);
  }

  // --- spells ---
  void operator()(const SpellCastEvent& cast) {
    HistoryDisplayEntry& line = AddSpell(cast.CasterId, cast.SpellId, cast.TargetPosition);
    if (!cast.IsDelayed) AggregateSpellEffects(line, cast.SpellId);
  }

  void operator()(const SpellImpactEvent& impact) {
    HistoryDisplayEntry& line = AddSpell(impact.CasterId, impact.SpellId, impact.TargetPosition);
    if (FindSpell(impact.SpellId)) line.SpellName = Loc::T("history.spell_impact", line.SpellName);
    AggregateSpellEffects(line, impact.SpellId);
  }

  void operator()(const DisplacementEvent& push) { AddSpell(push.CasterId, push.SpellId, push.To); }
  void operator()(const SwapEvent& swap) { AddSpell(swap.CasterId, swap.SpellId, swap.TargetFrom); }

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
    const Pawn* summon = _turn.PreState.FindPawn(aura.SummonPawnId);
    HistoryDisplayEntry& line = Begin(Passifs, aura.SummonPawnId, aura.SummonPawnId);
    line.SourcePawnIcon = SummonPortrait(aura.SummonPawnId);
    line.SpellName =
        Loc::T("history.summon_aura", summon ? summon->Name.Text() : ChampionIdOf(aura.SummonPawnId), effect);
    for (Name pawnId : aura.AffectedPawnIds) line.AffectedPawns.push_back({pawnId, Portrait(pawnId), 0, effect});
  }

  void operator()(const StatusEffectAppliedEvent& applied) {
    if (applied.SourceSpellId == "summon_aura" || applied.SourcePawnId == applied.TargetPawnId) return;
    if (IsTold<SpellCastEvent>(applied.SourceSpellId) || IsTold<SpellImpactEvent>(applied.SourceSpellId)) return;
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
    AddEnergy(income.PawnId, income.PlayerId, income.Amount, std::move(reason)).PawnIcon = {};
  }

  void operator()(const EnergyTileDestroyedEvent& tile) {
    AddEnergy(tile.SourcePawnId, tile.SourcePawnId, 0, Loc::T("code.turnhistorymanager.tuile_detruite"));
  }

 private:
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

  // Heals and control effects don't name their spell: a heal belongs to the cast or impact that it follows, a control
  // effect stands under every spell.
  void AggregateSpellEffects(HistoryDisplayEntry& line, Name spellId) const {
    base::OrderedMap<SpellEffect> effects;
    for (const char* type : {"mort", "damage", "heal"}) effects[type];
    auto join = [&](std::string_view type, Name pawnId) {
      effects[type].AffectedPawnIds.push_back(pawnId);
      effects[type].AffectedPawnIcons.push_back(Portrait(pawnId));
    };
    bool followsThisSpell = false;
    for (std::size_t i = 0; i < _events.size(); ++i) {
      if (!_events[i]) continue;
      const TurnEvent& event = *_events[i];
      if (event.As<SpellCastEvent>() || event.As<SpellImpactEvent>()) followsThisSpell = std::cmp_equal(i, _index);
      if (auto* hit = event.As<DamageEvent>(); hit && IsHitOf(*hit, spellId, line.PawnId)) {
        if (hit->Killed || !hit->ShieldAbsorbed) join(hit->Killed ? "mort" : "damage", hit->TargetPawnId);
      } else if (auto* heal = event.As<HealEvent>(); heal && followsThisSpell) {
        join("heal", heal->TargetPawnId);
      } else if (auto* control = event.As<ControlEffectEvent>()) {
        join(control->EffectName, control->TargetPawnId);
      } else {
        continue;
      }
      line.EventIndices.push_back(static_cast<int>(i));
    }
    for (auto& [type, effect] : effects) {
      effect.EffectType = type;
      if (!effect.AffectedPawnIds.empty()) line.Effects.push_back(std::move(effect));
    }
  }

  template <class Event>
  bool IsTold(Name spellId) const {
    for (const Event& event : EventsOf<Event>(_events))
      if (event.SpellId == spellId) return true;
    return false;
  }

  // Also of a pawn that only came in this turn.
  const content::PawnSO* ChampionOf(Name pawnId) const {
    const Pawn* pawn = _turn.PreState.FindPawn(pawnId);
    if (!pawn) pawn = _turn.Result.NewState.FindPawn(pawnId);
    return pawn ? GetPawnSO(*pawn) : content::Get().pawns.GetPawnById(Name::Find(ChampionIdOf(pawnId)));
  }

  std::string NameOf(Name pawnId) const {
    const content::PawnSO* champion = ChampionOf(pawnId);
    return champion ? champion->LocalizedName() : std::string(ChampionIdOf(pawnId));
  }

  // As the pawn looked when the turn began.
  SpriteId Portrait(Name pawnId) const {
    const Pawn* pawn = _turn.PreState.FindPawn(pawnId);
    const content::PawnSO* champion = pawn ? GetPawnSO(*pawn) : nullptr;
    return champion ? champion->GetPortrait(pawn->Level) : SpriteId();
  }

  SpriteId FirstPortrait(Name pawnId) const {
    const content::PawnSO* champion = ChampionOf(pawnId);
    return champion ? champion->GetPortrait(EvolutionLevel::Bronze) : SpriteId();
  }

  SpriteId SummonPortrait(Name summonId) const {
    const Pawn* summon = _turn.PreState.FindPawn(summonId);
    return Portrait(summon && !GetPawnSO(*summon) ? summon->SummonOwnerPawnId.value_or(Name()) : summonId);
  }

  const TurnHistoryEntry& _turn;
  const TurnEvents& _events;
  const MatchInfo& _match;
  int _index = 0;
  HistoryLines _lines;
};

}  // namespace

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
  return bySeat[hasColor ? player->SlotIndex : 1];
}

std::array<Name, 2> FallenIn(const DuelEvent& duel) {
  if (duel.BothDied) return {duel.Pawn1Id, duel.Pawn2Id};
  if (!duel.WinnerId || !*duel.WinnerId) return {};
  return {*duel.WinnerId == duel.Pawn1Id ? duel.Pawn2Id : duel.Pawn1Id};
}

}  // namespace match
