/*
 * Turns a replay message into a `ReplayPayload` and back. `Parse` goes through `Read`, which looks
 * for a refusal, then reads the start state, the turns and the tiebreak, and stops at the first
 * problem. These parts are JSON texts inside the JSON, so each is parsed a second time, and
 * `Write` packs them the same way.
 */
#include "net/wire/replay_payload.h"

#include "core/model/bounds.h"

namespace net {
namespace {

using base::Json;
using Error = std::optional<std::string>;

// Records that travel as texts of their own.
template <class Record>
Error ReadText(const Json& from, Record& record) {
  if (!from.IsText()) return "wants a text";
  std::string error;
  auto json = Json::Parse(from.Text(), &error);
  return json ? core::ReadChecked(*json, record) : Error(error);
}

Error ReadTurn(const Json& from, std::vector<core::PlayerActions>& turn) {
  // A turn without plans is valid and stays an empty list, so later turns keep their numbers.
  if (!from.Exists() || from.IsNull() || (from.IsText() && from.Text().empty())) return std::nullopt;
  if (!from.IsText()) return "wants a text";
  std::string error;
  auto plans = Json::Parse(from.Text(), &error);
  if (!plans) return error;
  // Null plans are skipped, so [null, plan] gives one entry and positions aren't those of the
  // message.
  for (const Json& plan : plans->Items())
    if (!plan.IsNull())
      if (Error problem = core::ReadChecked(plan, turn.emplace_back())) return problem;
  return std::nullopt;
}

}  // namespace

std::optional<ReplayPayload> ReplayPayload::Parse(std::string_view json, Error& error) {
  std::string problem;
  // Empty input becomes an empty object, so it ends in "Replay vide" instead of a parser's error.
  auto message = Json::Parse(json.empty() ? "{}" : json, &problem);
  if (message) return Read(*message, error);
  error = std::move(problem);
  return std::nullopt;
}

std::optional<ReplayPayload> ReplayPayload::Read(const Json& message, Error& error) {
  auto refuse = [&](Error why) {
    error = std::move(why);
    return std::nullopt;
  };
  error.reset();
  // The key alone refuses the replay: with a null there is no payload and `error` stays empty.
  if (const Json& refusal = message["error"]; refusal.Exists())
    return refusal.IsNull() ? refuse(std::nullopt) : refuse(std::string(refusal.Text()));
  const Json& replay = message["replay"];
  if (!replay.IsObject()) return refuse("Replay vide");

  ReplayPayload payload{.GameId = std::string(replay["gameId"].Text())};
  const Json& start = replay["startState"];
  if (!start.Exists() || start.IsNull() || (start.IsText() && start.Text().empty())) return refuse("no_start_state");
  if (Error why = ReadText(start, payload.StartState)) return refuse("startState: " + *why);
  // The turn is appended before it is read, so size minus one is its index: a problem in the third
  // is told as turns[2].
  for (const Json& turn : replay["turns"].Items())
    if (Error why = ReadTurn(turn["allPlayerActions"], payload.Turns.emplace_back()))
      return refuse("turns[" + std::to_string(payload.Turns.size() - 1) + "]: " + *why);
  if (payload.StartState.Pawns.empty()) return refuse("no_start_state");
  // When there is no tiebreak, the text "null" is parsed in its place, which leaves the optional
  // empty.
  if (Error why = base::ParseJson(replay["tiebreak"].Text("null"), payload.Tiebreak))
    return refuse("tiebreak: " + *why);
  return payload;
}

std::string ReplayPayload::Write() const {
  std::vector<Json> turns;
  for (const auto& plans : Turns) turns.push_back(Json::Object({{"allPlayerActions", base::WriteJson(plans)}}));
  return Json::Object({{"type", std::string(ReplayData::type)},
                       {"replay", Json::Object({{"gameId", GameId},
                                                {"startState", base::WriteJson(StartState)},
                                                {"turns", Json::Array(std::move(turns))},
                                                {"tiebreak", base::WriteJson(Tiebreak)}})}})
      .Write();
}

}  // namespace net
