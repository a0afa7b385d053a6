/*
 * Answers questions written as JSON, one on each line, with one line of JSON each. A question is
 * read and checked against the bounds before the rules see it, and whatever is thrown on the way
 * becomes an error answer, so that the next line still gets its turn.
 */
#include <iostream>

#include "arena.h"
#include "core/model/bounds.h"
#include "core/rules/action_validator.h"
#include "core/rules/turn_resolver.h"

namespace arena {
namespace {

struct Question {
  core::GameState State;
  std::vector<core::PlayerActions> Plans;
  base::Name PlayerId;
  core::PlayerActions Plan;
  FIELDS(Question, State, Plans, PlayerId, Plan)
};

Question Read(const std::string& line) {
  Question question;
  // Turns a reported error into an exception, so the first failed check ends the reading.
  auto refuse = [](const std::optional<std::string>& error) {
    if (error) throw std::runtime_error(*error);
  };
  refuse(base::ParseJson(line, question));
  refuse(core::CheckBounds(question.State));
  if (question.Plans.size() > 16) throw std::runtime_error("Plans: has more than 16 entries");
  for (const core::PlayerActions& plan : question.Plans) refuse(core::CheckBounds(plan));
  refuse(core::CheckBounds(question.Plan));
  // A player named beside the plan takes precedence over the one within it.
  if (question.PlayerId) question.Plan.PlayerId = question.PlayerId;
  return question;
}

std::string Answer(const std::string& verb, Question question) {
  static core::TurnResolver resolver;
  core::ActionValidator validator;
  if (verb == "resolve") return base::WriteJson(resolver.Resolve(question.State, question.Plans));
  if (verb == "validate") return base::WriteJson(validator.ValidateActions(question.State, question.Plan));
  // Every other verb lands here. All actions are tried against one shared `queued`, in the order
  // of the plan.
  std::vector<core::ValidationResult> answers;
  core::Plan queued;
  for (const core::GameAction& action : question.Plan.Actions)
    answers.push_back(validator.TryQueue(question.State, question.Plan.PlayerId, queued, action));
  return base::WriteJson(answers);
}

}  // namespace

int AnswerLines(const std::string& verb, std::istream& from, std::ostream& to) {
  for (std::string line; std::getline(from, line);) {
    if (line.find_first_not_of(" \r\t") == line.npos) continue;
    try {
      // Flushed line by line, as the program at the other end may wait for this answer before it
      // asks again.
      to << Answer(verb, Read(line)) << std::endl;
    } catch (const std::exception& error) {
      to << base::Json::Object({{"Error", base::Json(error.what())}}).Write() << std::endl;
    }
  }
  return 0;
}

}  // namespace arena
