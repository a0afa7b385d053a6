/*
 * Answers one JSON question with one piece of JSON. Read parses the line and throws on the first
 * error, Answer puts the question to the rules, and AnswerLine turns exceptions into an error
 * object, so that the caller gets text in either case.
 */
#include "core/scenario/json_lines.h"

#include "core/model/bounds.h"
#include "core/rules/action_validator.h"
#include "core/rules/turn_resolver.h"

namespace core {
namespace {

// One record serves all verbs: resolving uses Plans, the others use PlayerId and Plan.
struct Question {
  GameState State;
  std::vector<PlayerActions> Plans;
  base::Name PlayerId;
  PlayerActions Plan;
  FIELDS(Question, State, Plans, PlayerId, Plan)
};

Question Read(std::string_view line) {
  Question question;
  auto refuse = [](const std::optional<std::string>& error) {
    if (error) throw std::runtime_error(*error);
  };
  refuse(base::ParseJson(line, question));
  // Bounds are checked before any rule sees the values.
  refuse(CheckBounds(question.State));
  for (const PlayerActions& plan : question.Plans) refuse(CheckBounds(plan));
  refuse(CheckBounds(question.Plan));
  // A player named beside the plan takes precedence over the one inside it.
  if (question.PlayerId) question.Plan.PlayerId = question.PlayerId;
  return question;
}

std::string Answer(std::string_view verb, Question question) {
  if (verb == "resolve") return base::WriteJson(TurnResolver().Resolve(question.State, question.Plans));
  ActionValidator validator;
  if (verb == "validate") return base::WriteJson(validator.ValidateActions(question.State, question.Plan));
  // Every verb other than the two above ends here, with one answer for each action in plan order.
  std::vector<ValidationResult> answers;
  Plan queued;
  for (const GameAction& action : question.Plan.Actions)
    answers.push_back(validator.TryQueue(question.State, question.Plan.PlayerId, queued, action));
  return base::WriteJson(answers);
}

}  // namespace

std::string AnswerLine(std::string_view verb, std::string_view question) {
  try {
    return Answer(verb, Read(question));
  } catch (const std::exception& error) { return base::Json::Object({{"Error", base::Json(error.what())}}).Write(); }
}

}  // namespace core
