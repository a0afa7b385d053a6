/*
 * Watches for chords that begin with D and turns them into requests to the server or, for the
 * draft, into a call on the screen itself. A flag lets one press of D fire a single chord: Fire
 * clears it and releasing D sets it again. Fire also logs, so an accepted chord leaves a trace.
 */
#include "menu/shell/debug_cheat_keys.h"

#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "engine/ui/input_field.h"
#include "match/orchestration/game_manager.h"
#include "menu/shell/scene/draft_intro.h"
#include "net/network_manager.h"
#include "net/social/telemetry.h"
#include "ui/loc/loc.h"

namespace menu {
namespace {

using engine::Input, engine::Key, net::NetworkManager;

struct ForcedResult {
  Key key;
  const char *outcome, *labelKey;
};
// A new forced result needs just a row here: its key, the word sent to the server and the label
// for the log.
constexpr ForcedResult forcedResults[] = {{Key::G, "win", "code.debugcheatkeys.d_f_g_victoire_forcee"},
                                          {Key::P, "loss", "code.debugcheatkeys.d_f_p_defaite_forcee"},
                                          {Key::N, "draw", "code.debugcheatkeys.d_f_n_nul_force"}};

bool IsPlanning() {
  const match::GameManager& game = match::GameManager::Instance();
  // The state is tested first because there may be none outside a match. A round that is being
  // resolved doesn't count as planning, even if its phase still says so.
  return game.CurrentState() && game.CurrentState()->Phase == core::GamePhase::Preparation && !game.IsResolving;
}

}  // namespace

bool DebugCheatKeys::IsTypingInTextField() {
  return engine::As<engine::InputField>(engine::Selected(engine::World::Current()));
}

void DebugCheatKeys::Frame() {
  // Releasing D arms the keys even while the player types. The order below matters too: with F
  // held, the other two chords aren't looked at.
  if (!Input()[Key::D].isHeld) _armed = true;
  else if (!_armed || IsTypingInTextField()) return;
  else if (Input()[Key::F].isHeld) ForceResult();
  else if (Input()[Key::T].isHeld && Input()[Key::B].wentDown) CallBot();
  else if (Input()[Key::R].isHeld && Input()[Key::A].wentDown) DraftByChance();
}

void DebugCheatKeys::Fire(std::string_view label) {
  _armed = false;
  base::LogWarning("[DebugCheatKeys] " + std::string(label));
}

void DebugCheatKeys::ForceResult() {
  // F may be held for long, but the last key must go down in this very frame. If two do so
  // together, the earlier row wins.
  auto* result = std::ranges::find_if(forcedResults, [](const ForcedResult& one) { return Input()[one.key].wentDown; });
  if (result == std::end(forcedResults)) return;
  // Refused before Fire, so D stays armed and the last key can be tried again without letting go
  // of D.
  if (!IsPlanning()) return base::LogWarning("[DebugCheatKeys] fin forcée ignorée : pas en phase de préparation");
  Fire(ui::Loc::T(result->labelKey));
  NetworkManager::Instance().telemetry.SendDebugForceResult(result->outcome);
}

void DebugCheatKeys::CallBot() {
  Fire(ui::Loc::T("code.debugcheatkeys.d_t_b_bot_immediat"));
  NetworkManager::Instance().telemetry.SendDebugBotNow();
}

void DebugCheatKeys::DraftByChance() {
  for (DraftScreen* screen : world().All<DraftScreen>()) {
    // Screens that are switched off, read-only or complete are passed over; the first one left
    // takes the draft.
    if (!screen->IsOn() || !screen->IsPlayable()) continue;
    Fire("D + R + A : draft aleatoire");
    return screen->DebugStartRandomDraft();
  }
  // A failed try goes through Fire as well, so D must be released before the next.
  Fire("draft aleatoire ignore : aucun draft en cours");
}

}  // namespace menu
