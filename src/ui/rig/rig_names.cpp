/*
 * Checks a hand-kept table of skeleton names against the skeleton files themselves. LintRigs
 * passes the table's rows one by one to a single RigLinter, which loads the skeleton, compares
 * animations, slots and events, and gathers a line of text for each mismatch. An empty result
 * means that no mismatch was found and that loading logged nothing.
 */
#include "ui/linters.h"

#include <algorithm>
#include <span>

#include "base/log.h"
#include "base/text.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/skeleton/skeleton_asset.h"

namespace ui {
namespace {

// Whoever plays, fills or waits for something new of a skeleton adds its name here.
struct Rig {
  // The names are views that own nothing. The table fills them from string literals, which last as
  // long as the program; a name built at run time would need an owner elsewhere.
  std::string_view path;
  std::vector<std::string_view> animations;  // all that it has; none: those of every figure
  std::vector<std::string_view> slots;
  std::vector<std::string_view> events;      // in each animation
};

// Built on the first call and kept, so the reference stays valid and the linter may hold views
// into it.
const std::vector<Rig>& Rigs() {
  // clang-format off
  static const std::vector<Rig> rigs = {
      {"rigs/orb", {"orb_spawn", "idle_orb2", "orb_collecte_up", "orb_collecte_down",
               "dead_orb_spawn", "dead_orb_idle", "dead_orb_collecte_up", "dead_orb_collecte_down"}, {}, {}},
      {"rigs/duel", {"duel_blue", "duel_red", "duel_draw"},
       {"blue card/background card2", "red card/background card", "blue card/13", "red card/5"}, {"désintégration"}},
      {"rigs/pill", {"VALIDED_BLUE", "PILLS_BLUE", "FULL_VALIDED_BLUE", "VALIDED_RED", "PILLS_RED", "FULL_VALIDED_RED"}, {}, {}},
      {"rigs/ready", {"READY_UX_BLUE", "READY_BLUE", "READY_UX_red", "READY_RED"}, {}, {}},
      {"rigs/clock", {"horloge_main", "horloge_colo", "horloge_front"}, {}, {}},
      {"rigs/crest", {"victory_main start", "victory_main idle", "defeat_main start", "defeat_main idle", "draw_main start",
                 "draw_main idle"}, {}, {}},
      {"rigs/king_panel", {"FX_FERMETURE_UI ROI"}, {}, {}},
      {"rigs/revive_vine", {"LIANE_ACTIVE", "Liane_STOP"}, {}, {}},
      {"rigs/revive_branches", {"DREAD_ACTIVE", "DREAD_IDLE"}, {"aura_fx01", "aura_fx02", "aura_fx03", "aura_fx04", "aura_fx05"}, {}},
      {"rigs/revive_orb", {"ORBE_REVIVE", "ORBE_IDLE"}, {}, {}},
      {"rigs/revive_flower", {"FLOWER_ACTIVE", "FLOWER_IDLE"}, {}, {}},
      {"rigs/arrival", {"animation2"}, {}, {}},
      {"rigs/banner", {"animation"}, {}, {}},
      {"rigs/bomb_mark", {"blue", "red", "duo colo", "surbrillance", "base marque"}, {}, {}},
      {"rigs/countdown", {"0", "1", "2", "3"}, {}, {}},
      {"rigs/tunnel", {"out", "in"}, {}, {}},
      {"rigs/mill", {"idle"}, {}, {}},
      {"rigs/emotes", {"idle", "emotes"}, {}, {}},
      {"rigs/portal", {}, {"disc"}, {}},
      {"rigs/versus", {"idle"}, {}, {}},
      {"rigs/title", {"Up_title", "Idle_title"}, {}, {}},
      {"rigs/play_button", {"INACTIVE", "ACTIVE", "ACTIVE_TO_HOVERED", "HOVERED", "HOVERED_TO_SELECTED", "SELECTED"}, {}, {}},
      {"rigs/found", {"depart_cercle", "idle_cercle", "fin_cercle", "depart_wings", "idle_wings", "fin_wings"}, {}, {}},
      {"rigs/answer", {"accepted_active", "accepted_hovered", "accepted_selected", "accepted_inactive", "quitter_active",
                  "quitter_hovered", "quitter_selected", "quitter_active2"}, {}, {}},
      {"rigs/effect", {"ring", "burst", "slash", "beam", "puff", "shard", "leaf", "note", "feather", "link", "spark", "skull",
                  "paw", "bubble"}, {}, {}},
      {"figures/classicJeel", {}, {"WING_1", "WING_2", "WING_3", "WING_4", "WING_5", "WING_6", "WING_7", "WING_8", "WING_9", "WING_10",
       "WING_11"}, {}},
  };
  // clang-format on
  return rigs;
}

class RigLinter {
 public:
  // Adds to the lines of earlier calls, so one linter can serve many rigs. For each rig the
  // messages from loading come first, then missing animations and slots, then what is wrong in the
  // skeleton's own animations.
  void Lint(const Rig& rig) {
    _path = rig.path;
    // Has to stand before the load, since it is there to catch what the load logs. Each captured
    // line that is not empty becomes a fault of its own.
    base::LogCapture log;  // of a file that is read only now
    auto asset = engine::Load<engine::SkeletonAsset>(rig.path);
    // A plain pointer into the asset, which the local variable above keeps hold of until the
    // checks are done.
    const engine::SkeletonData* data = asset ? asset->Data().get() : nullptr;
    for (std::string_view fault : base::Split(base::Trim(log.Text()), "\n"))
      if (!fault.empty()) lines.emplace_back(fault);
    // None of the later checks can work without data, so this rig ends here and the caller goes on
    // with the next.
    if (!data) return Complain("is no skeleton", "");
    for (std::string_view name : rig.animations)
      if (!data->FindAnimation(name)) Complain("has no animation", name);
    // A negative index stands for a slot that was not found; 0 is a valid slot.
    for (std::string_view name : rig.slots)
      if (data->FindSlot(name) < 0) Complain("has no slot", name);
    for (const engine::Animation& animation : data->animations) {
      // The reverse check needs a list to compare with. "rigs/portal" names only a slot, so its
      // animations pass without remark, while "rigs/mill" lists "idle", and a second animation
      // there would give a line.
      if (!rig.animations.empty() && std::ranges::find(rig.animations, animation.name) == rig.animations.end())
        Complain("has an animation that nobody plays:", animation.name);
      // An event has to be in each animation of the skeleton, listed or not. If "duel_draw" had no
      // such event, the line would read: rigs/duel lacks in "duel_draw" the event
      // "désintégration".
      for (std::string_view name : rig.events)
        if (!animation.FindEvent(name)) Complain("lacks in \"" + animation.name + "\" the event", name);
    }
  }
  std::vector<std::string> lines;

 private:
  // An empty name drops the quoted part, so that a failed load reads "rigs/orb is no skeleton"
  // without a pair of empty quotes.
  void Complain(std::string_view what, std::string_view name) {
    lines.push_back(base::Format(name.empty() ? "{0} {1}" : "{0} {1} \"{2}\"", _path, what, name));
  }
  std::string_view _path;
};

}  // namespace

std::vector<std::string> LintRigs() {
  RigLinter linter;
  for (const Rig& rig : Rigs()) linter.Lint(rig);
  return linter.lines;
}

}  // namespace ui
