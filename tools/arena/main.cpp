/*
 * Chooses what to do from the words of the command line and hands the rest of them on. The checks
 * in Run are tried from top to bottom, and the first that fits returns the exit code. A known verb
 * with the wrong number of words fits none of its own checks and falls through, to be taken for a
 * file name if it stands alone, or else to the usage text. Exceptions from all commands end up in
 * main as a message and exit code 1.
 */
#include <cstdio>
#include <iostream>

#include "arena.h"
#include "base/text.h"
#include "content/lint/trial_duel.h"
#include "core/ai/opponent_speed.h"
#include "core/scenario/json_lines.h"
#include "core/scenario/middle_game.h"
#include "duels.h"
#include "puzzles.h"

namespace {

constexpr const char* usage =
    R"(arena FILE             play from a state (JSON) or a scenario file; "help" tells the commands
arena duel             play a duel of the starters
arena show FILE        its board, and the state as a scenario
arena json FILE        its state as JSON
arena speed            how many turns a second this machine resolves on one core
arena duels [N] [PLAYER] [PLAYER] [CHAMPIONS] [CHAMPIONS]
                       N duels between two of easy, normal, hard, skilled (the measure for the others), careless
                       (plans as if the other one slept), recipe (so, too, but always moves his king) and idle; with
                       "starters", "random" ones or names with commas, filled up at random; who wins, how long it
                       takes, what each champion is worth. One duel alone is reported in full. FROM+N plays others
arena td [LEVEL] [0-3] a level of tower defence, wave by wave, at a difficulty
arena versus [N]       tower defence between N players
arena puzzles FILE [ID]  judges puzzles: the ways to solve them, and how hard that is
arena vary FILE ID [SECONDS] [SEED]
                       moves a puzzle's figures and holes about, and shows the boards that are harder to solve
arena bench-opponents  how many plans a second the opponents try
arena test FILE...     play the scenarios of these files and tell what is wrong

For other programs, one JSON text a line on standard input, one answer a line on standard output:
arena resolve          {"State": GameState, "Plans": [PlayerActions, ...]} -> TurnResult
arena validate         {"State": GameState, "PlayerId": text, "Plan": PlayerActions} -> {"IsValid", "ErrorMessage"}
arena queue            the same line; the plan's actions are queued one by one -> [{"IsValid", "ErrorMessage"}, ...]
A line that cannot be used is answered by {"Error": text}.
)";

int TestScenarios(std::span<const std::string> files) {
  bool allRight = true;
  for (const std::string& file : files)
    for (const core::Scenario& scenario : core::ReadScenarios(arena::ReadFile(file))) {
      core::ScenarioRun run(scenario);
      std::cout << (run.Failures().empty() ? "ok    " : "WRONG ") << scenario.title << "\n";
      for (const std::string& failure : run.Failures()) std::cout << "  " << file << ":" << failure << "\n";
      if (!run.Failures().empty()) std::cout << arena::Draw(run.State(), run.Notation());
      // Once false it stays false, but the remaining scenarios are still played and reported.
      allRight &= run.Failures().empty();
    }
  return allRight ? 0 : 1;
}

int AnswerLines(const std::string& verb) {
  // Blank lines get no answer at all, so a caller must not wait for one. Each answer is flushed at
  // once.
  for (std::string line; std::getline(std::cin, line);)
    if (line.find_first_not_of(" \r\t") != line.npos) std::cout << core::AnswerLine(verb, line) << std::endl;
  return 0;
}

int Run(const std::vector<std::string>& words) {
  std::string verb = words.empty() ? "" : words[0];
  if (verb == "resolve" || verb == "validate" || verb == "queue") return AnswerLines(verb);
  // "test" alone does not fit here and is later read as the name of a file.
  if (verb == "test" && words.size() > 1) return TestScenarios(std::span(words).subspan(1));
  if (verb == "speed" && words.size() == 1) {
    std::cout << static_cast<int>(core::MeasureTurnsPerSecond(2)) << " turns a second\n";
    return 0;
  }
  if (verb == "bench-opponents") {
    core::MeasureOpponents([](std::string_view name, double value, std::string_view unit) {
      std::cout << name << " " << base::FormatNumber(value, value < 100 ? "F3" : "F0") << " " << unit << "\n";
    });
    return 0;
  }
  if (verb == "duel") {
    core::GameState duel = content::NewDuel({content::Starters(), content::Starters()});
    // A fresh duel has no plans yet; the puzzle settings, left out here, keep their defaults.
    return arena::Play({duel, core::Notation(duel), {}}, std::cin, std::cout);
  }
  // A word that is missing or is no number gives the default; index 0 is the verb itself.
  auto number = [&](std::size_t at, int otherwise) {
    return at < words.size() ? base::ParseNumber<int>(words[at]).value_or(otherwise) : otherwise;
  };
  if (verb == "duels") {
    arena::DuelSeries series;
    if (words.size() > 1) {
      // "40+10" plays 10 duels from number 40 on. Without a plus the only part is the last one,
      // too, and so is the count.
      auto numbers = base::Split(words[1], "+");
      series.count = base::ParseNumber<int>(numbers.back()).value_or(series.count);
      if (numbers.size() > 1) series.first = base::ParseNumber<int>(numbers[0]).value_or(0);
    }
    // Words 2 and 3 are the players, 4 and 5 their line-ups. "duels 50 easy hard" sets both
    // players and leaves the line-ups random.
    for (std::size_t i = 0; i < 2; ++i) {
      if (words.size() > 2 + i) series.players[i] = words[2 + i];
      if (words.size() > 4 + i) series.lineUps[i] = words[4 + i];
    }
    return arena::PlayDuels(series);
  }
  // Without further words: an empty level id and difficulty 0.
  if (verb == "td") return arena::PlayLevel(words.size() > 1 ? words[1] : "", number(2, 0));
  if (verb == "puzzles" && words.size() > 1) return arena::JudgePuzzles(words[1], words.size() > 2 ? words[2] : "");
  // Sixty seconds and seed 1 unless told otherwise.
  if (verb == "vary" && words.size() > 2) return arena::VaryPuzzle(words[1], words[2], number(3, 60), number(4, 1));
  if (verb == "versus") return arena::PlayVersus(number(1, 4));
  // Loading is shared, but "json" writes the state alone, while "show" adds the plans to the
  // scenario.
  if ((verb == "show" || verb == "json") && words.size() == 2) {
    arena::Position position = arena::Load(words[1]);
    if (verb == "json") std::cout << base::WriteJson(position.state) << "\n";
    else
      std::cout << arena::Draw(position.state, position.notation)
                << core::WriteScenario(words[1], position.state, position.plans);
    return 0;
  }
  // Must stay behind all the verbs, since it takes any single word for a file. A leading dash, as
  // in "--help", leads to the usage instead.
  if (words.size() == 1 && !verb.starts_with('-')) return arena::Play(arena::Load(verb), std::cin, std::cout);
  std::cerr << usage;
  // Differs from 1, so that scripts can tell a wrong call from a failed one.
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    // Leaves out the program's name, so that the verb is word 0.
    return Run({arguments + 1, arguments + count});
  } catch (const std::exception& error) {
    std::cerr << "arena: " << error.what() << "\n";
    return 1;
  }
}
