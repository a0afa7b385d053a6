/*
 * Plays a deed while the line is broken and then compares what two devices of the same player
 * hold. Try leads the way: Begin prepares server and menu, Cut sets the faults, Perform does the
 * deed, Mend lifts the faults, and Differences signs in a second client to compare. The game, the
 * server and that second client stay the same from one deed to the next, so each deed has to end
 * with the first client connected again.
 */
#include "app/deeds/doer.h"

#include "content/catalogues.h"
#include "engine/app/scripted_hand.h"
#include "engine/text/text.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/progress/td_progress.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "net/account/account_channel.h"
#include "net/account/player_profile.h"
#include "net/connection/connection.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace {

using Holdings = std::map<std::string, std::string>;

template <class Items>
std::string List(const Items& items) {
  return base::Join(items, ",");
}

// The worn things are handed in, because the two sides keep them in different places: the playing
// client in its loadout, the second device in what its sign-in brought.
Holdings HoldingsOf(net::NetworkManager& network, const net::Cosmetics& worn) {
  using net::OrEmpty;
  const net::PlayerProfile::Values& profile = network.profile.Cached();
  const net::Identity& identity = network.wardrobe.CachedIdentity();
  Holdings held{{"gold", std::to_string(profile.Gold)},
                {"diamonds", std::to_string(profile.Diamonds)},
                {"level", std::to_string(profile.Level)},
                {"experience", std::to_string(profile.Xp)},
                {"terms", std::to_string(profile.TermsVersion)},
                {"first steps seen", std::to_string(profile.HasSeenOnboarding)},
                {"avatar", OrEmpty(identity.avatarId)},
                {"border", OrEmpty(identity.borderId)},
                {"name style", OrEmpty(identity.nameStyleId)},
                {"banner", OrEmpty(identity.plateId)},
                {"king", OrEmpty(worn.kingSkinId)},
                {"ridoz", OrEmpty(worn.ridozId)},
                {"boat", OrEmpty(worn.boatId)},
                {"emotes", List(OrEmpty(worn.selectedEmoteIds))},
                {"throne", List(OrEmpty(worn.selectedChampions))},
                {"skins", List(OrEmpty(worn.selectedChampionSkins))},
                {"skins on the throne", List(OrEmpty(worn.selectedChampionSlotSkins))}};
  for (const auto& [champion, voices] : network.wardrobe.VoiceLoadout())
    for (const auto& [slot, voice] : voices) held["voice of " + champion + " " + slot] = voice;
  // Only owned champions get an entry. One that a single side owns shows up in Differences as
  // "yes" against an empty string.
  for (const content::PawnSO* champion : content::Get().pawns.Champions())
    if (network.ownership.IsPawnOwned(champion->pawnId.String())) held["owns " + champion->pawnId.String()] = "yes";
  return held;
}

}  // namespace

Doer::Doer() : AtPuzzles({.language = "en"}) {}

bool Doer::Perform(const Act& act) {
  // A function counts as done once it returns; only scripts can report a fault.
  if (act.more) return act.more(*this), true;
  engine::Object& object = world().Create("Hand");
  // Scripts may cross from one scene into another, and the hand has to last until its final step.
  object.SurviveScenes();
  auto& hand = object.Add<engine::ScriptedHand>();
  hand.Do(act.script);
  while (!hand.IsDone()) Run(step);
  // Copied out before the object that holds the hand is destroyed.
  std::string fault = hand.Fault();
  Destroy(object);
  if (!fault.empty()) MESSAGE(fault);
  return fault.empty();
}

// Reads the count from lines of a name, a space and a number: for "openChest 2" the gap is at 9
// and the result is 2.
int Doer::Answered(std::string_view message) {
  std::string counts = standIn.Command("actions");
  for (std::string_view line : base::Split(counts, "\n"))
    if (std::size_t gap = line.find(' '); line.substr(0, gap) == message)
      return base::ParseNumber<int>(line.substr(gap + 1)).value();
  FAIL("the server doesn't know " << message);
  // Not reached, as FAIL ends the test case; the compiler wants a value.
  return 0;
}

void Doer::Begin(const Deed& deed) {
  // Pieces between semicolons are sent one by one. Empty ones are skipped, so a deed without
  // commands sends nothing.
  for (std::string_view command : base::Split(deed.given, ";"))
    if (!base::Trim(command).empty()) standIn.Command(base::Trim(command));
  // The menu is loaded after the commands, so that it opens on the state they made.
  engine::LoadScene("MainMenu");
  Run(1);
  REQUIRE(Perform(deed.before));
}

void Doer::Cut(std::string_view message, Break kind) {
  if (kind != Break::Offline) standIn.Command(base::Format("fault Ann {0} {1}", message, base::NameOf(kind)));
  // Keeps the client from coming back before Mend. It is set before the break below, or a quick
  // reconnection could slip in between. For the other kinds the line stays up until the message
  // itself meets its fault.
  standIn.Command("fault Ann * RefuseOpen 999");
  if (kind == Break::Offline) network().connection.Break();
}

void Doer::Mend() {
  standIn.Command("nofaults");
  RunUntil([this] { return network().IsConnected(); });
  // Leaves time after the reconnection for whatever the client still has to send.
  Run(3);
}

std::string Doer::WordsOfFailure() {
  for (engine::Text* text : world().All<engine::Text>())
    for (const char* word : {"onnection lost", "No answer", "not connected", "Offline", "offline"})
      if (text->text.find(word) != std::string::npos) return text->text;
  return "";
}

std::string Doer::Differences() {
  // Taken before the second device signs in, so that the comparison shows what this client held by
  // itself.
  Holdings here = HoldingsOf(network(), network().loadout.Current());
  if (!_tablet) _tablet = std::make_unique<app::OtherPlayer>(standIn, "Ann");
  else _tablet->network.Connect(standIn.AccountOf("Ann").idToken);
  for (int i = 0; i < 4; ++i) {
    // Asked for in the second round, after the first has carried the sign-in forward; the
    // remaining rounds bring the answer.
    if (i == 1) _tablet->network.ownership.RefreshOwnership();
    standIn.Settle();
    _tablet->Update();
  }
  Holdings there = HoldingsOf(_tablet->network, _tablet->network.wardrobe.CachedCosmetics());
  _tablet->network.Disconnect();
  standIn.Settle();
  // The tablet has signed off by now. The next deed relies on this client being connected, so the
  // wait belongs here.
  network().ComeBack();
  RunUntil([this] { return network().IsConnected(); });

  std::string differences;
  Holdings both = here;
  // Gives the names from both sides, so a thing held by only one is compared too. The loop needs
  // this separate map, because operator[] adds missing names to the other two.
  both.insert(there.begin(), there.end());
  for (const auto& [what, value] : both)
    if (here[what] != there[what])
      differences += base::Format("{0}: \"{1}\" here, \"{2}\" there\n", what, here[what], there[what]);
  return differences;
}

void Doer::Try(const Deed& deed, Break kind) {
  CAPTURE(deed.name);
  Begin(deed);
  // Counted after Begin, whose commands and steps may have used the same message. With 3 before
  // and 4 at the end, the deed was answered once.
  int before = Answered(deed.message);
  Cut(deed.message, kind);
  if (kind == Break::Offline) Run(4);
  // The result is left aside, since without a connection a button may rightly be out of reach.
  Perform(deed.act);
  Run(5);
  std::string told = WordsOfFailure();
  Mend();
  int times = Answered(deed.message) - before;
  MESSAGE(deed.name << " " << times << " '" << told << "'");
  CHECK(Differences() == "");
}

void TryAll(Break kind) {
  // With the environment variable DEED set to the name of a row, only that row is tried.
  const char* only = std::getenv("DEED");
  Doer game;
  for (const Deed& deed : AllDeeds())
    if (!only || deed.name == only) game.Try(deed, kind);
}
