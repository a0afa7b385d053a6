/*
 * Stores finished duels as their start and their plans, and gives them out again. KeepReplay plays
 * the turns once more for a hash of the end; ReplayMessage repeats that and refuses a replay whose
 * hash has changed.
 */
#include "server/match/replays.h"

#include "base/encoding.h"
#include "core/rules/turn_resolver.h"
#include "net/wire/match_records.h"
#include "net/wire/replay_payload.h"
#include "server/pool/crypto.h"
#include "server/store.h"

namespace server {
namespace {

constexpr int kept = 200;
constexpr std::size_t longest = 200;  // turns: whoever asks for a replay has the server play it again

struct Replay {
  core::GameState start;
  std::vector<Plans> turns;
  std::string end;  // the hash of the state that it comes to
  std::optional<core::TiebreakInfo> tiebreak;
  FIELDS(Replay, start, turns, end, tiebreak)
};

// The hash is taken of the state's JSON, so a change in how states are written makes older replays
// outdated just as a change of the rules does.
std::string EndOf(const Replay& replay) {
  core::TurnResolver resolver;
  core::GameState state = replay.start;
  for (const Plans& plans : replay.turns) state = resolver.Resolve(state, plans).NewState;
  return base::Base64(Sha256(base::WriteJson(state)));
}

}  // namespace

void KeepReplay(Store& store, const Duel& duel) {
  if (duel.turns.size() > longest) return;
  Replay replay{duel.start, duel.turns, {}, duel.tiebreak};
  // Played again rather than taken from duel.state, so that both hashes compared later are made in
  // the same way.
  replay.end = EndOf(replay);
  store.Save("replay", duel.id, replay);
  store.KeepNewest("replay", kept);
}

net::Letter ReplayMessage(Store& store, const std::string& gameId) {
  auto replay = store.Load<Replay>("replay", gameId);
  if (!replay) return net::ReplayData{.error = "not_found"};
  if (EndOf(*replay) != replay->end) return net::ReplayData{.error = "outdated"};
  return {net::ReplayData::type, net::ReplayPayload{gameId, replay->start, replay->turns, replay->tiebreak}.Write()};
}

}  // namespace server
