// From the collection into the voice window, by mouse and by finger.
#include "app/collection/in_collection.h"
#include "app/voices/listening.h"
#include "features/voices/collection_voice_button.h"
#include "features/voices/voice_preview_scenarios.h"
#include "features/voices/window/voice_window_panel.h"
#include "features/voices/window/voice_window_view.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/sound/sound_manager.h"

using namespace features;

namespace {

// The member heard is set up after the base InCollection, when the game already runs, and before
// the constructor's body looks at wakz. A test can therefore call Take without any preparation,
// and each Take starts a new record.
struct InVoices : InCollection {
  explicit InVoices(const Start& start = {}) : InCollection(start) { Look("wakz"); }
  void Open() { Do("click VoiceButton; wait 0.4"); }
  CollectionVoiceButton& button() { return *world().Find<CollectionVoiceButton>(); }
  // Closed windows count as well, so a test can still look inside after Escape.
  VoiceWindowView& view() { return *world().Find<VoiceWindowView>(engine::Inactive::Include); }
  std::string Says(const std::string& slot) {
    return world().FindObject("Slot_" + slot)->Get<VoiceSlotCellView>()->voiceText->text;
  }
  net::VoicesBySlot Saved(const std::string& champion = "wakz") { return network().wardrobe.GetVoiceSlots(champion); }
  std::size_t TileCount() { return world().All<VoiceTileView>().size(); }

  VoiceListener& heard = VoiceListener::Begin();
};

}  // namespace

TEST_CASE("lines are put into slots by click and by drag, taken out again, and outlast the program") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    InVoices game({.isPhone = isPhone});
    game.Open();
    game.Do("click Slot_pick; click Voice_voice_wakz_hello; drag Voice_voice_wakz_ouch Slot_death; wait 0.7");
    CHECK(game.Says("pick").starts_with("On rigole"));
    CHECK(game.Says("death") == "Pas drôle…");
    // The drag fills duelwin with victory, and the click on that same line takes it out again,
    // which leaves the slot mute.
    game.Do("drag Voice_voice_wakz_victory Slot_duelwin; wait 0.2; click Voice_voice_wakz_victory; wait 0.2");
    CHECK(game.Says("duelwin") == "Muet");
    CHECK_FALSE(game.Shows("(essai)"));

    // The finale has not been granted here, so neither the click nor the drag puts it into a slot.
    // Dropping hello on the close button leaves it where it was, in pick.
    game.Do(
        "click Voice_voice_wakz_finale; drag Voice_voice_wakz_finale Slot_ban; drag Voice_voice_wakz_hello "
        "CloseVoices");
    // The last changes need a moment to reach the server before the program is ended. What is read
    // after the new start can then only be what was kept outside it, and the emptied duelwin has
    // no entry there.
    game.Run(0.2);
    game.Kill();
    game.Launch({.scene = "MainMenu"});
    game.Run(0.2);
    CHECK(game.Saved() == net::VoicesBySlot{{"death", "voice_wakz_ouch"}, {"pick", "voice_wakz_hello"}});
  }
}

TEST_CASE_FIXTURE(InVoices,
                  "the stage speaks at the scene's moment in every round, and tries the line that is pointed at") {
  network().wardrobe.SaveVoiceSlots("wakz", {{"death", "voice_wakz_ouch"}});
  Open();
  Do("click Slot_death; wait 1.9");
  // The moment of death lies between 1.9 and 2.3 s after the click: nothing is heard up to the
  // first, and the line has begun by the second.
  CHECK(heard.Take() == "");
  Run(0.4);
  CHECK(heard.Take() == "wakz_ouch");
  CHECK(view().tilesGrid->cell.y == 140);
  CHECK_FALSE(Shows("(essai)"));
  // Each call of the condition empties the record, so it holds in the one step in which the line
  // begins again, in the scene's next round.
  RunUntil([&] { return heard.Take() == "wakz_ouch"; }, 15);

  Do("move Voice_voice_wakz_finale; wait 2");
  CHECK(Shows("(essai)"));
  CHECK(heard.Take() == "wakz_finale");
  // With the stage closed, pointing at a line no longer plays it, and the tiles go back from a
  // height of 140 to 178.
  Do("click CloseStage; wait 0.4; move Voice_voice_wakz_hello; wait 2");
  CHECK(heard.Take() == "");
  CHECK(view().tilesGrid->cell.y == 178);

  // The death scene is left after 0.6 s, well before its line is due. The ban slot has no line, so
  // even 9 s later all is quiet and the stage is gone.
  Do("click Slot_death; wait 0.6; click Slot_ban; wait 9");
  CHECK(heard.Take() == "");
  CHECK(view().tilesGrid->cell.y == 178);
}

TEST_CASE_FIXTURE(InVoices, "before a kill the spell's own line is heard, if it ends in time") {
  // The slot is returned as a copy, because the list it is found in ends with the lambda. Its
  // spell gives the key under which the cast line is saved below.
  const content::VoiceSlot kill = [] {
    auto slots = VoiceSlots::For(content::Get().pawns.GetPawnById("wakz"));
    return *std::ranges::find(slots, "kill", &VoiceSlot::Key);
  }();
  std::string cast = "attack", expected = "wakz_attack wakz_victory";
  // The case runs once for each subcase, with a new game. This one keeps the values above: attack
  // ends before the kill, so both lines are heard. The finale would run into the kill's line and
  // is left out.
  SUBCASE("a short one") {}
  SUBCASE("a long one") { cast = "finale", expected = "wakz_victory"; }
  Grant("item voice_wakz_finale");
  Look("wakz");
  network().wardrobe.SaveVoiceSlots(
      "wakz", {{"kill", "voice_wakz_victory"}, {VoiceSlots::SpellKey(kill.Spell->Id), "voice_wakz_" + cast}});
  Open();
  Do("click Slot_kill; wait 2.6");
  CHECK(heard.Take() == expected);
}

TEST_CASE_FIXTURE(InVoices, "a dragged line repeats; a silent slot doesn't take it, nor does a window that closes") {
  Look("shark");
  Open();
  Do("press Voice_voice_shark_attack; move Slot_ban; wait 3");
  // How often the line repeats in 3 s is left open; twice is enough to show that it does.
  CHECK(heard.Take().starts_with("shark_attack shark_attack"));
  SUBCASE("a passive spell") { Do("move Slot_spell_doubleHarvest; release Slot_spell_doubleHarvest"); }
  SUBCASE("Escape") {
    // Escape comes while the button is still held, so the release falls on a window that is
    // closing and must not fill a slot.
    Do("key Escape; release 400,300; wait 0.5");
    CHECK_FALSE(VoiceWindowPanel::IsOpen());
    CHECK(navigator().IsPageActive("Collection"));
  }
  CHECK_FALSE(view().object().FindDeep("VoiceGhost"));
  CHECK_FALSE(VoiceDirector::IsPreviewPlaying());
  CHECK(Saved("shark").empty());
}

TEST_CASE_FIXTURE(InVoices, "muted voices are said to be, and one click brings them back") {
  ui::SoundManager::Instance().SetVolume(ui::Volumes::Voice, 0);
  Open();
  Do("click Voice_voice_wakz_hello; wait 0.5");
  CHECK(heard.Take() == "");
  Do("click Unmute; click Voice_voice_wakz_hello; wait 0.1");
  CHECK(heard.Take() == "wakz_hello");
  CHECK(ui::SoundManager::Instance().Volume(ui::Volumes::Voice) == 0.5625f);
  CHECK_FALSE(Shows("Les voix sont coupées"));
}

TEST_CASE_FIXTURE(InVoices,
                  "the chips filter the lines, the count stays, and another page or a draft closes the window") {
  Open();
  standIn.Command("grant Ann item voice_wakz_taunt");
  Do("wait 0.2; click VoiceFilter2");
  // The filter leaves 3 tiles, but the count below still speaks of all 8 lines.
  CHECK(TileCount() == 3);
  CHECK(Shows("5 / 8"));
  Do("click VoiceFilter1");
  CHECK(TileCount() == 5);
  CHECK(view().tilesGrid->object().Child(0)->Name() == "Voice_voice_wakz_taunt");
  SUBCASE("another page") { navigator().OpenPage("Lobby"); }
  SUBCASE("a draft") { controller().status->SetState(menu::MenuState::Draft); }
  Run(0.5);
  CHECK_FALSE(VoiceWindowPanel::IsOpen());
}

TEST_CASE_FIXTURE(InVoices, "the voice button marks new lines, and is locked with its champion") {
  CHECK(engine::IsActive(button().pip));
  Open();
  Do("click CloseVoices");
  Look("wakz");
  CHECK_FALSE(engine::IsActive(button().pip));
  standIn.Command("grant Ann item voice_wakz_taunt");
  Run(0.2);
  CHECK(engine::IsActive(button().pip));

  // The colour for an owned champion is kept to compare with that for joel, who is locked: there
  // the click brings a hint, gone 2 s later, instead of the window.
  Color lit = button().label->color;
  Look("joel");
  Open();
  CHECK_FALSE(VoiceWindowPanel::IsOpen());
  CHECK(Shows("pour choisir ses voix."));
  CHECK(button().label->color != lit);
  Run(2);
  CHECK_FALSE(Shows("pour choisir ses voix."));
  Look("wakz");
  CHECK(button().label->color == lit);
}

TEST_CASE_FIXTURE(InVoices, "every slot of a match has a scene, and a line that is too long for it is flagged") {
  // The check works both ways: a slot used in a match must have a scene, and one that is not must
  // have none. Champions that the collection hides are passed over.
  for (const content::PawnSO* champion : content::Get().pawns.allPawns)
    for (const VoiceSlot& slot : VoiceSlots::For(champion))
      if (champion->showInCollection) CHECK(VoicePreviewScenarios::For(champion, &slot).has_value() == slot.InGame());

  standIn.Command("grant Ann item voice_gobgg_finale");
  // One line goes into two slots, so the difference in what they say comes from the slot: ban
  // shows its words, while death has room for 3 s and warns instead.
  network().wardrobe.SaveVoiceSlots("gobgg", {{"ban", "voice_gobgg_finale"}, {"death", "voice_gobgg_finale"}});
  VoiceWindowPanel::Open(content::Get().pawns.GetPawnById("gobgg"));
  CHECK(Says("ban") == "L'hymne du samedi");
  CHECK(Says("death") == "plus de 3 s, longue en partie");
}
