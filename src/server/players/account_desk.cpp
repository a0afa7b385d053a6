/*
 * Registers the account actions: version, language, profile, names, guest accounts, terms and
 * onboarding. Handlers that change something load a User, alter that copy and save it, so a change
 * without Save is lost. Both naming and guest handling pass through Name, which also equips a new
 * player, and starter gold is given through GiveStarterGold alone, which keeps it to once for each
 * user.
 */
#include "server/players/account_desk.h"

#include "base/random.h"
#include "core/model/game_version.h"
#include "core/model/server_records.h"
#include "core/rules/cosmetic_defaults.h"
#include "core/rules/reasons.h"
#include "core/rules/username_validator.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wire/account_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/pool/user_pool.h"

namespace server {
namespace {

// One record serves all the actions here that carry data; each handler reads just the fields it
// needs.
struct AccountRequest {
  std::string clientVersion;
  std::string language;
  std::string idToken;
  std::string username;
  int version = 0;
  std::string ageBracket;
  FIELDS(AccountRequest, clientVersion, language, idToken, username, version, ageBracket)
};

// As `net::ProfileResult` reads it: users are kept by the same keys.
struct ToldProfile : Profile {
  static constexpr std::string_view type = "profileResult";
  static constexpr bool writesDefaults = true;
  bool hasProfile = false;
  int xpForNextLevel = 0;
  Medals completedPuzzles;
  std::int64_t serverNowUtc = 0;
  FIELDS_AFTER(Profile, ToldProfile, hasProfile, xpForNextLevel, completedPuzzles, serverNowUtc)
};

}  // namespace

AccountDesk::AccountDesk(const Parts& parts) : _parts(parts) {
  AnswerStart();
  AnswerNames();
  AnswerGuests();
  AnswerSteps();
}

void AccountDesk::AnswerStart() {
  Actions& actions = _parts.actions;
  actions.On<AccountRequest>("checkVersion", [this](const UserId& sender, const AccountRequest& ask) {
    const std::string& least = _parts.data.rules.minVersion;
    _parts.connections.Send(sender,
                            net::VersionCheck{core::GameVersion::IsCompatible(ask.clientVersion, least), least});
  });
  actions.On<AccountRequest>("setLanguage", [this](const UserId& sender, const AccountRequest& ask) {
    constexpr std::string_view languages[] = {"fr", "en", "es", "de", "it", "pt"};
    // Thrown before the user is loaded, so an unlisted language leaves the saved one as it was.
    if (std::ranges::find(languages, ask.language) == std::end(languages)) throw Ignored("no language of ours");
    User user = _parts.users.Get(sender);
    user.language = ask.language;
    _parts.users.Save(user);
  });
  actions.On("getProfile", [this](const UserId& sender) { TellProfile(_parts.users.Get(sender)); });
  actions.On("getInventory", [this](const UserId& sender) {
    _parts.connections.Send(sender, InventoryOf(_parts.users.Get(sender), _parts.data.shop.commonItems));
  });
  actions.On("getCurrency", [this](const UserId& sender) {
    User user = _parts.users.Get(sender);
    _parts.connections.Send(sender, net::CurrencyResult{user.gold, user.diamonds});
  });
}

void AccountDesk::TellProfile(const User& user) {
  const Clock& clock = _parts.clock;
  // The values fill ToldProfile by position: first the Profile part, taken from the user, then its
  // own fields in the order they are declared. Reordering those fields means reordering these
  // values.
  _parts.connections.Send(user.id, ToldProfile{user, user.Exists(), XpForNextLevel(_parts.data.economy, user.level),
                                               _parts.users.MedalsOf(user.id), clock.Told(clock.Now())});
}

// --- names ------------------------------------------------------------------------------------------

void AccountDesk::AnswerNames() {
  Actions& actions = _parts.actions;
  actions.On<AccountRequest>("checkUsername", [this](const UserId& sender, const AccountRequest& ask) {
    // The answer reserves nothing: another player may take the name meanwhile, which is why
    // setUsername runs the same WhyNot again.
    _parts.connections.Send(sender, net::CheckUsernameResult{ask.username, WhyNot(ask.username, sender).empty()});
  });
  actions.On<AccountRequest>("setUsername", [this](const UserId& sender, const AccountRequest& ask) {
    net::Text refusal = net::UnlessEmpty(WhyNot(ask.username, sender));
    if (!refusal) {
      User user = _parts.users.Get(sender);
      Name(user, ask.username);
      _parts.users.Save(user);
    }
    _parts.connections.Send(sender, net::UsernameResult{!refusal, refusal, ask.username});
  });
}

// Gives the refusal in French, or an empty string when the name may be used. The form is checked
// first, so IsFree is asked only about valid names.
std::string AccountDesk::WhyNot(const std::string& name, const UserId& forUser) const {
  if (auto valid = core::UsernameValidator::Validate(name); !valid) return valid.Refusal.InFrench();
  return _parts.users.IsFree(name, forUser) ? "" : std::string(core::reasons::NameTaken.French);
}

void AccountDesk::Name(User& user, const std::string& name) {
  // Tested before Rename, so it sees the user as he was loaded. One who exists already keeps his
  // pawns, skins and avatar and changes only his name.
  if (!user.Exists()) {
    const CommonItems& common = _parts.data.shop.commonItems;
    user.unlockedPawns = _parts.data.rules.starters;
    user.kingSkinId = core::CosmeticDefaults::KingSkins[0];
    user.ridozId = core::CosmeticDefaults::Reraze[0];
    user.boatId = core::CosmeticDefaults::Boats[0];
    user.selectedEmoteIds = {std::string(core::CosmeticDefaults::DefaultEmoteWheel[0])};
    // Told at sign-in, these replace the skins that another account has left on the device.
    user.selectedChampions.assign(net::LoadoutStore::DefaultChampions.begin(),
                                  net::LoadoutStore::DefaultChampions.end());
    // Keeps as many skin entries as champions; the added ones hold their default value.
    user.selectedChampionSkins.resize(user.selectedChampions.size());
    user.avatarId = common.defaultAvatarId;
    user.borderId = common.defaultBorderId;
    user.nameStyleId = common.defaultNameStyleId;
    user.plateId = common.defaultPlateId;
  }
  // Works on the caller's copy, and each caller saves the user afterwards.
  _parts.users.Rename(user, name);
}

// --- guests -----------------------------------------------------------------------------------------

void AccountDesk::AnswerGuests() {
  Actions& actions = _parts.actions;
  actions.On<AccountRequest>("guestSetup", [this](const UserId& sender, const AccountRequest& ask) {
    auto claims = _parts.pool.ReadIdToken(ask.idToken);
    User user = _parts.users.Get(sender);
    // The token must be readable, name the sender himself and belong to a guest. A guest who
    // already exists passes too, but is not set up again: he is just told his present name.
    bool isGuest = claims && claims->sub == sender && _parts.pool.IsGuest(*claims);
    if (isGuest && !user.Exists()) {
      user.isGuest = true;
      Name(user, InventName());
      _parts.users.Save(user);
    }
    _parts.connections.Send(sender, net::GuestSetupResult{isGuest, user.username});
  });
  actions.On<AccountRequest>("upgradeGuestAccount", [this](const UserId& sender, const AccountRequest& ask) {
    auto claims = _parts.pool.ReadIdToken(ask.idToken);
    User user = _parts.users.Get(sender);
    std::string name = ask.username.empty() ? user.username : ask.username;
    bool hasAddress = claims && claims->sub == sender && !_parts.pool.IsGuest(*claims);
    // A missing token, one of another user and one that is still a guest's all give the same code.
    // Only with a fitting token is the name looked at.
    std::string problem = hasAddress ? WhyNot(name, sender) : "email_not_verified";
    int starterGold = 0;
    if (problem.empty()) {
      // Has to come before GiveStarterGold, which gives a guest nothing.
      user.isGuest = false;
      Name(user, name);
      starterGold = GiveStarterGold(user);
      _parts.users.Save(user);
    }
    _parts.connections.Send(sender, net::GuestUpgradeResult{.success = problem.empty(),
                                                            .error = net::UnlessEmpty(problem),
                                                            .username = user.username,
                                                            .gold = user.gold,
                                                            .starterGold = starterGold});
  });
}

std::string AccountDesk::InventName() const {
  for (;;) {
    // Keeps the number at six digits: a draw of 0 gives Guest100000, and 899'999 gives
    // Guest999999. The loop draws again until a name is free.
    std::string name = "Guest" + std::to_string(base::SharedRandom().Below(900'000) + 100'000);
    if (_parts.users.IsFree(name)) return name;
  }
}

int AccountDesk::GiveStarterGold(User& user) const {
  // For a guest the test stops before the exchange, so his flag stays unset and he can still get
  // the gold when he upgrades. For others the exchange sets the flag and gives its old value, so a
  // second call returns 0.
  if (user.isGuest || std::exchange(user.hasStarterGold, true)) return 0;
  user.gold += _parts.data.economy.starterGold;
  return _parts.data.economy.starterGold;
}

// --- first steps ------------------------------------------------------------------------------------

void AccountDesk::AnswerSteps() {
  Actions& actions = _parts.actions;
  actions.On<AccountRequest>("acceptTerms", [this](const UserId& sender, const AccountRequest& ask) {
    User user = _parts.users.Get(sender);
    bool isOldEnough = ask.ageBracket == "15+" || ask.ageBracket == "13-14";
    if (isOldEnough) user.ageBracket = ask.ageBracket;
    // Needs a positive version and a known age bracket, from this request or an earlier one. With
    // "13-14" stored, an empty bracket is accepted, but an unlisted one is refused despite the
    // stored value. A refusal skips Save, so a bracket sent with version 0 is not kept.
    bool isAccepted = ask.version > 0 && !user.ageBracket.empty() && (isOldEnough || ask.ageBracket.empty());
    if (isAccepted) {
      // Never lowers the accepted version: with 3 stored, a request for 2 leaves 3.
      user.termsVersion = std::max(user.termsVersion, ask.version);
      _parts.users.Save(user);
    }
    _parts.connections.Send(sender, net::TermsResult{isAccepted});
  });
  actions.On("markOnboardingSeen", [this](const UserId& sender) {
    User user = _parts.users.Get(sender);
    user.hasSeenOnboarding = true;
    // GiveStarterGold changes the user right here, so the offer and the balance must be read after
    // it. A guest without the gold gets 0 now and sees the amount as an offer; a full account gets
    // it now and sees an offer of 0.
    net::OnboardingMarked marked{.isGuest = user.isGuest, .starterGold = GiveStarterGold(user)};
    marked.starterGoldOffer = user.hasStarterGold ? 0 : _parts.data.economy.starterGold;
    marked.gold = user.gold;
    _parts.users.Save(user);
    _parts.connections.Send(sender, marked);
  });
}

}  // namespace server
