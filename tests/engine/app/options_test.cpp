/*
 * Parses command lines into Options and compares the exact messages of those that are refused.
 * FaultOf turns a thrown UsageFault into text, so that a refusal can be checked like a value.
 */
#include <doctest/doctest.h>

#include "engine/app/options.h"

using namespace engine;

namespace {

std::string FaultOf(std::vector<const char*> arguments) {
  try {
    ParseOptions(arguments);
    return "none";
  } catch (const UsageFault& fault) { return fault.what(); }
}

}  // namespace

TEST_CASE("the command line is read, or says what is wrong with it") {
  // A value may follow its option as the next word or after an equals sign.
  std::vector<const char*> arguments{"--shot", "a.png", "--window=UI/Toast", "--size", "800x600", "--phone",
                                     "--at",   "1.5"};
  Options options = ParseOptions(arguments);
  CHECK(options.shot == "a.png");
  CHECK(options.window == "UI/Toast");
  CHECK(options.size == base::Vec2{800, 600});
  CHECK(options.isPhone);
  CHECK(options.seconds == 1.5);

  CHECK(FaultOf({"--sise", "800x600"}) == "There is no option --sise; --help lists them all");
  // --phone takes no value, so with an equals sign the whole word counts as an unknown option.
  CHECK(FaultOf({"--phone=yes"}) == "There is no option --phone=yes; --help lists them all");
  CHECK(FaultOf({"--shot"}) == "--shot wants something behind it: --shot FILE.png");
  for (const char* size : {"800", "800x", "800x600x2", "0x600", "99999x600", "ax600"}) {
    CAPTURE(size);
    CHECK(FaultOf({"--size", size}) == "--size can't be \"" + std::string(size) + "\"; write it like --size 1920x1080");
  }
}
