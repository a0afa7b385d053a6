// Boats, mascots, emotes, voices, rarities.

#include <doctest/doctest.h>

#include "content/catalogues.h"

using namespace content;

TEST_CASE("an unknown boat or mascot is the first one, an unknown emote none") {
  const Catalogues& all = Get();
  CHECK(all.boats.GetById("royal")->displayName == "Galion royal");
  CHECK(all.boats.GetById("submarine")->boatId == "radeau");
  CHECK(all.ridoz.GetById({})->ridozId == "classic");
  CHECK(all.emotes.GetById("10")->emoteName == "Big brain");
  CHECK(all.emotes.GetById("99") == nullptr);
  // With no boats there is no first one either, so even this lookup can give null.
  CHECK(BoatDatabase().GetById("royal") == nullptr);
  CHECK(all.boats.FindBySkeleton("figures/boat_epave")->boatId == "epave");
  CHECK(all.boats.FindBySkeleton({}) == nullptr);
}

TEST_CASE("a boat's animations are named after its directions, or idle one way") {
  BoatSO boat;
  // One direction alone isn't enough: until the opponent's is set too, the names are idle_north
  // and idle_south, and there is no arrival.
  boat.localDirection = "back";
  CHECK(boat.IdleAnimation(true) == "idle_north");
  CHECK(boat.IdleAnimation(false) == "idle_south");
  CHECK(boat.ArriveAnimation(true) == "");
  // Swaps north and south. Once both directions are named, each side uses its own name in spite of
  // this flag.
  boat.invertDirection = true;
  CHECK(boat.IdleAnimation(true) == "idle_south");
  boat.opponentDirection = "front";
  CHECK(boat.IdleAnimation(false) == "front_idle");
  CHECK(boat.SpecialAnimation(true) == "back_special");
  // The variant takes the place of "idle" after the direction; a plain "idle" has no direction and
  // so no variant.
  CHECK(BoatSO::IdleVariant("front_idle", "2") == "front_2");
  CHECK(BoatSO::IdleVariant("idle", "2") == "");
}

TEST_CASE("a mascot's trick has its own sound or that of all tricks") {
  RidozSO ridoz;
  ridoz.emotesSound.clip = "hello";
  // The entry with the empty name serves tricks that have none of their own, such as idle_special.
  // It must not answer for "idle", which is no trick, nor for an empty name.
  ridoz.specialSounds = {{"", {"any"}}, {"idle_special2", {"hop"}}};
  CHECK(ridoz.SoundFor("emotes")->clip == "hello");
  CHECK(ridoz.SoundFor("idle_special2")->clip == "hop");
  CHECK(ridoz.SoundFor("idle_special")->clip == "any");
  CHECK(ridoz.SoundFor("idle") == nullptr);
  CHECK(ridoz.SoundFor("") == nullptr);
  CHECK(ridoz.PortalColorName() == "violet");
}

TEST_CASE("a voice line is known by its champion and kind") {
  ChampionVoiceSO line{.pawnId = "wakz", .kind = "ban", .killTheKing = true};
  CHECK(line.Id() == "voice_wakz_ban");
  CHECK(line.Exclusive());
  CHECK(line.Duration() == 0);
  // The length comes from this service, but a line without a clip stays at 0 even when the service
  // answers.
  GetServices().clipSeconds = [](ClipId) { return 2.5f; };
  CHECK(line.Duration() == 0);
  line.clip = "laugh";
  CHECK(line.Duration() == 2.5f);
  // The services are shared by the whole program, so the fake must not outlive this test.
  GetServices() = {};
}

TEST_CASE("an unknown rarity is shown as common") {
  auto unknown = static_cast<CosmeticRarity>(8);
  CHECK(CosmeticRarityInfo::Slug(unknown) == "common");
  CHECK(CosmeticRarityInfo::Border(unknown) == CosmeticRarityInfo::Hex(0x9AA0AB));
  CHECK(CosmeticRarityInfo::SkinName(CosmeticRarity::Epic) == "SKIN ÉPIQUE");
  CHECK(CosmeticRarityInfo::Highlight(CosmeticRarity::Legendary) == base::Color{1, 231 / 255.0f, 166 / 255.0f, 1});
}

TEST_CASE("a sound slot without an entry plays the sound of its name") {
  const GameSoundDatabase& sounds = Get().sounds;
  // The clip is made from the folder and the name of the field.
  CHECK(sounds.farmChoirFail.clip == "sounds/farmChoirFail");
  CHECK(sounds.moveSwooshes.size() > 1);
  // A lower bound, so new sounds can be added without touching the test.
  CHECK(GameSoundDatabase::DescribedFields().size() >= 262);
}
