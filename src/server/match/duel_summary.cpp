/*
 * Turns a finished duel into the match record and the achievement tally of each player. A
 * DuelCourse gathers the turns, either one by one through Add or all at once through Of, from the
 * stored plans. DuelSummary takes the course over, adds the end of the game, and then answers for
 * one seat at a time.
 */
#include "server/match/duel_summary.h"

#include "base/date.h"
#include "content/catalogues.h"
#include "core/report/match_report_builder.h"
#include "core/rules/turn_resolver.h"

namespace server {
namespace {

std::string ChampionOf(std::string_view pawnTemplate) {
  return std::string(core::AchievementTurnAnalyzer::BaseTemplate(pawnTemplate));
}

}  // namespace

void DuelCourse::Add(const core::GameState& before, const core::TurnResult& turn) {
  core::MatchSummaryTally::RecordTurn(summary, before, turn);
  core::AchievementTurnAnalyzer::RecordTurn(before, turn, tallies);
}

DuelCourse DuelCourse::Of(const Duel& duel) {
  DuelCourse course;
  core::TurnResolver resolver;
  // The turns are resolved again from the start and the plans, each from the state that the one
  // before it left. The course is right only as long as the same state and plans resolve to the
  // same turn.
  core::GameState state = duel.start;
  for (const Plans& plans : duel.turns) {
    core::TurnResult turn = resolver.Resolve(state, plans);
    course.Add(state, turn);
    // Moved out only once Add has read the turn.
    state = std::move(turn.NewState);
  }
  return course;
}

DuelSummary::DuelSummary(const Duel& duel, DuelCourse course, const Outcome& outcome, std::int64_t endedAt)
    : _duel(duel), _outcome(outcome), _endedAt(endedAt), _course(std::move(course)) {
  // The parameter has been moved from, so the end goes into the member. The duel's state has to be
  // the final one by now.
  core::AchievementTurnAnalyzer::RecordGameEnd(duel.state, _course.tallies);
}

core::MatchRecord DuelSummary::RecordOf(const Seat& seat) const {
  // Told by address: the seat has to be one of the duel's own, since a copy of the first would
  // pass for the second and get itself as opponent.
  bool isFirst = &seat == &_duel.seats[0];
  const Seat& opponent = _duel.seats[isFirst ? 1 : 0];
  core::MatchType type = _duel.state.MatchType;
  if (opponent.bot && type == core::MatchType::Ranked) type = core::MatchType::Friendly;  // no rating was at stake
  core::MatchRecord record{.GameId = _duel.id,
                           .UserId = seat.userId,
                           .OpponentId = opponent.userId,
                           .OpponentName = opponent.look.username,
                           .WinnerId = _outcome.winnerId,
                           .ForfeiterId = _outcome.forfeiterId,
                           .MapId = _duel.start.MapId.String(),
                           .StartedAt = base::IsoText(_duel.startedAt),
                           .EndedAt = base::IsoText(_endedAt),
                           .TurnCount = static_cast<int>(_duel.turns.size()),
                           .IsPlayer1 = isFirst,
                           .MyPawns = ChampionNamesOf(seat),
                           .OpponentPawns = ChampionNamesOf(opponent),
                           .MatchType = std::string(base::NameOf(type)),
                           .TournamentId = _duel.state.TournamentId.value_or(base::Name()).String(),
                           .VsBot = opponent.bot.has_value()};
  AddCourse(record);
  return record;
}

void DuelSummary::AddCourse(core::MatchRecord& record) const {
  base::Name me = record.UserId;
  const core::MatchSummaryTally& summary = _course.summary;
  for (const auto& [id, pawn] : summary.Pawns) {
    bool isMine = pawn.PlayerId == me;
    record.PawnStats.push_back(
        {ChampionOf(pawn.Template.Text()), isMine, pawn.Kills, pawn.Deaths, pawn.Lv2Order, pawn.Lv3Order});
    (isMine ? record.MyKills : record.OpponentKills) += pawn.Kills;
  }
  // The lead is counted for PlayerA and turned round for the other: 2.5 becomes -2.5. Subtracting
  // from 0 keeps an even score at 0, where a minus sign would make it -0.
  for (float lead : summary.Momentum) record.Momentum.push_back(summary.PlayerA == me ? lead : 0 - lead);
  for (const core::MatchSummaryMoment& moment : summary.Moments)
    record.Moments.push_back({moment.Turn, moment.Kind, ChampionOf(moment.Actor.Text()), moment.ActorPlayerId == me,
                              ChampionOf(moment.Target.Text()), moment.TargetPlayerId == me, moment.Level});
}

std::vector<std::string> DuelSummary::ChampionsOf(const Seat& seat) const {
  std::vector<std::string> champions;
  // Read from the start and not from the present state, so it doesn't matter what became of a pawn
  // in the duel.
  for (const core::Pawn& pawn : _duel.start.Pawns)
    if (pawn.PlayerId.Text() == seat.userId && !pawn.IsKing)
      champions.push_back(ChampionOf(core::MatchReportBuilder::TemplateOf(pawn)));
  return champions;
}

std::vector<std::string> DuelSummary::ChampionNamesOf(const Seat& seat) const {
  std::vector<std::string> names;
  // An id without a champion in the catalogue is left out, so there may be fewer names than ids.
  for (const std::string& id : ChampionsOf(seat))
    if (const content::PawnSO* champion = content::Get().pawns.GetPawnById(id)) names.push_back(champion->displayName);
  return names;
}

core::AchievementTally DuelSummary::TallyOf(const Seat& seat) const {
  const core::AchievementTally* tally = _course.tallies.Find(base::Name(seat.userId));
  return tally ? *tally : core::AchievementTally();
}

}  // namespace server
