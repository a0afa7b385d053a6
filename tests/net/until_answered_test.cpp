/*
 * Plays a server that answers, fails, ignores or is gone, and checks which votes a
 * net::UntilAnswered list sends again and when it lets go of them. Send hands a vote to the list,
 * whose send callback appends it to a text; Heard takes that text and empties it, so each check
 * sees what went out since the last call. Break, ComeBack and Wait move the connection and the
 * time between these steps.
 */
#include "net/connection/until_answered.h"

#include <unistd.h>

#include "client.h"

namespace {

struct Vote {
  std::string id;
  int stars = 0;
  std::string userId;
  FIELDS(Vote, id, stars, userId)
};

using Votes = net::UntilAnswered<Vote>;

struct Voter : Client {
  explicit Voter(std::string_view storedAs = {}) { Restart(storedAs); }
  void Restart(std::string_view storedAs = {}) {
    // emplace destroys the old list before it builds the new one, so a vote survives Restart only
    // through the settings, under storedAs. isSame compares ids alone: a vote with other stars
    // replaces the waiting one.
    votes.emplace(network->sender, Votes::Kind{.send = [this](const Vote& vote) { Put(vote); },
                                               .isSame = [](auto& one, auto& other) { return one.id == other.id; },
                                               .storedAs = storedAs,
                                               .needsPlayer = false});
  }
  void Put(const Vote& vote) { heard += vote.id + std::to_string(vote.stars) + " "; }
  std::string Heard() { return std::exchange(heard, ""); }
  bool Answer(std::string_view id) {
    return votes->TakeAnswer([id](const Vote& vote) { return vote.id == id; }).has_value();
  }

  std::string heard;  // by the server
  std::optional<Votes> votes;
};

}  // namespace

TEST_CASE("a deed goes out with every new connection until it is answered") {
  Voter ann;
  ann.votes->Send({"a", 1});
  ann.votes->Send({"b", 2});
  CHECK(ann.Heard() == "a1 b2 ");
  CHECK(ann.Answer("b"));
  CHECK_FALSE(ann.Answer("b"));
  ann.Break();
  ann.votes->Send({"c", 3});
  CHECK(ann.Heard() == "");
  ann.ComeBack();
  CHECK(ann.Heard() == "a1 c3 ");
  // A failure is no answer: "a" stays in the list and goes out once more below.
  ann.votes->TakeFailure([](const Vote& vote) { return vote.id == "a"; });
  CHECK(ann.Answer("c"));
  ann.Break();
  ann.ComeBack();
  CHECK(ann.Heard() == "a1 ");
}

TEST_CASE("the answer to an earlier version leaves the later one waiting") {
  Voter ann;
  ann.votes->Send({"a", 1});
  ann.votes->Send({"a", 2});
  // Two sends bring two answers. The first belongs to the vote with 1 star, which has been
  // replaced, so nothing is taken; the second belongs to the one with 2.
  CHECK_FALSE(ann.Answer("a"));
  CHECK(ann.votes->Own().size() == 1);
  CHECK(ann.Answer("a"));
  CHECK(ann.votes->Own().empty());
}

TEST_CASE("what outlives the program waits for its player") {
  Voter ann("quenvale.unsent_votes");
  ann.signIn.user = "";
  ann.votes->Send({"a", 1});  // whoever signs in next
  ann.signIn.user = "me";
  ann.Break();
  ann.ComeBack();
  ann.votes->Send({"b", 2});
  ann.Heard();
  ann.Restart("quenvale.unsent_votes");

  // Both votes belong to "me" by now, so another player neither sends nor sees them, and they stay
  // stored.
  ann.signIn.user = "somebody";
  ann.Break();
  ann.ComeBack();
  CHECK(ann.Heard() == "");
  CHECK(ann.votes->Own().empty());

  ann.signIn.user = "me";
  ann.Break();
  ann.ComeBack();
  CHECK(ann.Heard() == "a1 b2 ");
  CHECK(ann.Answer("a"));
  CHECK(ann.Answer("b"));
  CHECK_FALSE(ann.settings.Has("quenvale.unsent_votes"));
}

TEST_CASE("a deed that a living server ignores is tried once more, then given up") {
  Voter ann;
  std::string ignored;
  ann.votes.emplace(ann.network->sender, Votes::Kind{.send = [&](const Vote& vote) { ann.Put(vote); },
                                                     .ignored = [&](const Vote& vote) { ignored += vote.id; }});
  ann.votes->Send({"a", 1});
  // Counted from the send, the server speaks at 3, the second try comes between 9 and 11, the
  // server speaks again at 11, and the vote is given up between 18 and 22.
  ann.Wait(3);
  ann.Hear(R"({"type": "onlineCount"})");
  ann.Wait(6);
  CHECK(ann.Heard() == "a1 ");
  ann.Wait(2);
  CHECK(ann.Heard() == "a1 ");
  ann.Hear(R"({"type": "onlineCount"})");
  ann.Wait(7);
  CHECK(ignored == "");
  ann.Wait(4);
  CHECK(ignored == "a");
  CHECK(ann.votes->Own().empty());

  ann.votes->Send({"b", 1});  // nobody is there
  ann.Wait(9);
  CHECK(ann.votes->Own().size() == 1);
}

TEST_CASE("a list that was stored in a record is still read") {
  Client client;
  client.settings.SetText("quenvale.unsent_votes", R"({"entries":[{"id":"a","stars":3,"userId":"me"}]})");
  CHECK(base::LoadStoredList<Vote>("quenvale.unsent_votes", client.settings).size() == 1);
}
