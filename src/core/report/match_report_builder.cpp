/*
 * Folds a match into a MatchReport. Start sets the players, the opening snapshot and a line for
 * each pawn; it must come first, as pawn ids are later matched to owners through its PlayerIds.
 * Record sends one turn's events through a TurnReader, which counts them on the lines that Lines
 * finds or creates and adds the key moments, and then takes over the board as the turn left it.
 * Each death is counted once a turn, by the first event that tells of it.
 */
#include "core/report/match_report_builder.h"

#include <algorithm>
#include <stdexcept>

#include "core/model/events_of.h"
#include "core/model/spell.h"
#include "core/report/match_report_summons.h"

namespace core {
namespace {

constexpr std::string_view marksman = "joel";  // his marks kill without telling who laid them

MatchReportSpell ReportOf(const Spell& spell, const Pawn& pawn) {
  return {.Id = spell.Id,
          .Type = spell.Type,
          .Unlocked = pawn.Level >= spell.RequiredLevel,
          .Range = spell.Range,
          .AreaWidth = spell.AreaWidth,
          .AreaHeight = spell.AreaHeight,
          .Shape = spell.Shape,
          .NoDamage = spell.NoDamage,
          .IsPassive = spell.IsPassive,
          .CasterMovesToTarget = spell.CasterMovesToTarget};
}

MatchReportPawn ReportOf(const Pawn& pawn) {
  MatchReportPawn report{.Id = pawn.Id,
                         .Template = MatchReportBuilder::TemplateOf(pawn),
                         .PlayerId = pawn.PlayerId,
                         .Level = static_cast<int>(pawn.Level),
                         .IsAlive = pawn.IsAlive,
                         .X = pawn.Position.X,
                         .Y = pawn.Position.Y,
                         .IsKing = pawn.IsKing,
                         .IsSummon = pawn.IsSummon,
                         .IsShadow = pawn.IsShadow,
                         .SkinId = pawn.SkinId,
                         .DuelScore = pawn.DuelScore,
                         .Mobility = pawn.Mobility + pawn.MobilityBonus,
                         .WinsAllDuels = pawn.HasEffect(StatusEffectType::WinAllDuels)};
  for (const Spell& spell : pawn.Spells) report.Spells.push_back(ReportOf(spell, pawn));
  return report;
}

// The lines of a report. A pawn gets its line when it is first met.
class Lines {
 public:
  explicit Lines(MatchReport& report) : _report(report) {}

  // The reference points into Report.Champions. A later call may add a line and move the vector,
  // so use the result before asking for another pawn.
  MatchChampionStats& Of(const Pawn& pawn) {
    if (MatchChampionStats* known = Find(pawn.Id)) return *known;
    return _report.Champions.emplace_back(MatchChampionStats{.PawnId = pawn.Id,
                                                             .Template = MatchReportBuilder::TemplateOf(pawn),
                                                             .PlayerId = pawn.PlayerId,
                                                             .IsKing = pawn.IsKing,
                                                             .IsSummon = pawn.IsSummon,
                                                             .IsShadow = pawn.IsShadow,
                                                             .SkinId = pawn.SkinId,
                                                             .Level = static_cast<int>(pawn.Level),
                                                             .Alive = pawn.IsAlive});
  }

  // A pawn that no state knows gets one from its id alone.
  MatchChampionStats& Of(base::Name pawnId, const GameState* state) {
    // Refuses to count on a line without an id. The exception leaves Record midway through a turn;
    // MatchReportRecorder catches it and drops the whole report.
    if (!pawnId) throw std::invalid_argument("an event names no pawn");
    if (MatchChampionStats* known = Find(pawnId)) return *known;
    if (const Pawn* pawn = state ? state->FindPawn(pawnId) : nullptr) return Of(*pawn);
    // With players player1 and player2, the id player1_wakz_1 gives the owner player1 and the
    // template wakz_1. Level, skin and the king and summon flags keep their defaults, as the id
    // doesn't tell them.
    base::Name owner = OwnerOf(pawnId);
    return _report.Champions.emplace_back(MatchChampionStats{
        .PawnId = pawnId, .Template = MatchReportBuilder::TemplateFromId(pawnId, owner), .PlayerId = owner});
  }

 private:
  // The cast is sound because _report is a non-const reference; it only spares a second version of
  // the search.
  MatchChampionStats* Find(base::Name pawnId) { return const_cast<MatchChampionStats*>(_report.FindChampion(pawnId)); }
  base::Name OwnerOf(base::Name pawnId) const {
    // The underscore keeps player1 from claiming player10_king. An id that fits no player gives an
    // empty owner.
    for (base::Name playerId : _report.PlayerIds)
      if (pawnId.Text().starts_with(playerId.String() + "_")) return playerId;
    return {};
  }
  MatchReport& _report;
};

// Reads one turn's events into the report.
class TurnReader {
 public:
  // Made anew for each turn and bound to the state after it, so pawns are looked up as the turn
  // left them.
  TurnReader(MatchReport& report, const GameState& state) : _report(report), _lines(report), _state(state) {}

  // --- deaths: the first event that tells of one counts ---

  void operator()(const DuelEvent& duel) {
    std::vector<DuelParticipant> participants = MatchReportBuilder::Participants(duel);
    // Wins and losses are counted for all participants before any death is looked at, since a duel
    // counts even if its deaths were already told by another event.
    for (const DuelParticipant& one : participants)
      if (one.PawnId)
        ++(_lines.Of(one.PawnId, nullptr).*
           (one.IsWinner ? &MatchChampionStats::DuelsWon : &MatchChampionStats::DuelsLost));
    for (const DuelParticipant& one : participants) {
      if (!one.Died || WasKilled(one.PawnId)) continue;
      // The killer is the first winner other than the victim. If both pawns of a duel die and one
      // is the winner, the loser gets a killer and the winner's own death gets none; without a
      // winner, both deaths stay without a killer.
      auto winner = std::ranges::find_if(
          participants, [&](const DuelParticipant& other) { return other.IsWinner && other.PawnId != one.PawnId; });
      Kill(winner == participants.end() ? base::Name() : winner->PawnId, one.PawnId,
           duel.IsAdjacentDuel ? "duel_forced" : "duel", duel.Position, nullptr);
    }
  }

  void operator()(const DamageEvent& damage) {
    // Hits that don't kill leave no trace in the report. A lethal one without a source pawn
    // becomes a death without a killer.
    if (damage.Killed && !WasKilled(damage.TargetPawnId))
      Kill(damage.SourcePawnId, damage.TargetPawnId, damage.SourceSpellId, std::nullopt, &_state);
  }

  void operator()(const DeathEvent& death) {
    if (WasKilled(death.PawnId)) return;
    // Such an event names only the victim, so the killer is looked for among the pawns of other
    // players. If there is none, the moment is a plain death with the detail "mark".
    if (death.IsPredatorMarkKill) {
      base::Name victimPlayer = _lines.Of(death.PawnId, &_state).PlayerId;
      return Kill(FindMarksman(victimPlayer), death.PawnId, "mark", death.DeathPosition, &_state);
    }
    // No killer is known here, so nobody's Kills go up; the detail is the spell that acted at the
    // end of the turn, or "aura" without one.
    base::Name spellId = death.EndOfTurnSpellId.value_or(base::Name());
    Kill({}, death.PawnId, spellId ? spellId : "aura", death.DeathPosition, &_state);
  }

  // --- what a pawn did ---

  void operator()(const EnergyCollectedEvent& energy) { Earn(energy.PawnId, energy.Amount); }
  void operator()(const EnergyIncomeEvent& energy) { Earn(energy.PawnId, energy.Amount); }
  void operator()(const SpellCastEvent& cast) { ++_lines.Of(cast.CasterId, &_state).Spells; }
  void operator()(const EvolveEvent& evolution) {
    ++_lines.Of(evolution.PawnId, &_state).Evolves;
    // Add returns the stored moment, so what only this kind has, here the new level, is set on it
    // directly.
    Add(MatchMomentKind::Evolve, evolution.PawnId, {}, {}, &_state).Level = evolution.NewLevel;
  }
  void operator()(const ResurrectEvent& revival) {
    // The return counts for the revived pawn, while the moment below names the king as the actor.
    ++_lines.Of(revival.RevivedPawnId, &_state).Revived;
    Add(MatchMomentKind::Revive, revival.KingId, revival.RevivedPawnId, {}, &_state).At = revival.SpawnPosition;
  }
  void operator()(const DisplacementEvent& hook) {
    Add(MatchMomentKind::Hook, hook.CasterId, hook.TargetPawnId, hook.SpellId, &_state).At = hook.To;
  }
  void operator()(const SwapEvent& swap) {
    Add(MatchMomentKind::Swap, swap.CasterId, swap.TargetPawnId, swap.SpellId, &_state);
  }
  void operator()(const SummonEvent& summon) {
    // A summon met for the first time gets its line through Add, with its flags if the new state
    // still has it, otherwise from its id.
    Add(MatchMomentKind::Summon, summon.CasterId, summon.SummonPawnId, summon.SpellId, &_state).At =
        summon.SpawnPosition;
  }
  void operator()(const SummonMoveEvent& move) {
    Add(MatchMomentKind::Resummon, move.CasterId, move.SummonPawnId, move.SpellId, &_state).At = move.To;
  }
  // Takes the events that have no overload of their own; they leave no trace.
  void operator()(const TurnEvent&) {}

  // How the turn ended.
  void TakeState() {
    // Comes after the events and has the last word on level and life. A pawn that is no longer in
    // the state keeps what its line last said.
    for (const Pawn& pawn : _state.Pawns) {
      MatchChampionStats& line = _lines.Of(pawn);
      line.Level = static_cast<int>(pawn.Level);
      line.Alive = pawn.IsAlive;
      // A state that names no skin doesn't erase one that is already known.
      if (pawn.SkinId) line.SkinId = pawn.SkinId;
    }
    _report.Snapshots.push_back(MatchReportBuilder::Snapshot(_state));
    _report.WinnerId = _state.WinnerId;
    _report.IsDraw = _state.IsDraw;
  }

 private:
  bool WasKilled(base::Name pawnId) const { return _killed.Contains(pawnId); }

  void Kill(base::Name killerId, base::Name victimId, base::Name detail, std::optional<Position> at,
            const GameState* state) {
    // Without a victim nothing is counted; Lines would throw on the empty id.
    if (!victimId) return;
    ++_lines.Of(victimId, state).Deaths;
    // Noted at once, so that a later damage or death event of this turn about the same pawn is
    // passed over.
    _killed.Add(victimId);
    if (killerId) ++_lines.Of(killerId, state).Kills;
    Add(killerId ? MatchMomentKind::Kill : MatchMomentKind::Death, killerId, victimId, detail, state).At = at;
  }

  // Takes the first match in the order of the state, dead or alive. A numbered template such as
  // joel_0 matches as well.
  base::Name FindMarksman(base::Name victimPlayer) const {
    for (const Pawn& pawn : _state.Pawns)
      if (pawn.PlayerId != victimPlayer &&
          MatchReportBuilder::IsTemplateOf(MatchReportBuilder::TemplateOf(pawn), marksman))
        return pawn.Id;
    return {};
  }

  void Earn(base::Name pawnId, int amount) {
    // Energy that belongs to no pawn is skipped here, where Lines would throw.
    if (pawnId) _lines.Of(pawnId, &_state).Energy += amount;
  }

  // The result is valid until the next moment is added, as Moments may move then. Callers set
  // their extra field right away.
  MatchMoment& Add(MatchMomentKind kind, base::Name actorId, base::Name targetId, base::Name detail,
                   const GameState* state) {
    MatchMoment moment{.Turn = _state.TurnNumber, .Kind = kind, .Detail = detail};
    // The actor's line is copied out in full before the target is looked up, because that lookup
    // may add a line and leave this reference dangling. Without an actor, ActorPlayerId stays
    // absent, which differs from an empty one.
    if (actorId) {
      const MatchChampionStats& actor = _lines.Of(actorId, state);
      moment.ActorId = actor.PawnId, moment.ActorTemplate = actor.Template, moment.ActorPlayerId = actor.PlayerId;
    }
    if (targetId) {
      const MatchChampionStats& target = _lines.Of(targetId, state);
      moment.TargetId = target.PawnId, moment.TargetTemplate = target.Template, moment.TargetPlayerId = target.PlayerId;
    }
    return _report.Moments.emplace_back(moment);
  }

  MatchReport& _report;
  Lines _lines;
  const GameState& _state;
  // Holds for one turn only: a pawn that is revived and dies in a later turn is counted again.
  base::OrderedSet<base::Name> _killed;
};

}  // namespace

void MatchReportBuilder::Start(const GameState& initial) {
  Report.GameId = initial.GameId;
  Report.Map = initial.Map;
  Report.PlayerIds.clear();
  Report.PlayerNames.clear();
  for (const Player& player : initial.Players) {
    // Names and energy are kept by player id, so two players with one id would overwrite each
    // other.
    if (Report.PlayerNames.Contains(player.Id.Text()))
      throw std::invalid_argument("two players are called " + player.Id.String());
    Report.PlayerIds.push_back(player.Id);
    Report.PlayerNames[player.Id.Text()] = player.Name;
  }
  // The opening board is the first snapshot, so a report with just one has no turn yet;
  // MatchReportRecorder::Current relies on that.
  Report.Snapshots = {Snapshot(initial)};
  Report.Moments.clear();
  Report.Champions.clear();
  for (const Pawn& pawn : initial.Pawns) Lines(Report).Of(pawn);
}

void MatchReportBuilder::Record(const TurnResult& result) {
  TurnReader reader(Report, result.NewState);
  for (const auto& event : result.Events)
    if (event) Visit(*event, reader);
  // Has to follow the events, so that the lines end on the state of the board and the snapshot
  // closes the turn.
  reader.TakeState();
}

MatchTurnSnapshot MatchReportBuilder::Snapshot(const GameState& s) {
  MatchTurnSnapshot snapshot{.Turn = s.TurnNumber};
  for (const Player& player : s.Players) snapshot.Energy[player.Id.Text()] = player.Energy;
  for (const Pawn& pawn : s.Pawns) snapshot.Pawns.push_back(ReportOf(pawn));
  return snapshot;
}

// Knowing the player matters if its id has an underscore itself: red_team_king of red_team gives
// king, but without the player it is cut at the first underscore and gives team_king.
std::string_view MatchReportBuilder::TemplateFromId(base::Name pawnId, base::Name playerId) {
  std::string_view id = pawnId.Text(), player = playerId.Text();
  if (playerId && id.starts_with(player) && id.substr(player.size()).starts_with('_'))
    return id.substr(player.size() + 1);
  return id.substr(id.find('_') + 1);  // all of it without an underscore
}

bool MatchReportBuilder::IsTemplateOf(std::string_view pawnTemplate, std::string_view championId) {
  // The full template is tried first, so a champion whose own id ends in a number still matches;
  // then narkuss_0 matches narkuss.
  return pawnTemplate == championId || MatchReportSummons::BaseTemplate(pawnTemplate) == championId;
}

std::vector<DuelParticipant> MatchReportBuilder::Participants(const DuelEvent& duel) {
  // A list of participants that came with the event wins over the two single pawns.
  if (duel.Participants && !duel.Participants->empty()) return *duel.Participants;
  std::vector<DuelParticipant> pair;
  for (base::Name pawnId : {duel.Pawn1Id, duel.Pawn2Id}) {
    if (!pawnId) continue;
    // If the winner is neither of the two, both count as losers and as dead, whatever BothDied
    // says. With a winner, only the other one dies unless BothDied is set.
    bool isWinner = pawnId == duel.WinnerId;
    pair.push_back({.PawnId = pawnId,
                    .Score = pawnId == duel.Pawn1Id ? duel.Pawn1Score : duel.Pawn2Score,
                    .Died = duel.BothDied || !isWinner,
                    .IsWinner = isWinner});
  }
  return pair;
}

}  // namespace core
