// One player with a phone and a computer, between which he goes to and fro while lines break.

#include "base/clock.h"
#include "base/random.h"
#include "device.h"
#include "net/account/account_channel.h"
#include "net/account/player_profile.h"
#include "net/connection/connection.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace {

using net::NetworkManager;

// One thing that a player can put on. The name is the key in Home::chosen, ids are the values to
// pick from, and an empty one takes the thing off. What worn returns must be the text that putOn
// was given, because the two are compared as they are.
struct Part {
  std::string name;
  std::vector<std::string> ids;
  std::function<void(NetworkManager&, const std::string& id)> putOn;
  std::function<std::string(NetworkManager&)> worn;
};

// The slot is captured by value, as both functions live on in parts long after this call.
Part ThroneSlot(int slot) {
  return {"slot " + std::to_string(slot),
          {"joel", "jeel", "kyria", ""},
          [slot](auto& to, auto& id) { to.loadout.SetThroneSlot(slot, id, ""); },
          [slot](auto& of) { return of.loadout.GetChampionSlot(slot); }};
}

// Most parts are saved through the loadout, while the avatar and the voice go through the
// wardrobe. The readers bring each answer into the form of an id: OrEmpty makes a missing value
// "", and the emotes are joined, so that an empty wheel and one with an empty id both read as "".
const std::vector<Part> parts{{"avatar",
                               {"avatar_1", "avatar_2", "avatar_3"},
                               [](auto& to, auto& id) { to.wardrobe.SaveAvatar(id); },
                               [](auto& of) { return net::OrEmpty(of.wardrobe.CachedIdentity().avatarId); }},
                              {"boat",
                               {"radeau", "royal", "griffon"},
                               [](auto& to, auto& id) { to.loadout.SetBoat(id); },
                               [](auto& of) { return of.loadout.GetPersistedBoatId(); }},
                              {"ridoz",
                               {"classic", "gardiow", "seediow"},
                               [](auto& to, auto& id) { to.loadout.SetRidoz(id); },
                               [](auto& of) { return of.loadout.GetPersistedRidozId(); }},
                              {"king",
                               {"roiApprenti", "princesseApprentie"},
                               [](auto& to, auto& id) { to.loadout.SetKingSkin(id); },
                               [](auto& of) { return of.loadout.GetPersistedKingSkinId(); }},
                              {"start",
                               {"0", "13", ""},
                               [](auto& to, auto& id) { to.loadout.SetStartEmote(id); },
                               [](auto& of) { return of.loadout.GetPersistedStartEmoteId(); }},
                              {"death",
                               {"0", "13", ""},
                               [](auto& to, auto& id) { to.loadout.SetAutoEmoteId(net::AutoEmoteTrigger::Death, id); },
                               [](auto& of) { return of.loadout.GetAutoEmoteId(net::AutoEmoteTrigger::Death); }},
                              {"emotes",
                               {"0", "13", ""},
                               [](auto& to, auto& id) { to.loadout.SetEmoteWheel({id}); },
                               [](auto& of) { return base::Join(of.loadout.GetPersistedEmoteIds(), ","); }},
                              {"voice",
                               {"voice_narkuss_hello", ""},
                               [](auto& to, auto& id) {
                                 to.wardrobe.SaveVoiceSlots("narkuss", {{"pick", id}});
                               },
                               [](auto& of) { return net::OrEmpty(of.wardrobe.GetVoiceFor("narkuss", "pick")); }},
                              ThroneSlot(1),
                              ThroneSlot(3)};

// One account with two devices on the same server and one clock for all. The order of the members
// matters: ann and lines refer to accounts, so it has to be made before them and go after them.
struct Home {
  struct Place {
    std::string name;
    // What the device has stored, kept here while the game is closed. Play gives it to the next
    // Device, and Close takes it back.
    base::Storage disk{""};
    std::unique_ptr<Device> device = {};
  };
  base::FakeClock clock{1'906'545'600'000};
  Clients accounts{{.isDev = true, .thinksAtOnce = true, .seed = 7, .passwordRounds = 1}};
  TestClient& ann = accounts.Enter("Ann");
  server::Lines lines{accounts.server};
  Place phone{"phone"}, computer{"computer"};
  // What the player expects to wear. A part that he hasn't touched has no entry and isn't
  // compared.
  std::map<std::string, std::string> chosen;  // by part, the last

  // The test client gives up its connection, so that the devices alone speak for Ann. Everything
  // in parts is granted beforehand, so that no choice fails for want of owning it.
  Home() {
    accounts.Drop(ann);
    for (const Part& part : parts)
      for (const std::string& id : part.ids) accounts.server.Command("grant Ann item " + id);
  }

  // Time passes in steps of 0.2 seconds: first the clock, then the lines, then the devices. What a
  // device sends in its update therefore travels in the next step. Run(0.4) makes two steps. A
  // closed place is passed over.
  void Run(double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.2) {
      clock.Advance(0.2);
      lines.Exchange();
      for (Place* place : {&phone, &computer})
        if (place->device) place->device->network.Update();
    }
  }

  // Starts the game, or presses PLAY HERE.
  NetworkManager& Play(Place& place) {
    // The faults set by Break last until here. They have to go first, as the server would
    // otherwise still refuse the connection.
    accounts.server.Command("nofaults");
    Run(15);  // another device may come back by itself
    if (!place.device) place.device = std::make_unique<Device>(lines, ann, place.name, place.disk);
    NetworkManager& network = place.device->network;
    // Also called for a device that has been running all along, since the other one may have taken
    // its place meanwhile.
    network.ComeBack();
    for (int second = 0; second < 20 && !network.IsConnected(); ++second) Run(1);
    REQUIRE(network.IsConnected());
    // A game just started knows nothing of the account yet. One that kept running has its profile
    // and must manage without a new request.
    if (!network.profile.Cached().IsLoaded) {  // as the sign-in does
      network.account.GetProfile();
      network.ownership.RefreshOwnership();
    }
    Run(1);
    return network;
  }
  void Close(Place& place) {
    // The settings belong to the device, so they are copied before it is destroyed.
    place.disk = place.device->settings;
    place.device.reset();
  }
  // In each case new connections are refused until Play lifts the faults, so a device can't mend
  // its line by itself. "Offline" cuts the line at once. The other kinds leave it open and attach
  // the fault to the two saving messages, so that it strikes when something is put on.
  void Break(NetworkManager& network, std::string_view kind) {
    accounts.server.Command("fault Ann * RefuseOpen 999");
    if (kind == "Offline") return network.connection.Break();
    for (std::string_view message : {"saveCosmetics", "saveVoiceLoadout"})
      accounts.server.Command(base::Format("fault Ann {0} {1}", message, kind));
  }

  // Empty when the device wears what was chosen last. Otherwise it lists each mismatch, such as
  // "boat: radeau instead of royal; ".
  std::string Differences(NetworkManager& network) {
    std::string differences;
    for (const Part& part : parts)
      if (auto last = chosen.find(part.name); last != chosen.end() && part.worn(network) != last->second)
        differences += base::Format("{0}: {1} instead of {2}; ", part.name, part.worn(network), last->second);
    return differences;
  }
};

}  // namespace

// Plays 20 evenings of six visits with three changes each. The number of the evening is the seed,
// so a failing one can be run again, and the story shown with a failure tells what happened in it.
TEST_CASE("what is put on stays on, on whichever device, in whatever order they come and go") {
  constexpr std::array breaks{"Unread", "Unheard", "Offline"};
  for (unsigned evening = 0; evening < 20; ++evening) {
    Home home;
    base::Random random(evening);
    std::string story;
    CAPTURE(story);
    for (int visit = 0; visit < 6; ++visit) {
      Home::Place& place = random.Below(2) == 0 ? home.phone : home.computer;
      NetworkManager& network = home.Play(place);
      story += "\n" + place.name + ": ";
      for (int i = 0; i < 3; ++i) {
        // About one change in four is made just after the line has been broken, so it may have to
        // wait on the device.
        if (random.Below(4) == 0) {
          std::string_view kind = random.Pick(breaks);
          home.Break(network, kind);
          story += base::Format("({0}) ", kind);
        }
        const Part& part = random.Pick(parts);
        const std::string& id = random.Pick(part.ids);
        part.putOn(network, id);
        // Noted whether or not the server has heard of it: a choice made on a broken line still
        // counts as the last one.
        home.chosen[part.name] = id;
        story += part.name + " " + id + ", ";
        // Two steps are little time, so the next change or the closing may come while a save is
        // still under way.
        home.Run(0.4);
      }
      // Otherwise the device stays on in the background while the player goes to the other one,
      // and a later visit finds it running.
      if (random.Below(2) == 0) {
        home.Close(place);
        story += "closed";
      }
    }
    home.Play(home.phone);  // what it has kept for the server arrives
    // The computer may have kept something too, which arrives when it is played on. The phone is
    // therefore looked at last, when it has to show the same as the computer.
    for (Home::Place* place : {&home.computer, &home.phone}) {
      story += "\n" + place->name + " at last";
      CHECK(home.Differences(home.Play(*place)) == "");
    }
  }
}
