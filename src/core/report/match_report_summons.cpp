/*
 * Finds the champion behind each summon and credits it with what the summon did. Note collects
 * owners from the states while the match runs, and ResolveOwners fills the gaps from the moments,
 * the ids and the catalogue. Its result goes into AttributeMoments, which names the owner as the
 * killer, and into TeamRows, which adds a summon's counts to its owner's row. Apart from Note,
 * these methods leave the report unchanged.
 */
#include "core/report/match_report_summons.h"

#include <algorithm>

#include "core/model/spell.h"
#include "core/report/match_report_builder.h"

namespace core {
namespace {

bool IsCreature(const MatchChampionStats& line) { return line.IsSummon || line.IsShadow; }

bool CanSummon(const PawnTemplate& champion, std::string_view summonTemplate) {
  // A spell that summons nothing compares as an empty name, which is why IsSummonTemplate turns
  // away an empty template first.
  return std::ranges::any_of(
      champion.Spells, [&](const Spell& spell) { return spell.SummonPawnId.value_or(base::Name()) == summonTemplate; });
}

// The first of the player's champions that can call such a creature.
base::Name FindSummoner(const MatchReport& report, const MatchChampionStats& summon, MatchReportSummons::Catalogue db) {
  // Spells name the plain template, so the number at its end has to go before the comparison.
  std::string_view kind = MatchReportSummons::BaseTemplate(summon.Template.Text());
  for (const MatchChampionStats& line : report.Champions)
    if (line.PlayerId == summon.PlayerId && !line.IsKing && !IsCreature(line) &&
        MatchReportSummons::Summons(line.Template.Text(), kind, db))
      return line.PawnId;
  return {};
}

}  // namespace

void MatchReportSummons::Note(MatchReport& report, const GameState& state) {
  // A later state overwrites what an earlier one said about the same summon.
  for (const Pawn& pawn : state.Pawns)
    if (pawn.IsSummon && pawn.SummonOwnerPawnId.value_or(base::Name()))
      report.NotedOwners[pawn.Id] = *pawn.SummonOwnerPawnId;
}

// What states said comes first, then what moments tell, then ids, then who could have done it.
MatchReportSummons::Owners MatchReportSummons::ResolveOwners(const MatchReport& report, Catalogue db) {
  Owners owners = report.NotedOwners;
  for (const MatchMoment& moment : report.Moments) {
    bool isSummoning = moment.Kind == MatchMomentKind::Summon || moment.Kind == MatchMomentKind::Resummon;
    // Owners already known are kept, so among several moments about one summon the first usable
    // one decides.
    if (!isSummoning || !moment.ActorId || !moment.TargetId || owners.Contains(moment.TargetId)) continue;
    const MatchChampionStats* caller = report.FindChampion(moment.ActorId);
    // A caller that is itself a summon or shadow isn't taken, so that the credit doesn't end at
    // another creature; the loop below may still find a champion.
    if (!caller || !IsCreature(*caller)) owners[moment.TargetId] = moment.ActorId;
  }
  for (const MatchChampionStats& line : report.Champions) {
    if (line.IsKing || owners.Contains(line.PawnId)) continue;
    // A shadow carries its caster in its id, which is surer than the guess below: the player's
    // first champion that could have called it.
    base::Name owner = CasterOfShadow(line.PawnId);
    if (!owner && IsSummon(line, owners, db)) owner = FindSummoner(report, line, db);
    if (owner) owners[line.PawnId] = owner;
  }
  return owners;
}

std::vector<MatchReportSummons::AttributedMoment> MatchReportSummons::AttributeMoments(const MatchReport& report,
                                                                                       const Owners& owners) {
  std::vector<AttributedMoment> moments;
  for (const MatchMoment& moment : report.Moments) {
    // Starts as a plain copy, so the list has the same moments in the same order, and those that
    // are no kill by an owned pawn stay as they were.
    AttributedMoment& told = moments.emplace_back(AttributedMoment{moment, {}});
    const base::Name* owner =
        moment.Kind == MatchMomentKind::Kill && moment.ActorId ? owners.Find(moment.ActorId) : nullptr;
    if (!owner) continue;
    const MatchChampionStats* line = report.FindChampion(*owner);
    told.ActorId = *owner;
    if (line) told.ActorPlayerId = line->PlayerId;
    if (line && line->IsKing) told.ActorTemplate = "king";
    else if (line) told.ActorTemplate = line->Template;
    else told.ActorTemplate = MatchReportBuilder::TemplateFromId(*owner, moment.ActorPlayerId.value_or(base::Name()));
    // A shadow's kill is told as its caster's own; only for other creatures is it kept through
    // which one it happened.
    if (!CasterOfShadow(moment.ActorId)) told.ViaSummon = moment.ActorTemplate;
  }
  return moments;
}

std::vector<MatchChampionStats> MatchReportSummons::TeamRows(const MatchReport& report, base::Name playerId,
                                                             const Owners& owners, Catalogue db) {
  std::vector<MatchChampionStats> rows;
  // All rows must be there before anything is added to them, since a summon's line may come before
  // its owner's.
  for (const MatchChampionStats& line : report.Champions)
    if (line.PlayerId == playerId && !IsSummon(line, owners, db)) rows.push_back(line);
  for (const MatchChampionStats& line : report.Champions) {
    const base::Name* owner =
        line.PlayerId == playerId && IsSummon(line, owners, db) ? owners.Find(line.PawnId) : nullptr;
    auto row = owner ? std::ranges::find(rows, *owner, &MatchChampionStats::PawnId) : rows.end();
    // Without a known owner, or if the owner has no row in this team, the summon's counts are left
    // out.
    if (row == rows.end()) continue;
    // Only achievements pass to the owner. With 2 kills of its own and 1 by its summon the row
    // shows 3, but the summon's deaths and lost duels are not added.
    row->Kills += line.Kills;
    row->DuelsWon += line.DuelsWon;
    row->Energy += line.Energy;
    row->Spells += line.Spells;
  }
  return rows;
}

bool MatchReportSummons::IsSummon(const MatchChampionStats& c, const Owners& owners, Catalogue db) {
  // Comes first, so that a king keeps its own row even if a spell or a noted owner would make it a
  // summon.
  if (c.IsKing) return false;
  return IsCreature(c) || owners.Contains(c.PawnId) || IsSummonTemplate(BaseTemplate(c.Template.Text()), db);
}

bool MatchReportSummons::IsSummonTemplate(std::string_view pawnTemplate, Catalogue db) {
  return !pawnTemplate.empty() &&
         std::ranges::any_of(db, [&](const PawnTemplate& champion) { return CanSummon(champion, pawnTemplate); });
}

bool MatchReportSummons::Summons(std::string_view ownerTemplate, std::string_view summonTemplate, Catalogue db) {
  return std::ranges::any_of(db, [&](const PawnTemplate& champion) {
    return MatchReportBuilder::IsTemplateOf(ownerTemplate, champion.Id.Text()) && CanSummon(champion, summonTemplate);
  });
}

// The id player1_wakz_0_shadow_1 gives player1_wakz_0. An id that begins with the marker has no
// caster in front of it and gives an empty name, like one without the marker.
base::Name MatchReportSummons::CasterOfShadow(base::Name pawn) {
  std::size_t at = pawn.Text().find("_shadow_");
  return at == 0 || at == std::string_view::npos ? base::Name() : base::Name(pawn.Text().substr(0, at));
}

// Cuts one number off the end: narkuss_0 becomes narkuss and wolf_1_2 becomes wolf_1, while king
// and dark_wolf stay whole.
std::string_view MatchReportSummons::BaseTemplate(std::string_view pawnTemplate) {
  std::size_t at = pawnTemplate.rfind('_');
  // The last check is needed because all_of holds for an empty rest, which would cut wolf_ down to
  // wolf.
  if (at == 0 || at == std::string_view::npos || at + 1 == pawnTemplate.size()) return pawnTemplate;
  bool isNumbered =
      std::ranges::all_of(pawnTemplate.substr(at + 1), [](char sign) { return sign >= '0' && sign <= '9'; });
  return isNumbered ? pawnTemplate.substr(0, at) : pawnTemplate;
}

}  // namespace core
