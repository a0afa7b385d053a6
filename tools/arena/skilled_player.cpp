/*
 * Picks a plan by making random ones for both sides, resolving them against each other and judging
 * the positions that follow. Think narrows both sides to good plans, fills a table of their values
 * and draws from a mixture that is hard to exploit. The other two ways test plans against an
 * opponent who does nothing and take the best. They start from Look, so the player knows no more
 * than its view shows. The calls share the random source, the resolver and one result, so a player
 * can't think twice at the same time.
 */
#include "skilled_player.h"

#include <numeric>

#include "core/rules/planned_turn.h"
#include "plan_maker.h"

namespace arena {
namespace {

using namespace core;

// A side gets up to 41 plans with the empty one, keeps 12 and adds up to 6 that answer the other
// side's best. The table in Think then has at most 18 * 18 = 324 turns to resolve.
constexpr int plansOfASide = 40;
constexpr std::size_t keptPlans = 12;

// One side of a game in which both choose at once. It learns what it should have played, and its choices over all
// rounds approach a mixture that no reply can exploit.
class Learner {
 public:
  explicit Learner(std::size_t choices) : _regrets(choices), _sum(choices), _mixture(choices) { Mix(); }
  const std::vector<double>& Mixture() const { return _mixture; }
  const std::vector<double>& Sum() const { return _sum; }

  void Learn(const std::vector<double>& values, double weight) {
    double got = std::inner_product(values.begin(), values.end(), _mixture.begin(), 0.0);
    for (std::size_t i = 0; i < values.size(); ++i) {
      // Regret is how much better a choice would have done than the mixture did, and it's cut off
      // at zero. Values of 1 and -1 under an even mixture give regrets of 1 and 0, so the next
      // mixture plays the first choice alone.
      _regrets[i] = std::max(0.0, _regrets[i] + values[i] - got);
      // This adds the mixture that was just played, so it has to come before Mix replaces it.
      _sum[i] += _mixture[i] * weight;
    }
    Mix();
  }

 private:
  void Mix() {
    double sum = std::accumulate(_regrets.begin(), _regrets.end(), 0.0);
    // Without regrets, as at the start, the choices are equally likely.
    for (std::size_t i = 0; i < _mixture.size(); ++i)
      _mixture[i] = sum > 0 ? _regrets[i] / sum : 1.0 / static_cast<double>(_mixture.size());
  }
  std::vector<double> _regrets, _sum, _mixture;
};

}  // namespace

SkilledPlayer::SkilledPlayer(base::Random random) : _random(random) {
  // Judge reads nothing but the new state, so the resolver is spared the paths and events.
  _resolver.WantsPaths = false;
  _resolver.Wanted = EventKinds::None();
}

SkilledPlayer::Seats SkilledPlayer::Look(const GameState& state, base::Name playerId) {
  Seats seats{GameStateFilter::FilterForObserver(state, playerId), playerId, {}};
  for (const Player& player : state.Players)
    if (player.Id != playerId) seats.other = player.Id;
  // Distances are measured to enemies later on, so a living pawn without a position is put in the
  // middle of the board.
  for (Pawn& pawn : seats.view.Pawns)
    if (pawn.IsAlive && pawn.Position.IsNone()) pawn.Position = {state.Width() / 2, state.Height() / 2};  // unseen
  return seats;
}

PlayerActions SkilledPlayer::Think(const GameState& state, base::Name playerId) {
  Seats seats = Look(state, playerId);
  Plans all = MakePlans(seats, seats.own, plansOfASide), allReplies = MakePlans(seats, seats.other, plansOfASide);
  Plans plans = ChooseBest(seats, all, allReplies, keptPlans), replies = ChooseBest(seats, allReplies, all, keptPlans);
  auto add = [](Plans& to, Plans more) { std::ranges::move(more, std::back_inserter(to)); };
  add(plans, ChooseBest(seats, all, replies, keptPlans / 2));  // best against good replies
  add(replies, ChooseBest(seats, allReplies, plans, keptPlans / 2));

  std::vector<std::vector<double>> values(plans.size());
  for (std::size_t i = 0; i < plans.size(); ++i)
    for (const PlayerActions& reply : replies) values[i].push_back(Judge(seats, plans[i], reply));
  return plans[Mix(values)];
}

PlayerActions SkilledPlayer::ThinkCarelessly(const GameState& state, base::Name playerId) {
  Seats seats = Look(state, playerId);
  // The six samples in ChooseBest all meet this one empty reply.
  return ChooseBest(seats, MakePlans(seats, playerId, 3 * plansOfASide), {{seats.other, {}}}, 1)[0];
}

PlayerActions SkilledPlayer::ThinkByRecipe(const GameState& state, base::Name playerId) {
  constexpr int plansOfRecipe = 300;
  Seats seats = Look(state, playerId);
  Plans plans = MakePlans(seats, playerId, plansOfRecipe), moving;
  base::Name king = seats.view.GetKing(playerId)->Id;
  std::ranges::copy_if(plans, std::back_inserter(moving),
                       [king](const PlayerActions& plan) { return FindMove(plan.Actions, king) != nullptr; });
  // Plans that move the king are preferred. If there are none the whole list is used, so there is
  // a first element to take.
  return ChooseBest(seats, moving.empty() ? plans : moving, {{seats.other, {}}}, 1)[0];
}

SkilledPlayer::Plans SkilledPlayer::MakePlans(const Seats& seats, base::Name playerId, int count) {
  PlanMaker maker(seats.view, playerId, _random);
  // The empty plan leads the list, so it holds something to choose even if the validator turns
  // down the others. The limit on tries ends the loop when few plans pass.
  Plans plans{{playerId, {}}};
  for (int tries = 0; tries < 3 * count && std::ssize(plans) <= count; ++tries) {
    PlayerActions plan = maker.Make();
    if (_validator.ValidateActions(seats.view, plan)) plans.push_back(std::move(plan));
  }
  return plans;
}

double SkilledPlayer::Judge(const Seats& seats, const PlayerActions& plan, const PlayerActions& reply) {
  std::array<PlayerActions, 2> both{plan, reply};
  // The plans are put in the order of the state's players, whichever side is being judged.
  if (plan.PlayerId != seats.view.Players[0].Id) std::swap(both[0], both[1]);
  _resolver.Resolve(seats.view, both, _result);
  return _judge.ValueFor(plan.PlayerId, reply.PlayerId, _result.NewState);
}

// Those that do well against a few of the replies, and best against one of them.
SkilledPlayer::Plans SkilledPlayer::ChooseBest(const Seats& seats, const Plans& plans, const Plans& replies,
                                               std::size_t count) {
  constexpr int samples = 6;
  std::vector<const PlayerActions*> met;
  // The same replies meet all the plans, which makes their sums comparable. One reply may be drawn
  // more than once.
  for (int i = 0; i < samples; ++i) met.push_back(&_random.Pick(replies));
  std::vector<std::pair<double, std::size_t>> ranking;
  for (std::size_t i = 0; i < plans.size(); ++i) {
    double sum = 0, best = -PositionJudge::win;
    for (const PlayerActions* reply : met) {
      double value = Judge(seats, plans[i], *reply);
      sum += value;
      best = std::max(best, value);
    }
    // The score is negated so that an ascending sort puts the best first, and equal scores keep
    // the order of the plans. An average of 10 with a best of 40 scores 10 + 6 = 16 and is stored
    // as -16.
    ranking.push_back({-(sum / samples + 0.15 * best), i});
  }
  std::ranges::sort(ranking);
  ranking.resize(std::min(ranking.size(), count));
  Plans chosen;
  for (const auto& [value, i] : ranking) chosen.push_back(plans[i]);
  return chosen;
}

std::size_t SkilledPlayer::Mix(const std::vector<std::vector<double>>& values) {
  constexpr int rounds = 300;
  // The table needs at least one row and one column, which the empty plans see to.
  std::size_t rows = values.size(), columns = values[0].size();
  Learner own(rows), other(columns);
  for (int round = 0; round < rounds; ++round) {
    std::vector<double> ownValues(rows), otherValues(columns);
    for (std::size_t i = 0; i < rows; ++i)
      for (std::size_t j = 0; j < columns; ++j) {
        ownValues[i] += values[i][j] * other.Mixture()[j];
        // What one side gains the other loses, so the same value is subtracted here.
        otherValues[j] -= values[i][j] * own.Mixture()[i];
      }
    // Both sides learn after both value lists are done, so each answers the mixture of the same
    // round. The round is the weight: later mixtures count more, and the even one of round 0 not
    // at all.
    own.Learn(ownValues, round);
    other.Learn(otherValues, round);
  }
  // The draw follows the sums over the rounds, not the last mixture. With sums of 6, 3 and 1 and a
  // draw of 0.7, left starts at 7, falls to 1 and then to -2, and the second plan is chosen. The
  // bound on chosen catches what rounding may leave over.
  double left = _random.Real() * std::accumulate(own.Sum().begin(), own.Sum().end(), 0.0);
  std::size_t chosen = 0;
  while (chosen + 1 < rows && (left -= own.Sum()[chosen]) > 0) ++chosen;
  return chosen;
}

}  // namespace arena
