#pragma once
// A player whose line breaks just when he does something. When it is back, the server has heard of it once, or he has
// read that it hasn't; and what his client holds is what another device of his gets at its first sign-in.

#include "app/puzzles/at_puzzles.h"

enum class Break { Unread, Unheard, Offline };  // before the server reads it; before its answer arrives; before the deed
ENUM(Break, Unread, Unheard, Offline)

struct Doer;

// A script of the hand, or more than hands can do.
struct Act {
  Act() = default;
  Act(const char* script) : script(script) {}
  template <class More>
    requires std::convertible_to<More, void (*)(Doer&)>
  Act(More more) : more(more) {}
  const char* script = "";
  void (*more)(Doer&) = nullptr;
};

struct Deed {
  std::string_view name;
  std::string_view message;  // its action
  Act act, before = {};      // from a new menu on
  std::string_view given = "";  // commands to the server
  enum Ending { SentAgain, LeftToPlayer } ending = SentAgain;  // the second: he is told, and may do it again
};

// All messages but those that ask, or speak of the moment only.
std::span<const Deed> AllDeeds();
bool ChangesNothing(std::string_view message);

struct Doer : AtPuzzles {
  Doer();

  void Try(const Deed& deed, Break kind);  // checks all that is said above

  bool Perform(const Act& act);  // whether it could be done
  int Answered(std::string_view message);

  app::OtherPlayer& bob = standIn.AddPlayer("Bob");

 private:
  void Begin(const Deed& deed);
  void Cut(std::string_view message, Break kind);
  void Mend();
  std::string WordsOfFailure();
  std::string Differences();  // between what is held here and there

  std::unique_ptr<app::OtherPlayer> _tablet;
};

void TryAll(Break kind);
