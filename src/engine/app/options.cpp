/*
 * Reads the command line into Options by means of one table, which also supplies the help text and
 * the examples in error messages. ParseOptions looks up each name, finds its value in the same or
 * the next argument and hands it to the entry's take function, which stores it and says whether it
 * is acceptable. Anything unacceptable is thrown as a UsageFault.
 */
#include "engine/app/options.h"

#include <algorithm>

#include "base/text.h"

namespace engine {
namespace {

// An empty value marks a switch that takes none; otherwise it is the sample shown in help and
// errors. When take returns false, the options may already be changed, which is harmless only
// because ParseOptions then throws.
struct Option {
  std::string_view name, value, about;
  bool (*take)(Options& options, std::string_view text);
};

bool TakeSize(Options& options, std::string_view text) {
  options.size = ParseSize(text);
  return options.size.has_value();
}

bool TakeSeconds(Options& options, std::string_view text) {
  auto seconds = base::ParseNumber<double>(text);
  // Text that is no number becomes -1 and so fails the same test as one out of range; 0 and 3600
  // are both allowed.
  options.seconds = seconds.value_or(-1);
  return options.seconds >= 0 && options.seconds <= 3600;
}

bool TakeOnline(Options& options, std::string_view text) {
  using enum Options::Online;
  // Unknown words end up as Nobody as well, so the next line accepts that only if it was really
  // written.
  options.online = text == "stand-in" ? StandIn : text == "network" ? Network : Nobody;
  return options.online != Nobody || text == "nobody";
}

// The field is a template argument, so each instance is a plain function whose address fits the
// table.
template <std::string Options::*field>
bool TakeText(Options& options, std::string_view text) {
  options.*field = text;
  return !text.empty();
}
template <bool Options::*field>
bool Switch(Options& options, std::string_view) {
  return options.*field = true;
}

// A new option needs only a line here to be both parsed and explained.
constexpr Option known[] = {
    {"--size", "1920x1080", "of the window or picture, in pixels", &TakeSize},
    {"--phone", "", "as on a phone, with its notch", &Switch<&Options::isPhone>},
    {"--language", "CODE", "fr, en, es, de, it or pt", &TakeText<&Options::language>},
    {"--data", "FOLDER", "where the player's settings are", &TakeText<&Options::dataFolder>},
    {"--online", "stand-in", "signed in at a server in this process; or network, or nobody", &TakeOnline},
    {"--scene", "NAME", "begin there", &TakeText<&Options::scene>},
    {"--window", "TEMPLATE", "show only this, such as UI/Tooltips", &TakeText<&Options::window>},
    {"--bench", "NAME [OF]", "show a test bench, or print what it measures", &TakeText<&Options::bench>},
    {"--list", "", "all scenes, test benches and templates", &Switch<&Options::list>},
    {"--shot", "FILE.png", "write a picture instead of opening a window", &TakeText<&Options::shot>},
    {"--do", "ACTIONS", "before the picture: \"click 400,300; wait 0.5; type abc\"", &TakeText<&Options::actions>},
    {"--at", "SECONDS", "take the picture so long after that (0.5)", &TakeSeconds},
    {"--lint", "",
     "look for faults in authored files; \"--lint screens\" or \"content\" in those only; with a bench or scene, on "
     "that screen; \"--lint tour\" on all, for minutes",
     &Switch<&Options::lint>},
    {"--help", "", "this text", &Switch<&Options::help>},
};

}  // namespace

std::optional<base::Vec2> ParseSize(std::string_view text) {
  auto sides = base::Split(text, "x");
  auto width = base::ParseNumber<int>(sides[0]), height = base::ParseNumber<int>(sides.back());
  // "1920" alone yields the same number for both sides and is refused by the count of parts. The
  // checks for missing numbers stand before the comparisons that read them. Sides from 16 to 8192
  // are allowed.
  if (sides.size() != 2 || !width || !height || std::min(*width, *height) < 16 || std::max(*width, *height) > 8192)
    return std::nullopt;
  return base::Vec2{static_cast<float>(*width), static_cast<float>(*height)};
}

// Expects the arguments without the program's name, which would be refused as an unknown option.
// If an option is repeated, the last one counts.
Options ParseOptions(std::span<const char* const> arguments) {
  Options options;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    std::string_view argument = arguments[i], name = argument.substr(0, argument.find('='));
    // A bare word after --bench says what to show of it: "--bench board STATE.json". Other options
    // may stand between the two. This comes before the lookup, which would refuse the word, and
    // before --lint, so with both given the bench gets the first word.
    if (!options.bench.empty() && options.benchOf.empty() && !argument.starts_with('-')) {
      options.benchOf = argument;
      continue;
    }
    if (options.lint && options.lintOf.empty() && !argument.starts_with('-')) {
      options.lintOf = argument;
      continue;
    }
    auto option = std::ranges::find(known, name, &Option::name);
    bool hasValue = name.size() < argument.size();
    // A switch with a value, such as --phone=1, is refused like an unknown name.
    if (option == std::end(known) || (hasValue && option->value.empty()))
      throw UsageFault(base::Format("There is no option {0}; --help lists them all", argument));
    std::string_view value = hasValue ? argument.substr(name.size() + 1) : "";
    // "--size 800x600" takes the next argument and steps over it, whatever it begins with;
    // "--size=800x600" has its value already. An empty one, as in "--size=", goes on to take,
    // which refuses it.
    if (!hasValue && !option->value.empty()) {
      if (++i == arguments.size())
        throw UsageFault(base::Format("{0} wants something behind it: {0} {1}", name, option->value));
      value = arguments[i];
    }
    if (!option->take(options, value))
      throw UsageFault(base::Format("{0} can't be \"{1}\"; write it like {0} {2}", name, value, option->value));
  }
  return options;
}

std::string Usage() {
  std::string text = "./play [OPTIONS]\n\n";
  for (const Option& option : known) {
    std::string line = base::Format("  {0} {1}", option.name, option.value);
    // Descriptions begin at column 24, or two spaces behind a longer option.
    line.resize(std::max<std::size_t>(line.size() + 2, 24), ' ');
    text += line.append(option.about) += '\n';
  }
  return text + R"(
Actions, one after the other with ; between them:
  click WHERE           also press, release, move
  drag WHERE WHERE      with the pointer down
  scroll WHERE NOTCHES  down is negative
  key NAME              Escape, Enter, A, F5
  type TEXT
  wait SECONDS
  size 1024x768         of the window, from then on
  language CODE
  places                prints what stands where
WHERE is a place in the picture, counted from its upper left corner (400,300), or the name, path or text of an
object (Settings, Canvas/Window/Ok, JOUER).

  ./play --shot /tmp/a.png --window UI/Tooltips --phone --language de
  ./play --shot /tmp/b.png --scene MainMenu --do "click Options; wait 1"
  ./play --bench engine
  ./play --bench turn "narkuss banana"
  ./play --bench board STATE.json
)";
}

}  // namespace engine
