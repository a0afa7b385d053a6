#include <fstream>
#include <sstream>
#include <stdexcept>

#include "arena.h"
#include "core/model/bounds.h"

namespace arena {

std::string ReadFile(const std::string& path) {
  std::ifstream file(path);
  std::stringstream text;
  text << file.rdbuf();
  if (!file) throw std::runtime_error("cannot read " + path);
  return text.str();
}

Position Load(const std::string& path) {
  std::string text = ReadFile(path);
  if (text.find("===") != text.npos && text.find_first_not_of(" \n\r\t") != text.find('{')) {
    core::ScenarioRun run(core::ReadScenarios(text).at(0));
    for (const std::string& failure : run.Failures()) throw std::runtime_error(path + ":" + failure);
    return {run.State(), run.Notation(), run.Plans()};
  }
  std::string error;
  auto json = base::Json::Parse(text, &error);
  if (!json) throw std::runtime_error(path + ": " + error);
  core::GameState state;
  if (auto problem = core::ReadChecked(*json, state)) throw std::runtime_error(path + ": " + *problem);
  return {state, core::Notation(state), {}};
}

}  // namespace arena
