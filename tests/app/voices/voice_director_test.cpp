// Who is heard in a match, and in which order.
#include "app/player_in_match.h"
#include "app/voices/listening.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "net/match/match_channel.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/sound/sound_manager.h"

using namespace features;
using enum match::VoicePriority;

namespace {

// The name must be that of a line in the catalog, since the result is dereferenced at once. Clips
// are heard later under the name without voice_.
const ChampionVoiceSO& LineCalled(const std::string& name) {
  return *content::ChampionVoiceCatalog::Get("voice_" + name);
}

bool Ask(VoicePriority priority, const std::string& name, float limit = VoiceQueue::NoLimit) {
  return VoiceDirector::Instance().RequestVoice(priority, LineCalled(name), limit);
}

}  // namespace

TEST_CASE("a full queue of lines makes room only for a more urgent one, at the cost of its latest least urgent") {
  // Blank lines will do, since the test knows them only by their place in the array. Two wait as
  // SpellOpponent and six as SpellLocal, and with these eight the queue is full.
  ChampionVoiceSO lines[10];
  VoiceQueue queue;
  for (int i = 0; i < 8; ++i) CHECK(queue.Add(i < 2 ? SpellOpponent : SpellLocal, lines[i], 0));
  CHECK(queue.Add(Draft, lines[3], 0));  // it waits already
  CHECK_FALSE(queue.Add(SpellOpponent, lines[8], 0));
  CHECK(queue.Add(DuelDeathLocal, lines[9], 0));
  std::string order;
  while (const ChampionVoiceSO* next = queue.TakeNext(0)) order += std::to_string(next - lines);
  CHECK(order == "92345670");
}

TEST_CASE_FIXTURE(RunningGame, "champions speak one at a time, and lines that come too late are dropped") {
  VoiceListener& heard = VoiceListener::Begin();
  float needed = LineCalled("tioo_attack").Duration();
  // The limit has to cover the line's own length: with 0.1 s less it is refused at once.
  CHECK_FALSE(Ask(SpellLocal, "tioo_attack", needed - 0.1f));
  CHECK(Ask(SpellLocal, "narkuss_attack"));
  CHECK(Ask(SpellLocal, "narkuss_attack"));
  CHECK(Ask(EvolveLocal, "huz_attack"));
  CHECK(Ask(DuelWinLocal, "gobgg_finale"));  // longer than the others may wait
  // This leaves 0.1 s for waiting, which is over before the lines ahead have ended.
  CHECK(Ask(RegicideLocal, "tioo_attack", needed + 0.1f));
  Run(7);
  CHECK(heard.Take() == "narkuss_attack gobgg_finale");

  Ask(SpellLocal, "narkuss_attack");
  Ask(SpellLocal, "huz_attack");
  world().scenes().Load("Empty");
  Run(3);
  CHECK(heard.Take() == "narkuss_attack");
}

TEST_CASE_FIXTURE(RunningGame,
                  "a line in another champion's slot is silent, and offline only the player's side speaks") {
  VoiceListener& heard = VoiceListener::Begin();
  net::VoiceLoadout odd{{"shark", {{"death", "voice_wakz_ouch"}, {"ban", "voice_shark_nothing"}}}};
  // The slots stand for a line of another champion, an id with the right prefix that still yields
  // nothing, a slot without an entry, and no slot name.
  for (const char* slot : {"death", "ban", "pick", ""}) CHECK_FALSE(VoiceDirector::FromLoadout(&odd, "shark", slot));

  network().wardrobe.SaveVoiceSlots("shark", {{"pick", "voice_shark_hello"}});
  CHECK_FALSE(VoiceDirector::RequestSide(Draft, false, "shark", "pick"));
  CHECK(VoiceDirector::RequestDraft("shark", "pick"));
  CHECK_FALSE(VoiceDirector::RequestIfIdle(SelectLocal, "player1", "shark", "pick"));
  Run(0.1);
  CHECK(heard.Take() == "shark_hello");

  // By then shark_hello has ended, so the refusal below comes from the volume and not from a busy
  // voice.
  Run(3);
  ui::SoundManager::Instance().SetVolume(ui::Volumes::Voice, 0);
  CHECK_FALSE(VoiceDirector::RequestIfIdle(SelectLocal, "player1", "shark", "pick"));  // for its usual sound
}

TEST_CASE("in an online match both sides' champions say what their players chose") {
  PlayerInMatch ann;
  VoiceListener& heard = VoiceListener::Begin();
  app::OtherPlayer& bob = ann.standIn.AddPlayer("Bob");
  ann.network().wardrobe.SaveVoiceSlots("shark", {{"select", "voice_shark_hello"}, {"evolve", "voice_shark_attack"}});
  // Both play the shark with different lines for evolve, so the line that is heard tells whose
  // choice was used.
  bob.network.wardrobe.SaveVoiceSlots("shark", {{"evolve", "voice_shark_victory"}});
  bob.network.match.JoinGame();
  ann.network().match.JoinGame();
  ann.WaitUntilPlanning(0);

  base::Name own = ann.Pawn("shark").Id, other(bob.UserId() + "_shark");
  ann.Select(own);
  ann.Run(2);
  CHECK(heard.Take() == "shark_hello");

  auto playTurn = [&](std::vector<core::GameAction> ofBob) {
    int turn = ann.State().TurnNumber;
    bob.Submit(std::move(ofBob));
    ann.Submit();
    ann.WaitUntilPlanning(turn + 1);
    ann.Run(1.5);
  };
  // Only Ann's energy is looked at. Bob has passed the same turns without acting, and his
  // evolution relies on his having enough by then too.
  auto canEvolve = [&] { return ann.Match().GetLocalPlayer()->Energy >= ann.Pawn("shark").NextEvolutionCost(); };
  while (!canEvolve() && ann.State().TurnNumber < 10) playTurn({});
  playTurn({{.Type = core::ActionType::Evolve, .PawnId = other, .TargetPawnId = other}});
  CHECK(heard.Take() == "shark_victory");
  ann.Enter({.Type = core::ActionType::Evolve, .PawnId = own});
  playTurn({});
  CHECK(heard.Take().ends_with("shark_attack"));
}
