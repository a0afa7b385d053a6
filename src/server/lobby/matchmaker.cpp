/*
 * Queues lobbies that want a match, groups those that fit one table, and starts the match once
 * everyone in the group has accepted. Start, Tick and the timers lead to MatchAll, which lets
 * Gather propose a party; Answer then leads to Begin, or to CallOff when somebody refuses. All of
 * it hangs on the list of searches: a search with a proposal is waiting for answers and is passed
 * over by the matching, and searches that share one proposal form its party.
 */
#include "server/lobby/matchmaker.h"

#include "net/wire/lobby_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/data.h"

namespace server {
namespace {

bool Has(const std::vector<std::string>& ids, const std::string& id) { return std::ranges::find(ids, id) != ids.end(); }

}  // namespace

Matchmaker::Matchmaker(const Lobbies::Parts& parts, Lobbies& lobbies) : _parts(parts), _lobbies(lobbies) {
  // A lobby that is upset leaves the queue, or refuses the match it has been offered.
  lobbies.upset.Connect([this](Lobby& lobby) { Stop(lobby); });
}

Matchmaker::Search* Matchmaker::Find(const Lobby& lobby) {
  auto found = std::ranges::find(_searches, &lobby, &Search::lobby);
  return found == _searches.end() ? nullptr : &*found;
}

// A proposal keeps no list of its lobbies; its party is whichever searches still point to it.
// These pointers survive the removal of other searches from the list, but not the Drop of their
// own lobby.
Matchmaker::Party Matchmaker::PartyOf(const Proposal& proposal) {
  Party party;
  for (Search& search : _searches)
    if (search.proposal.get() == &proposal) party.push_back(&search);
  return party;
}

int Matchmaker::PatienceOf(const Lobby& lobby) const {
  return lobby.terms.IsVersus() ? _parts.waits.versusGathering : _parts.waits.botForLonely;
}

// --- searching --------------------------------------------------------------------------------------

void Matchmaker::Start(Lobby& lobby, const Mood& mood) {
  lobby.isSearching = true;
  lobby.isStartPending = false;
  Search& search = _searches.emplace_back(Search{&lobby, mood, _parts.clock.Now()});
  // Only wakes the matching: Gather reckons the wait itself from since. Without it a lonely lobby
  // would get its bot no sooner than something else set off the matching.
  search.patience = _parts.clock.In(PatienceOf(lobby), [this] { MatchAll(); });
  Listen(search);
  _lobbies.TellUpdate(lobby);
  MatchAll();
}

void Matchmaker::Listen(Search& search) {
  search.silence = _parts.clock.In(_parts.waits.searchSilence, [this, lobby = search.lobby] {
    Drop(*lobby);
    _lobbies.TellUpdate(*lobby);
  });
}

void Matchmaker::Tick(const Lobby& lobby, const Mood& mood) {
  Search* search = Find(lobby);
  // A late tick must not start the silence timer again that Propose has stopped.
  if (!search || search->proposal) return;
  search->mood = mood;
  Listen(*search);
  MatchAll();
}

void Matchmaker::Stop(Lobby& lobby) {
  Search* search = Find(lobby);
  if (search && search->proposal) CallOff(search->proposal, [&](Lobby& other) { return &other == &lobby; });
  else Drop(lobby);
}

void Matchmaker::Drop(Lobby& lobby) {
  lobby.isSearching = false;
  _searches.remove_if([&](const Search& search) { return search.lobby == &lobby; });
}

// --- finding ----------------------------------------------------------------------------------------

void Matchmaker::MatchAll() {
  for (Search& search : _searches)
    if (!search.proposal) Gather(search);
}

// A full table plays at once. Who has waited long enough plays with those that are there, or with a bot.
void Matchmaker::Gather(Search& oldest) {
  const LobbyTerms& terms = oldest.lobby->terms;
  Party party{&oldest};
  int seated = oldest.lobby->Size();
  for (Search& other : _searches) {
    if (&other == &oldest || other.proposal || other.lobby->terms.gameMode != terms.gameMode) continue;
    // A lobby is never split, and one that is too big doesn't end the round: with four seats and
    // an oldest lobby of three, a lobby of two is skipped and a later one of one fills the table.
    if (seated + other.lobby->Size() > terms.Seats()) continue;
    party.push_back(&other);
    seated += other.lobby->Size();
  }
  bool hasWaited = _parts.clock.Now() - oldest.since >= PatienceOf(*oldest.lobby);
  if (seated == terms.Seats() || (hasWaited && seated > 1)) Propose(party, 0);
  else if (hasWaited && oldest.mood.allowBot && oldest.mood.activity == "idle") Propose(party, 1);
}

void Matchmaker::CallBot(const Lobby& lobby) {
  Search* search = Find(lobby);
  if (!search || search->proposal) throw Ignored("the lobby isn't searching");
  Propose({search}, 1);
}

void Matchmaker::Propose(const Party& party, int bots) {
  auto proposal = std::make_shared<Proposal>();
  for (Search* search : party) {
    search->proposal = proposal;
    search->silence.Stop();  // clients don't tick while they are asked
    for (const Lobby::Member& member : search->lobby->members) proposal->playerIds.push_back(member.userId);
  }
  // Bots count as players who have accepted, or the sizes compared in Answer would never meet: one
  // player and one bot give two ids and one acceptance, so the player's own completes it.
  proposal->bots = bots;
  while (bots-- > 0) proposal->accepted.push_back(proposal->playerIds.emplace_back(base::NewUuid()));
  proposal->deadline = _parts.clock.Now() + _parts.waits.acceptance;
  // The proposal owns this timer, so a shared pointer in here would keep the proposal alive
  // through itself.
  proposal->timer = _parts.clock.In(_parts.waits.acceptance, [this, weak = std::weak_ptr(proposal)] {
    std::shared_ptr<Proposal> late = weak.lock();
    auto isSilent = [&](const Lobby::Member& member) { return !Has(late->accepted, member.userId); };
    CallOff(late, [&](Lobby& lobby) { return std::ranges::any_of(lobby.members, isSilent); });
  });
  TellProposal<net::MatchFound>(*proposal);
}

template <class Message>
void Matchmaker::TellProposal(const Proposal& proposal) {
  Message message;
  message.playerIds = proposal.playerIds;
  message.acceptedUserIds = proposal.accepted;
  message.declinedUserIds = proposal.declined;
  message.deadlineUnixMs = _parts.clock.Told(proposal.deadline);
  message.serverNowUtc = _parts.clock.Told(_parts.clock.Now());
  for (Search* search : PartyOf(proposal)) {
    message.lobbyId = search->lobby->id;
    _lobbies.Tell(*search->lobby, message);
  }
}

// --- accepting --------------------------------------------------------------------------------------

void Matchmaker::Answer(const UserId& userId, bool accepts) {
  Lobby* lobby = _lobbies.Of(userId);
  Search* search = lobby ? Find(*lobby) : nullptr;
  if (!search || !search->proposal) throw Ignored("no match waits for the player's answer");
  std::shared_ptr<Proposal> proposal = search->proposal;
  // An answer given twice counts once, since the start of the match depends on the number of
  // acceptances.
  std::erase(proposal->accepted, userId);
  (accepts ? proposal->accepted : proposal->declined).push_back(userId);
  TellProposal<net::MatchAcceptanceUpdate>(*proposal);
  if (!accepts) Stop(*lobby);
  else if (proposal->accepted.size() == proposal->playerIds.size()) Begin(proposal);
}

// Dropping the searches gives up their shares in the proposal and ends the party's pointers, hence
// the share held here and the lobbies copied out first.
void Matchmaker::Begin(std::shared_ptr<Proposal> proposal) {
  std::vector<Lobby*> lobbies;
  for (Search* search : PartyOf(*proposal)) lobbies.push_back(search->lobby);
  for (Lobby* lobby : lobbies) Drop(*lobby);
  _lobbies.StartMatch(lobbies, proposal->bots,
                      {.type = core::MatchType::Ranked, .draft = Matches::DraftKind::BansAndPicks});
}

// The others keep their places in the queue.
void Matchmaker::CallOff(std::shared_ptr<Proposal> proposal, const std::function<bool(Lobby&)>& refuses) {
  proposal->timer.Stop();
  for (Search* search : PartyOf(*proposal)) {
    Lobby& lobby = *search->lobby;
    bool isOut = refuses(lobby);
    // Freed before MatchAll below, which passes over searches with a proposal. Since is left as it
    // was, so a lobby whose patience had run out may be matched again at once.
    search->proposal.reset();
    if (isOut) Drop(lobby);
    else Listen(*search);
    if (!lobby.Size()) continue;
    if (isOut) _lobbies.Tell(lobby, net::MatchDeclined{_lobbies.Told(lobby)});
    else _lobbies.Tell(lobby, net::MatchmakingResumed{_lobbies.Told(lobby)});
  }
  MatchAll();
}

}  // namespace server
