/*
 * Turns a file into a Position: the state, its notation, the plans and, for a puzzle, the
 * opponent's settings. Load tells scenarios, puzzles and bare states apart by their text and not
 * by the file's name. Problems are thrown with the path in the message where this code finds them.
 */
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "arena.h"
#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "core/model/bounds.h"

namespace arena {

std::string ReadFile(const std::string& path) {
  std::ifstream file(path);
  std::stringstream text;
  text << file.rdbuf();
  // A file that can't be opened fails here. An empty one sets the fail bit on text and not on
  // file, so it comes back as an empty string.
  if (!file) throw std::runtime_error("cannot read " + path);
  return text.str();
}

static Position LoadPuzzle(const base::Json& json, const std::string& path) {
  core::PuzzleData data;
  if (auto problem = base::ReadJson(json, data)) throw std::runtime_error(path + ": " + *problem);
  auto puzzle = content::PuzzleDataConverter::ToPuzzleSO(&data, &content::Get().pawns);
  if (!puzzle) throw std::runtime_error(path + " is no puzzle that can be played");
  core::GameState state = puzzle->ToGameState().value();
  return {state,
          core::Notation(state),
          {},
          {puzzle->EffectiveActionsPerTurnBot(), puzzle->aiMaxEvaluations, puzzle->winConditions}};
}

Position Load(const std::string& path) {
  std::string text = ReadFile(path);
  // JSON may hold "===" inside a string, so text that begins with a brace isn't taken for a
  // scenario. Of several scenarios the first is loaded.
  if (text.find("===") != text.npos && text.find_first_not_of(" \n\r\t") != text.find('{')) {
    core::ScenarioRun run(core::ReadScenarios(text).at(0));
    for (const std::string& failure : run.Failures()) throw std::runtime_error(path + ":" + failure);
    return {run.State(), run.Notation(), run.Plans()};
  }
  std::string error;
  auto json = base::Json::Parse(text, &error);
  if (!json) throw std::runtime_error(path + ": " + error);
  if ((*json)["GridWidth"].Exists()) return LoadPuzzle(*json, path);
  core::GameState state;
  if (auto problem = core::ReadChecked(*json, state)) throw std::runtime_error(path + ": " + *problem);
  return {state, core::Notation(state), {}};
}

}  // namespace arena
