// The menu's features, all at once and in no order.

#include "app/monkey.h"

#include <cstdlib>

#include "app/menu/in_menu.h"
#include "menu/shell/destinations.h"
#include "net/lobby/lobby_channel.h"
#include "net/social/friends_channel.h"
#include "ui/widgets/scene_transition.h"

namespace {

using menu::Destination;

// Holds only while PuzzleEditor is the last of the destinations and they are numbered from 0
// without gaps.
constexpr int destinations = static_cast<int>(Destination::PuzzleEditor) + 1;

// Seeds beyond the last destination begin again at the first, so a row of seeds goes through all
// of them. The number must not be negative.
Destination DestinationAt(int number) { return static_cast<Destination>(number % destinations); }

// Ann has something in every window, and friends who keep her busy. Each seed favours one window.
class MonkeyInMenu {
 public:
  // The members are made in the order of their declaration: the game, then Bob and Ann's id, which
  // need it, and the monkey last. It is therefore destroyed first and gives the log back while the
  // game still exists.
  MonkeyInMenu(int seed, bool isPhone)
      : _isPhone(isPhone), _favourite(DestinationAt(seed)), _game({.isPhone = isPhone}), _monkey(_game, seed) {
    // One of the habits cuts the connection on purpose, and this is the line it leaves in the log.
    _monkey.Excuse("Receive error: Connection reset");
    Furnish();
    AddOwnHabits();
    AddWhatOthersDo();
  }

  void DrawSometimes() {
    _monkey.Sometimes(40, "looks", [this] { DrawOnce(); });
  }  // slow: it loads the pictures

  std::string ErrorsOfPeeks(int peeks) {
    while (peeks-- > 0) {
      // The click or the Escape of the last peek may have closed the window, so it is opened again
      // where needed. Windows hidden in earlier rounds have been through a new language and size
      // by then.
      if (!menu::Destinations::IsOpen(_favourite)) GoTo(_favourite);
      _game.Run(0.4);
      _monkey.Peek(_game.navigator().CurrentPage());
    }
    return _monkey.Errors();
  }

  std::string ErrorsOf(int moves) {
    // With the editor as favourite the monkey may stay away for long, as its window is a scene of
    // its own.
    int longestTrip = _favourite == Destination::PuzzleEditor ? 120 : 12;  // moves in other scenes
    for (int away = 0; moves > 0; --moves) {
      _monkey.Move();
      away = IsInMenu() ? 0 : away + 1;
      // Counts moves in a row outside the menu; one move inside sets it back to 0. With a limit of
      // 12, the thirteenth brings the restart, so that a long match doesn't use up the moves meant
      // for the menu.
      if (away > longestTrip) Restart();
    }
    return _monkey.Errors();
  }

 private:
  static bool IsInMenu() { return engine::ActiveScene() == "MainMenu"; }

  void Furnish() {
    _game.standIn.AddPlayer("Cleo");
    for (const char* line : {"friends Ann Bob", "grant Ann gold 5000", "grant Ann diamonds 900", "crowd 30",
                             "rating Ann 190", "past Ann 2 Bob", "puzzles Ann 3", "sprint Bob 14"})
      REQUIRE(_game.standIn.Command(line) == "ok");
    // The answer names the tournament in the later commands.
    _tournament = _game.standIn.Command("tournament cup");
  }

  void AddOwnHabits() {
    // Each number is how many moves pass on average between two times. Habits that need the menu
    // check for it themselves, as the monkey may be in another scene.
    _monkey.Sometimes(40, "goes somewhere", [this] { GoTo(DestinationAt(_monkey.random.Below(destinations))); });
    _monkey.Sometimes(15, "goes to its favourite", [this] { GoTo(_favourite); });
    _monkey.Sometimes(20, "peeks", [this] { _monkey.Peek(); });
    _monkey.Sometimes(50, "changes the language", [this] { Monkey::ChangeLanguage(_monkey.random); });
    _monkey.Sometimes(90, "loses the connection", [this] { Monkey::DropConnection(_game); });
    _monkey.Sometimes(70, "loads the menu again", [] {
      if (IsInMenu()) ui::SceneTransition::Load("MainMenu");
    });
  }

  void AddWhatOthersDo() {
    // Each line is a habit of its own, so with six of them at one in 350, something of this kind
    // happens about every 58 moves.
    for (const char* line : {"grant Ann xp 60", "grant Ann chest common", "quest Ann PLAY_GAMES 3", "season-close",
                             "achieve Ann WELCOME CROWNED DUELS=60", "friends Ann Cleo"})
      _monkey.Sometimes(350, line, [this, line] { _game.standIn.Command(line); });
    // Five faults at one in 120 make one about every 24 moves. Each applies to any kind of message
    // to Ann.
    for (std::string fault : {"Swallow", "Twice 3", "Hold 4 900", "Hold 2 2500", "Refuse 1 0 Non"})
      _monkey.Sometimes(120, fault, [this, fault] { _game.standIn.Command("fault Ann * " + fault); });
    _monkey.Sometimes(150, "sees the tournament go on", [this] {
      // Both steps are sent each time and their answers ignored, so it doesn't matter how far the
      // tournament has come.
      for (std::string step : {"start", "advance"}) _game.standIn.Command("tournament-" + step + " " + _tournament);
    });
    _monkey.Sometimes(60, "hears from Bob", [this] { _bob.network.friends.SendChatMessage(_ann, "Salut <b>"); });
    _monkey.Sometimes(150, "is invited", [this] {
      _bob.network.lobby.CreateLobby("Duel");
      // Bob's lobby must stand before he can invite anyone to it.
      _game.standIn.Settle();
      _bob.network.lobby.InviteToLobby(_ann);
    });
  }

  void GoTo(Destination destination) {
    if (!IsInMenu()) return;
    // The two puzzle destinations leave the menu for other scenes; the rest open inside it.
    if (destination == Destination::Puzzles) _game.hub().LoadPuzzleSprint();
    else if (destination == Destination::PuzzleEditor) _game.hub().LoadPuzzleEditor();
    else menu::Destinations::TryOpen(destination);
  }

  void DrawOnce() {
    // Drawing is let in for a single step and is left out again afterwards, whatever it was
    // before.
    _game.world().frame().Skip(engine::Step::Draw, false);
    _game.Run(_game.step);
    _game.world().frame().Skip(engine::Step::Draw, true);
  }

  void Restart() {
    _game.Kill();
    // Faults still waiting could hit the new start, and a running match could draw Ann back into
    // it, so both are ended before the launch.
    _game.standIn.Command("nofaults");
    _game.standIn.Command("end Ann win");
    _game.Launch({.scene = "MainMenu", .isPhone = _isPhone});
  }

  bool _isPhone;
  Destination _favourite;
  InMenu _game;
  app::OtherPlayer& _bob = _game.standIn.AddPlayer("Bob");
  std::string _ann = _game.network().UserId(), _tournament;
  Monkey _monkey;
};

int FromEnvironment(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  // A value that is no number counts like one that isn't set.
  return value ? base::ParseNumber<int>(value).value_or(otherwise) : otherwise;
}

}  // namespace

TEST_CASE("a monkey in the menu breaks nothing") { CHECK(MonkeyInMenu(1, false).ErrorsOf(70) == ""); }

TEST_CASE("what a monkey has opened and closed in the shop follows another language and size") {
  // The seed is the shop's own number, which makes the shop the favourite.
  CHECK(MonkeyInMenu(static_cast<int>(Destination::Shop), false).ErrorsOfPeeks(14) == "");
}

// MONKEY_SEED=40 MONKEY_SEEDS=2 MONKEY_MOVES=500 app_test -ns -tc="soak: monkeys in the menu*"
TEST_CASE("soak: monkeys in the menu break nothing, on desktops and on phones" * doctest::skip()) {
  // By default there are twice as many seeds as destinations, so each is the favourite of two
  // monkeys. Even seeds play on a phone, odd ones on a desktop.
  int first = FromEnvironment("MONKEY_SEED", 1), seeds = FromEnvironment("MONKEY_SEEDS", 2 * destinations);
  for (int seed = first; seed < first + seeds; ++seed) {
    CAPTURE(seed);
    MonkeyInMenu monkey(seed, seed % 2 == 0);
    monkey.DrawSometimes();
    CHECK(monkey.ErrorsOf(FromEnvironment("MONKEY_MOVES", 500)) == "");
  }
}
