#pragma once
// What a pawn is called in a sentence. Kings and creatures have an article there, in the case that their place wants:
// "Der Hund besiegt den König". Champions go by their names.

#include <string>
#include <string_view>

namespace ui {

struct PawnInSentence {
  PawnInSentence(std::string_view pawnId, std::string_view name);  // of a shadow: "shadow" and its owner's name

  std::string first;    // the subject that begins the sentence
  std::string subject;  // further on
  std::string object;
};

}  // namespace ui
