/*
 * Keeps one table from destination to the functions a feature has supplied, so that callers can
 * open, query or close a screen without knowing its type. Questions go through Ask, which treats a
 * missing entry and a missing function alike as no. Open builds on TryOpen and adds the message
 * for the player.
 */
#include "menu/shell/destinations.h"

#include <map>

#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace menu {
namespace {

// Built on first use, so a Fill that runs during static initialisation already finds the table.
std::map<Destination, Entrance>& Entrances() {
  static std::map<Destination, Entrance> entrances;
  return entrances;
}

bool Ask(Destination destination, std::function<bool()> Entrance::*question) {
  auto found = Entrances().find(destination);
  // The function is tested before it is called, because calling an empty std::function throws.
  return found != Entrances().end() && found->second.*question && (found->second.*question)();
}

}  // namespace

void Destinations::Fill(Destination destination, Entrance entrance) { Entrances()[destination] = std::move(entrance); }
Entrance Destinations::Clear(Destination destination) {
  auto taken = Entrances().extract(destination);
  // Nothing there gives an empty Entrance. Handing that back to Fill would make the destination
  // count as filled.
  return taken ? std::move(taken.mapped()) : Entrance{};
}

bool Destinations::IsFilled(Destination destination) { return Entrances().contains(destination); }
bool Destinations::IsOpen(Destination destination) { return Ask(destination, &Entrance::isOpen); }

void Destinations::MakeRoom() {
  for (auto& [destination, entrance] : Entrances())
    if (entrance.close && IsOpen(destination)) entrance.close();
}

bool Destinations::TryOpen(Destination destination) {
  // The older screen is tried both when open is absent and when it returns false.
  return Ask(destination, &Entrance::open) || Ask(destination, &Entrance::older);
}

void Destinations::Open(Destination destination) {
  if (!TryOpen(destination)) TellNotThere();
}

void Destinations::TellNotThere() {
  ui::ErrorToast::ShowMessage(ui::Loc::TOr("menu.coming_soon.type", "Bientôt disponible"),
                              ui::Loc::TOr("menu.not_there", "Cet endroit n'a pas encore ouvert ses portes."), false);
}

}  // namespace menu
