#pragma once
// A finished match as the server hands it out: the state it began with and what everybody planned in each turn.

#include <string>
#include <vector>

#include "core/model/action.h"
#include "core/model/turn_result.h"

namespace net {

struct ReplayPayload {
  std::string GameId;
  core::GameState StartState;
  std::vector<std::vector<core::PlayerActions>> Turns;
  std::optional<core::TiebreakInfo> Tiebreak;

  // Of a "replayData" message. Without a payload `error` tells why, unless the server gave no reason.
  static std::optional<ReplayPayload> Parse(std::string_view json, std::optional<std::string>& error);
  static std::optional<ReplayPayload> Read(const base::Json& message, std::optional<std::string>& error);
  std::string Write() const;  // the message
};

struct ReplayData {
  static constexpr std::string_view type = "replayData";
  std::optional<std::string> error;
  FIELDS(ReplayData, error)

  std::optional<ReplayPayload> replay;
  void ReadRest(const base::Json& message) { replay = ReplayPayload::Read(message, error); }
};

}  // namespace net
