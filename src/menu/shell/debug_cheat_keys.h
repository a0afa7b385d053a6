#pragma once
// Chords for developers, in every scene and every build: the server decides whom it obeys.
//
//   D F G, D F P, D F N     the match is won, lost, drawn
//   D T B                   a bot joins the search at once
//   D R A                   the draft picks by itself

#include "engine/ui/keys.h"
#include "menu/common.h"
#include "ui/widgets/lasting.h"

namespace menu {

class DebugCheatKeys : public ui::Lasting<DebugCheatKeys> {
 public:
  static constexpr std::string_view ObjectName = "DebugCheatKeys";
  static void Install() { Instance(); }  // after the first scene
  static bool IsTypingInTextField();

  void Frame() override;

 private:
  void ForceResult();
  void CallBot();
  void DraftByChance();
  void Fire(std::string_view label);

  bool _armed = true;  // one press of D fires one chord
};

}  // namespace menu
