#pragma once
// The rules for other programs: one question, one answer, both a line of JSON.
//
//   resolve   {"State": GameState, "Plans": [PlayerActions, ...]}            -> TurnResult
//   validate  {"State": GameState, "PlayerId": text, "Plan": PlayerActions}  -> {"IsValid", "ErrorMessage"}
//   queue     the same; the plan's actions are queued one by one             -> a list of such answers

#include <string>
#include <string_view>

namespace core {

// A question that cannot be used is answered by {"Error": text}.
std::string AnswerLine(std::string_view verb, std::string_view question);

}  // namespace core
