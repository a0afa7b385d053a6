/*
 * Words a refusal in the player's language, with the server's sentence as the fallback.
 */
#include "ui/loc/refusal_text.h"

#include "content/catalogues.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

// Champions and spells come by their French names.
std::string Translated(const std::string& name) {
  // The first match wins, and a pawn goes before its own spells. A value that matches no name,
  // such as a number, comes back unchanged.
  for (const content::PawnSO& pawn : content::Get().pawnAssets) {
    if (pawn.displayName == name) return pawn.LocalizedName();
    for (const content::SpellSO& spell : pawn.spells)
      if (spell.Name == name) return spell.LocalizedName();
  }
  return name;
}

}  // namespace

std::string RefusalText(const core::RefusalMessage& refusal) {
  std::vector<base::Argument> values;
  for (const std::string& value : refusal.Values) values.emplace_back(Translated(value));
  return Loc::TOr(refusal.Key, refusal.Message, std::span<const base::Argument>(values));
}

}  // namespace ui
