// What players have their champions say.
#include "server/clients.h"

namespace {

// The slots are the inside of a JSON object, and empty text clears them. A refusal brings no
// voiceLoadoutSaved, so the result then doesn't exist.
Json Choose(Clients& all, TestClient& player, const std::string& champion, const std::string& slots) {
  all.Say(player, R"({"action":"saveVoiceLoadout","pawnId":")" + champion + R"(","voiceSlots":{)" + slots + "}}");
  return all.Hear(player, "voiceLoadoutSaved");
}

std::string LoadoutOf(Clients& all, TestClient& player) {
  all.Say(player, R"({"action":"getProfile"})");
  return all.Hear(player, "profileResult")["voiceLoadout"].Write();
}

}  // namespace

TEST_CASE("a champion's lines are kept only if all are its own, owned and in slots that it has") {
  Clients all;
  TestClient& ann = all.Enter("Ann");
  CHECK(Choose(all, ann, "shark", R"("death":"voice_shark_ouch")")["voicePawnId"].Text() == "shark");
  // In turn: a line not owned yet, one of another champion, an empty one, an unknown slot, and a
  // spell that this champion hasn't got. The loadout read afterwards is still the first one.
  for (const char* refused : {R"("death":"voice_shark_finale")", R"("death":"voice_wakz_ouch")", R"("death":"")",
                              R"("dance":"voice_shark_hello")", R"("spell_doubleHarvest":"voice_shark_hello")"}) {
    CAPTURE(refused);
    CHECK_FALSE(Choose(all, ann, "shark", refused).Exists());
  }
  CHECK_FALSE(Choose(all, ann, "nobody", "").Exists());
  CHECK(LoadoutOf(all, ann) == R"({"shark":{"death":"voice_shark_ouch"}})");

  all.server.Command("grant Ann item voice_shark_finale");
  CHECK(Choose(all, ann, "shark", R"("regicide":"voice_shark_finale")").Exists());
  // Saving replaces the champion's whole set, so the line for "death" is gone.
  CHECK(LoadoutOf(all, ann) == R"({"shark":{"regicide":"voice_shark_finale"}})");
  CHECK(Choose(all, ann, "shark", "")["voiceSlots"].IsObject());
  // Without any lines the champion drops out of the loadout altogether, rather than staying with
  // an empty set.
  CHECK(LoadoutOf(all, ann) == "{}");
}
