/*
 * Lays out an elimination tree as a flat list of matches that are linked by text: "W:U1-2" means
 * the winner of match U1-2, "L:U1-2" its loser. `DrawBracket` adds all rounds at once, though
 * players are known for the first round alone. Later seats are filled by following the links with
 * `WhoComesFrom`. Matches are added after those that feed them, and their waves rise in the same
 * way, which the code that seats and ranks players relies on.
 */
#include "server/tournaments/course.h"

#include <bit>

#include "base/text.h"

namespace server {
namespace {

std::string IdOf(char tree, int round, int index) { return base::Format("{0}{1}-{2}", tree, round, index); }
std::string WinnerOf(char tree, int round, int index) { return "W:" + IdOf(tree, round, index); }
std::string LoserOf(int round, int index) { return "L:" + IdOf('U', round, index); }

// 1 8 4 5 2 7 3 6: the best meet as late as can be.
std::vector<int> SeedsInOrder(int size) {
  std::vector<int> order{1};
  // Each turn doubles the list and gives every seed the opponent with whom it adds up to the new
  // size plus one: 1, then 1 2, then 1 4 2 3, then 1 8 4 5 2 7 3 6. The size has to be a power of
  // two, or the list grows past it.
  while (std::ssize(order) < size) {
    std::vector<int> wider;
    for (int seed : order) wider.insert(wider.end(), {seed, 2 * static_cast<int>(order.size()) + 1 - seed});
    order = std::move(wider);
  }
  return order;
}

class Drawing {
 public:
  Drawing(Tournament& tournament, int size)
      : _tournament(tournament),
        _bo(tournament.terms.bo),
        _size(size),
        _wavesBefore(tournament.matches.empty() ? 0 : tournament.matches.back().wave) {}

  // Seats beyond the number of players go to `nobody`. With six players in a tree of eight the
  // pairs are 1-8, 4-5, 2-7 and 3-6, so seeds 1 and 2 have a bye.
  void FirstRound(const std::vector<UserId>& seeded) {
    auto holder = [&](int seed) { return seed <= std::ssize(seeded) ? seeded[seed - 1] : nobody; };
    std::vector<int> seeds = SeedsInOrder(_size);
    for (int i = 1; i <= _size / 2; ++i) {
      Pairing& match = AddUpper(1, i);
      match.p1 = holder(seeds[2 * i - 2]);
      match.p2 = holder(seeds[2 * i - 1]);
    }
  }

  void UpperRound(int round) {
    for (int i = 1; i <= _size >> round; ++i)
      Feed(AddUpper(round, i), WinnerOf('U', round - 1, 2 * i - 1), WinnerOf('U', round - 1, 2 * i));
  }

  // In even rounds those who have just fallen come in, from the other end, so that they meet somebody new.
  void LowerRound(int round) {
    // In a tree of eight, rounds 1 to 4 have 2, 2, 1 and 1 matches. Round 2 takes in the losers of
    // upper round 2, and round 4 those of upper round 3; odd rounds after the first halve the
    // field.
    int count = _size >> ((round + 1) / 2 + 1);
    for (int i = 1; i <= count; ++i) {
      Pairing& match = Add(IdOf('L', round, i), "lower", round, i, round + 1,
                           round == _tournament.lowerRounds ? _bo.lowerFinal : _bo.lower);
      if (round == 1) Feed(match, LoserOf(1, 2 * i - 1), LoserOf(1, 2 * i));
      else if (round % 2 == 0) Feed(match, WinnerOf('L', round - 1, i), LoserOf(round / 2 + 1, count + 1 - i));
      else Feed(match, WinnerOf('L', round - 1, 2 * i - 1), WinnerOf('L', round - 1, 2 * i));
    }
  }

  // The unbeaten player has to be p1 of F1 and the one from the lower tree p2: whether F2 is
  // needed is judged by that.
  void GrandFinal() {
    int last = _tournament.lowerRounds;
    Feed(Add("F1", "final", 1, 1, last + 2, _bo.grandFinal), WinnerOf('U', _tournament.upperRounds, 1),
         WinnerOf('L', last, 1));
    Feed(Add("F2", "final2", 2, 1, last + 3, _bo.grandFinal), "W:F1", "L:F1");
  }

 private:
  Pairing& AddUpper(int round, int index) {
    bool isDouble = _tournament.lowerRounds > 0;
    int toGo = _tournament.upperRounds - round;
    // With three upper rounds the lengths are those of `upper`, `semiFinal` and then `upperFinal`,
    // or `grandFinal` if there is no lower tree.
    int bo = toGo > 1 ? _bo.upper : toGo == 1 ? _bo.semiFinal : isDouble ? _bo.upperFinal : _bo.grandFinal;
    // Upper rounds leave room for the lower ones between them. In a tree of eight, U1 to U3 have
    // waves 1, 2 and 4, L1 to L4 have 2 to 5, and the finals 6 and 7.
    return Add(IdOf('U', round, index), "upper", round, index, isDouble && round > 1 ? 2 * (round - 1) : round, bo);
  }

  // Finish with the returned match before adding another, which may move those in the list.
  Pairing& Add(std::string id, std::string stage, int round, int index, int wave, int bo) {
    return _tournament.matches.emplace_back(Pairing{.matchId = std::move(id),
                                                    .stage = std::move(stage),
                                                    .round = round,
                                                    .index = index,
                                                    .wave = _wavesBefore + wave,
                                                    .bo = std::max(bo, 1),
                                                    .status = "pending"});
  }

  static void Feed(Pairing& match, std::string first, std::string second) {
    match.p1From = std::move(first);
    match.p2From = std::move(second);
  }

  Tournament& _tournament;
  const net::TournamentBoInfo& _bo;
  // Waves go on from the last match that is there: after a group stage that ended with wave 3, the
  // tree begins with wave 4.
  int _size, _wavesBefore;
};

}  // namespace

void DrawBracket(Tournament& tournament, const std::vector<UserId>& seeded) {
  // Five players make a tree of eight; none or one still make a tree of two.
  std::size_t size = std::bit_ceil(std::max<std::size_t>(seeded.size(), 2));
  tournament.upperRounds = std::countr_zero(size);
  // With a single upper round this is 0 even if a loser bracket is wanted, so two players meet in
  // one final. `Drawing` reads both round counts, so they are set before it draws.
  tournament.lowerRounds = tournament.terms.loserBracket ? 2 * (tournament.upperRounds - 1) : 0;
  Drawing drawing(tournament, static_cast<int>(size));
  drawing.FirstRound(seeded);
  for (int round = 2; round <= tournament.upperRounds; ++round) drawing.UpperRound(round);
  for (int round = 1; round <= tournament.lowerRounds; ++round) drawing.LowerRound(round);
  if (tournament.lowerRounds > 0) drawing.GrandFinal();
}

// Cuts off "W:" or "L:" to get the match id.
const Pairing* SourceOf(const Tournament& tournament, const std::string& origin) {
  return origin.empty() ? nullptr : tournament.FindMatch(std::string_view(origin).substr(2));
}

// Of a match that both missed, nobody goes on.
UserId WhoComesFrom(const Tournament& tournament, const std::string& origin) {
  const Pairing* source = SourceOf(tournament, origin);
  // Empty and `nobody` differ: empty keeps the next match waiting, `nobody` gives its opponent a
  // bye. The loser of a bye is `nobody` too, so byes carry on into the lower tree.
  if (!source || !IsDone(*source)) return {};
  if (source->winnerId.empty()) return nobody;
  return origin.starts_with('W') ? source->winnerId : OpponentIn(*source, source->winnerId);
}

}  // namespace server
