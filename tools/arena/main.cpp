#include <fstream>
#include <iostream>
#include <sstream>

#include "core/scenario/scenario.h"

namespace {

std::string ReadFile(const char* path) {
  std::stringstream text;
  text << std::ifstream(path).rdbuf();
  return text.str();
}

int TestScenarios(std::span<char*> files) {
  int failures = 0;
  for (const char* file : files)
    for (const core::Scenario& scenario : core::ReadScenarios(ReadFile(file))) {
      core::ScenarioRun run(scenario);
      std::cout << (run.Failures().empty() ? "ok    " : "WRONG ") << scenario.title << "\n";
      for (const std::string& failure : run.Failures()) std::cout << "  " << file << ":" << failure << "\n";
      failures += !run.Failures().empty();
    }
  return failures ? 1 : 0;
}

}  // namespace

int main(int count, char** arguments) {
  std::span<char*> words(arguments, static_cast<std::size_t>(count));
  if (count > 2 && words[1] == std::string_view("test")) return TestScenarios(words.subspan(2));
  std::cerr << "arena test FILE...\n";
  return 2;
}
