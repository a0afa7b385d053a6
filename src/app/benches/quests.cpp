// The quests of a player who has been busy.
#include "app/benches/pages.h"

#include "app/stand_in/stand_in.h"
#include "engine/objects/world.h"
#include "features/quests/quest_rows.h"
#include "features/quests/window/quest_window_panel.h"

namespace app {
namespace {

using features::QuestManager;

void Advance(StandIn& standIn, const std::string& state) {
  if (state == "fresh") return;
  // For "done" a zero is appended to the text of the command, which multiplies the number by ten:
  // "PLAY_GAMES 12" becomes "PLAY_GAMES 120".
  for (std::string deeds : {"PLAY_GAMES 12", "WIN_GAMES 3", "PLAY_TURNS 14", "KILL_PAWNS 8", "WIN_DUELS 2", "EVOLVE 2"})
    standIn.Command("quest Ann " + deeds + (state == "done" ? "0" : ""));
  standIn.Settle();
  // Leaves before anything is claimed, so that only the progress itself is shown.
  if (state == "toasts") return;
  for (const core::QuestInfo& quest : QuestManager::Instance().Quests())
    if (quest.TemplateId.starts_with(state == "done" ? "daily" : "daily_play")) QuestManager::Claim(quest.QuestKey);
  standIn.Settle();
}

struct QuestUsher : engine::Component {
  engine::Sequence Show(StandIn* standIn, std::string state) {
    co_await engine::Seconds(0.1);
    Advance(*standIn, state);
    if (state == "toasts") co_return;
    // Clears the toasts that the progress may have raised, so that they don't lie over the window.
    if (engine::Object* toasts = world().FindObject("QuestToasts")) toasts->ClearChildren();
    if (state == "older") engine::Spawn<features::QuestPanel>(features::QuestPanel::ResourcePath)->Show();
    else features::QuestWindowPanel::TryShow();
  }
};

}  // namespace

void ShowQuests(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  engine::Object& object = world.Create("Usher");
  object.SurviveScenes();
  QuestUsher& usher = object.Add<QuestUsher>();
  usher.Start(usher.Show(&standIn, state));
  // "overlay" stays in whatever scene is up; the other states go to the main menu, which the
  // usher's object survives.
  if (state != "overlay") engine::LoadScene("MainMenu");
}

}  // namespace app
