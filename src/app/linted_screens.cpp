/*
 * Shows a table of screens in several shapes and gathers their faults, of each kind the first.
 * LintScreens makes a visit of each screen in each shape, and worker threads run these, each in a
 * process of the same program. Such a process changes to the next shape midway and prints its
 * places before and after, and its faults. The end of one visit is then compared with the
 * beginning of another, so the comparisons have to wait until all visits are over.
 */
#include "app/quenvale.h"

#include <sys/wait.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <set>
#include <thread>

#include "app/changed_screens.h"
#include "base/text.h"
#include "content/device/device_platform.h"

namespace app {
namespace {

// As one would type them behind ./play --bench; a number says after how many seconds, instead of three, and the last
// word what is done before.
struct Shown {
  std::string_view bench, of;
  double at = 3;
  std::string_view actions = "";
};
// With actions, `at` counts from the end of them: the chests wait 5, 8 and 4 seconds, then 1 more,
// so the first look comes after 18. Within a shape the order here is also that of the report, and
// a fault shared by several screens is named with the first.
constexpr Shown screens[] = {
    {"sign-in", "Login"},
    {"sign-in", "Register"},
    {"sign-in", "Name"},
    {"menu", "news"},
    {"menu", "invite"},
    {"menu", "rail"},
    {"menu", "waiting", 4},
    {"shop", "", 5},
    {"shop", "Boat"},
    {"shop", "buy griffon", 4},
    {"shop", "level 900", 4},
    {"shop", "chests pack", 1, "wait 5; click ChestAction; wait 8; click RevealAll; wait 4"},
    {"collection", ""},
    {"collection", "kings"},
    {"collection", "jiraya", 6},
    {"collection", "jiraya", 1, "wait 6; click PlayPreview; wait 2"},
    {"collection", "narkuss", 1, "wait 6; click PlayPreview; wait 2"},
    {"collection", "voices kyria"},
    {"wardrobe", "king"},
    {"wardrobe", "king", 1, "wait 3; click Zoom; wait 1"},
    {"wardrobe", "ridoz"},
    {"wardrobe", "boat"},
    {"wardrobe", "emotes"},
    {"wardrobe", "identity"},
    {"throne-room", "fresh", 5},
    {"throne-room", "visit", 5},
    {"throne-room", "king"},
    {"profile", "own"},
    {"profile", "seasons"},
    {"profile", "history"},
    {"profile", "friend"},
    {"profile", "card"},
    {"achievements", "tab"},
    {"achievements", "overview"},
    {"achievements", "toast", 1, "wait 1; click PLAY; wait 2; click PlateHover; wait 1"},
    {"ladder", "around"},
    {"ladder", "top"},
    {"ladder", "reward", 6},
    {"ladder", "older"},
    {"tournaments", "cup open"},
    {"tournaments", "cup watch", 1, "wait 3; click TabLive; wait 1"},
    {"tournaments", "groups running"},
    {"tournaments", "express registered", 1, "wait 3; click TabPlayers; wait 1"},
    {"tournaments", "cup reward", 5},
    {"social", "friends"},
    {"social", "friends", 1, "wait 4; click Bob; wait 1.5"},
    {"social", "requests"},
    {"social", "add"},
    {"social", "report"},
    {"quests", "mixed"},
    {"quests", "done"},
    {"news", "results"},
    {"community", "catalogue"},
    {"community", "mine"},
    {"community", "comments"},
    {"training", "ready"},
    {"tutorial", "arrow", 5},
    {"tutorial", "tour", 1, "wait 4; click ContinueButton; wait 1.5; click ContinueButton; wait 1.5"},
    {"tutorial", "puzzle", 9},
    {"courses", "new"},
    {"puzzles", "campaign"},
    {"puzzles", "campaign", 0.3, "wait 2; click SolveLevel; wait 10; click Fin Tour"},
    {"puzzles", "tower"},
    {"puzzles", "leaderboard"},
    {"puzzles", "summit", 5},
    {"puzzles", "", 5},
    {"puzzles", "tutoTioo1", 1, "wait 5; move PanelPastillePersonnageBlue/Slot"},
    {"puzzles", "medals", 5},
    {"puzzles", "sprint", 5},
    {"puzzles", "sprint", 1, "wait 5; click ButtonShowOrder; wait 1"},
    {"lesson-hall", "3 duel"},
    {"lesson", "duel"},
    {"lesson", "select 4 move.change", 12},
    {"editor", "lists"},
    {"editor", "tiles"},
    {"editor", "pawns"},
    {"editor", "states"},
    {"editor", "picker", 4},
    {"editor", "test", 4},
    {"editor", "vote"},
    {"editor", "community", 4},
    {"lobby", "host"},
    {"lobby", "bot"},
    {"lobby", "four"},
    {"lobby", "tournament"},
    {"lobby", "found"},
    {"draft", "", 6},
    {"draft", "auto", 9},
    {"draft", "versus", 5},
    {"hud-moments", "planning"},
    {"hud-moments", "selected"},
    {"hud-moments", "submitted"},
    {"hud-moments", "resolving", 1.3},
    {"hud-moments", "caster"},
    {"phase-bar", "duel1"},
    {"hud-moments", "tower-versus"},
    {"pawn-panels", "battle", 4},
    {"history", "6", 6},
    {"spell-order", "6"},
    {"online", "duel", 5},
    {"online", "versus", 5},
    {"online", "cast", 9},
    {"match-end", "victory", 9},
    {"match-end", "report", 6},
    {"match-end", "kill-the-king", 12},
};

// Long phones, others, tablets. Each screen is linted in all languages while it stands there.
struct Shape {
  std::string_view size, language;
  bool isSizeFirst = false;  // a screen that fills itself anew for the second change mends what it forgot of the first
};
constexpr Shape phoneShapes[] = {{"2048x1536", "pt"}, {"1280x720", "fr"}, {"2340x1080", "de", true}};
constexpr Shape desktopShapes[] = {{"1920x1080", "de", true}, {"2560x1080", "fr"}, {"1280x800", "en"}};

// A screen begins in one shape and is linted in another, which it gets while it stands there. Since each shape is the
// beginning of one and the end of another, both can be compared.
struct Visit {
  const Shown& screen;
  const Shape &first, &second;
};

// As one would type them; `looks` go between both shapes.
std::string Options(const Visit& visit, std::string_view looks = "") {
  const auto& [screen, first, second] = visit;
  std::string words =
      base::Format("{0}--size {1} --language {2} --at 0 --bench {3}",
                   content::DevicePlatform::IsMobile() ? "--phone " : "", first.size, first.language, screen.bench);
  if (!screen.of.empty()) words += base::Format(" \"{0}\"", screen.of);
  // Without a semicolon rfind gives npos, and npos + 1 is 0, so the one action is the last as
  // well. A move counts if it follows a semicolon and a space.
  std::string_view last = screen.actions.substr(screen.actions.rfind(';') + 1);
  bool isPointedAt = last.starts_with(" move ");  // it may have another place now
  std::string change = base::Format("language {0}", second.language), then = base::Format("size {0}", second.size);
  if (second.isSizeFirst) std::swap(change, then);
  // For the moment "resolving", from the first desktop shape to the second, this gives: wait 1.3;
  // language fr; wait 0.2; size 2560x1080; wait 0.8. With looks, another list is asked for after
  // both changes.
  words += base::Format(" --do \"{0}{1}wait {2};{3} {4}; wait 0.2; {5};{6} wait 0.8{7}\"", screen.actions,
                        screen.actions.empty() ? "" : "; ", screen.at, looks, change, then,
                        isPointedAt ? std::string(last) + ";" : "", looks.empty() ? "" : "; places");
  return words;
}

struct Seen {
  std::vector<Standing> fresh;  // as it began, at some moments
  Standing changed;
  std::vector<std::string> faults;
};

// In a process of its own: a screen leaves nothing behind for the next one.
Seen LookAt(const Visit& visit) {
  // The link leads to the running program itself. Its error output is thrown away, since what is
  // left of the standard output counts as faults.
  std::string command =
      base::Format("'{0}' --lint {1} 2>/dev/null", std::filesystem::read_symlink("/proc/self/exe").string(),
                   Options(visit, " places; wait 0.3; places; wait 0.4; places;"));
  FILE* output = popen(command.c_str(), "r");
  if (!output) return {.faults = {"can't be started"}};
  std::string text;
  // An int, since EOF must differ from any character. All is read before pclose, which waits for a
  // process that may itself be waiting for room in the pipe.
  for (int letter; (letter = std::fgetc(output)) != EOF;) text += static_cast<char>(letter);
  int status = pclose(output);
  // Exits with 0 and 1 both bring a result. A higher one, or an end by a signal, gives this fault
  // alone and no lists to compare.
  if (!WIFEXITED(status) || WEXITSTATUS(status) > 1) return {.faults = {"can't be shown: " + command}};
  Seen seen{.fresh = TakePlaces(text)};
  // Four lists are asked for: three looks and one after the change. The last is moved over, which
  // leaves the three in `fresh`.
  if (!seen.fresh.empty()) {
    seen.changed = std::move(seen.fresh.back());
    seen.fresh.pop_back();
  }
  for (std::string_view line : base::Split(text, "\n"))
    if (!line.empty()) seen.faults.emplace_back(line);
  return seen;
}

// Rows of one list, and what several screens share, are one fault: the line that it comes from and its kind.
std::string KindOf(std::string_view fault) {
  // The first that fits wins, so the search's banner must stand before the plain " covers ". A
  // fault that fits none is known by its place alone.
  constexpr std::string_view kinds[] = {" px high",
                                        " px too long",
                                        " takes taps on ",
                                        " under the notch",
                                        " under the home bar",
                                        "banner of a search covers",
                                        " covers ",
                                        " breaks inside a word",
                                        " out of the screen",
                                        " runs into ",
                                        " touches "};
  auto kind = std::ranges::find_if(kinds, [&](std::string_view words) { return fault.find(words) != fault.npos; });
  return std::string(fault.substr(0, fault.find(": "))).append(kind == std::end(kinds) ? "" : *kind);
}

}  // namespace

std::vector<std::string> LintScreens() {
  std::span<const Shape> shapes = phoneShapes;
  if (!content::DevicePlatform::IsMobile()) shapes = desktopShapes;
  const std::size_t count = std::size(screens) * shapes.size();
  // With 100 screens and 3 shapes, 205 is screen 5 in the last shape; its next is 305 % 300 = 5,
  // the same screen in the first.
  auto next = [&](std::size_t i) { return (i + std::size(screens)) % count; };  // the same screen in the next shape
  auto visit = [&](std::size_t i) {
    return Visit{screens[i % std::size(screens)], shapes[i / std::size(screens)], shapes[next(i) / std::size(screens)]};
  };
  // Has its full size beforehand: workers write to different elements and nothing moves, so no
  // lock is needed.
  std::vector<Seen> found(count);
  std::atomic<std::size_t> begun = 0;
  {
    // hardware_concurrency may give 0. The threads are joined at the end of this block, so `found`
    // is complete below it.
    std::vector<std::jthread> workers(std::max(1u, std::thread::hardware_concurrency()));
    for (std::jthread& worker : workers)
      worker = std::jthread([&] {
        // The atomic step hands out each index once, and a worker that is done early takes the
        // next.
        for (std::size_t i; (i = begun++) < count;) found[i] = LookAt(visit(i));
      });
  }
  std::vector<std::string> lines;
  std::set<std::string> kinds;
  // Goes by index, not by which visit ended first, so the threads don't change the order of the
  // report.
  for (std::size_t i = 0; i < count; ++i) {
    const Seen &seen = found[i], &other = found[next(i)];
    std::vector<std::string> faults = seen.faults;
    // A visit that couldn't be shown has no looks. The other one began in the shape in which this
    // one ended, so its looks are what this one should match.
    if (!seen.fresh.empty() && !other.fresh.empty())
      std::ranges::move(CompareChanged(seen.fresh.back(), seen.changed, other.fresh), std::back_inserter(faults));
    // Without looks the options are what one can type to see the fault again.
    for (const std::string& fault : faults)
      if (kinds.insert(KindOf(fault)).second) lines.push_back(fault + " " + Options(visit(i)));
  }
  return lines;
}

}  // namespace app
