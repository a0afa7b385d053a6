/*
 * Words a pawn as subject and object, from its own key where the player's language has one, else
 * from the shared "pawn.any" key with the name filled in.
 */
#include "ui/loc/pawn_in_sentence.h"

#include "base/text.h"
#include "ui/loc/loc.h"

namespace ui {

PawnInSentence::PawnInSentence(std::string_view pawnId, std::string_view name) {
  auto formAs = [&](std::string_view place) {
    std::string own = base::Format("pawn.{0}.{1}", pawnId, place);
    return Loc::T(Loc::Has(own) ? own : base::Format("pawn.any.{0}", place), name);
  };
  subject = formAs("subject");
  object = formAs("object");
  first = base::UpperFirst(subject);
}

}  // namespace ui
