#include "server/players/account_desk.h"

#include "base/random.h"
#include "core/model/game_version.h"
#include "core/model/server_records.h"
#include "core/rules/cosmetic_defaults.h"
#include "core/rules/reasons.h"
#include "core/rules/username_validator.h"
#include "net/wire/answers.h"
#include "net/wardrobe/loadout_store.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/pool/user_pool.h"

namespace server {
namespace {

struct AccountRequest {
  std::string clientVersion;
  std::string language;
  std::string idToken;
  std::string username;
  int version = 0;
  std::string ageBracket;
  FIELDS(AccountRequest, clientVersion, language, idToken, username, version, ageBracket)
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
    net::ServerMessage message{.type = "versionCheck"};
    message.compatible = core::GameVersion::IsCompatible(ask.clientVersion, least);
    message.minVersion = least;
    _parts.connections.Send(sender, message);
  });
  actions.On<AccountRequest>("setLanguage", [this](const UserId& sender, const AccountRequest& ask) {
    constexpr std::string_view languages[] = {"fr", "en", "es", "de", "it", "pt"};
    if (std::ranges::find(languages, ask.language) == std::end(languages)) throw Ignored("no language of ours");
    User user = _parts.users.Get(sender);
    user.language = ask.language;
    _parts.users.Save(user);
  });
  actions.On("getProfile", [this](const UserId& sender) { TellProfile(_parts.users.Get(sender)); });
  actions.On("getInventory", [this](const UserId& sender) {
    const CommonItems& common = _parts.data.shop.commonItems;
    _parts.connections.Send(sender, InventoryMessage(_parts.users.Get(sender)), base::WriteJson(common));
  });
  actions.On("getCurrency", [this](const UserId& sender) {
    _parts.connections.Send(sender, CurrencyMessage(_parts.users.Get(sender)));
  });
}

void AccountDesk::TellProfile(const User& user) {
  net::ServerMessage message{.type = "profileResult"};
  message.hasProfile = user.Exists();
  message.xpForNextLevel = XpForNextLevel(_parts.data.economy, user.level);
  _parts.connections.Send(user.id, message, base::WriteJson<Profile>(user));
}

// --- names ------------------------------------------------------------------------------------------

void AccountDesk::AnswerNames() {
  Actions& actions = _parts.actions;
  actions.On<AccountRequest>("checkUsername", [this](const UserId& sender, const AccountRequest& ask) {
    net::ServerMessage message{.type = "checkUsernameResult"};
    message.username = ask.username;
    message.available = WhyNot(ask.username, sender).empty();
    _parts.connections.Send(sender, message);
  });
  actions.On<AccountRequest>("setUsername", [this](const UserId& sender, const AccountRequest& ask) {
    net::ServerMessage message{.type = "usernameResult"};
    message.username = ask.username;
    message.error = net::UnlessEmpty(WhyNot(ask.username, sender));
    message.success = !message.error;
    if (message.success) {
      User user = _parts.users.Get(sender);
      Name(user, ask.username);
      _parts.users.Save(user);
    }
    _parts.connections.Send(sender, message);
  });
}

std::string AccountDesk::WhyNot(const std::string& name, const UserId& forUser) const {
  if (auto valid = core::UsernameValidator::Validate(name); !valid) return valid.Refusal.InFrench();
  return _parts.users.IsFree(name, forUser) ? "" : std::string(core::reasons::NameTaken.French);
}

void AccountDesk::Name(User& user, const std::string& name) {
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
    user.selectedChampionSkins.resize(user.selectedChampions.size());
    user.avatarId = common.defaultAvatarId;
    user.borderId = common.defaultBorderId;
    user.nameStyleId = common.defaultNameStyleId;
    user.plateId = common.defaultPlateId;
  }
  _parts.users.Rename(user, name);
}

// --- guests -----------------------------------------------------------------------------------------

void AccountDesk::AnswerGuests() {
  Actions& actions = _parts.actions;
  actions.On<AccountRequest>("guestSetup", [this](const UserId& sender, const AccountRequest& ask) {
    auto claims = _parts.pool.ReadIdToken(ask.idToken);
    User user = _parts.users.Get(sender);
    net::ServerMessage message{.type = "guestSetupResult"};
    message.success = claims && claims->sub == sender && _parts.pool.IsGuest(*claims);
    if (message.success && !user.Exists()) {
      user.isGuest = true;
      Name(user, InventName());
      _parts.users.Save(user);
    }
    message.username = user.username;
    _parts.connections.Send(sender, message);
  });
  actions.On<AccountRequest>("upgradeGuestAccount", [this](const UserId& sender, const AccountRequest& ask) {
    auto claims = _parts.pool.ReadIdToken(ask.idToken);
    User user = _parts.users.Get(sender);
    std::string name = ask.username.empty() ? user.username : ask.username;
    bool hasAddress = claims && claims->sub == sender && !_parts.pool.IsGuest(*claims);
    std::string problem = hasAddress ? WhyNot(name, sender) : "email_not_verified";
    net::GuestUpgradeGold gold{.gold = user.gold, .starterGold = 0};
    if (problem.empty()) {
      user.isGuest = false;
      Name(user, name);
      gold.starterGold = GiveStarterGold(user);
      gold.gold = user.gold;
      _parts.users.Save(user);
    }
    net::ServerMessage message{.type = "guestUpgradeResult", .success = problem.empty()};
    message.error = net::UnlessEmpty(problem);
    message.username = user.username;
    _parts.connections.Send(sender, message, base::WriteJson(gold));
  });
}

std::string AccountDesk::InventName() const {
  for (;;) {
    std::string name = "Guest" + std::to_string(base::SharedRandom().Below(900'000) + 100'000);
    if (_parts.users.IsFree(name)) return name;
  }
}

int AccountDesk::GiveStarterGold(User& user) const {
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
    net::ServerMessage message{.type = "termsResult"};
    message.success = ask.version > 0 && !user.ageBracket.empty() && (isOldEnough || ask.ageBracket.empty());
    if (message.success) {
      user.termsVersion = std::max(user.termsVersion, ask.version);
      _parts.users.Save(user);
    }
    _parts.connections.Send(sender, message);
  });
  actions.On("markOnboardingSeen", [this](const UserId& sender) {
    User user = _parts.users.Get(sender);
    user.hasSeenOnboarding = true;
    net::OnboardingGold gold{.isGuest = user.isGuest, .starterGold = GiveStarterGold(user)};
    gold.starterGoldOffer = user.hasStarterGold ? 0 : _parts.data.economy.starterGold;
    gold.gold = user.gold;
    _parts.users.Save(user);
    _parts.connections.Send(sender, {.type = "onboardingMarked"}, base::WriteJson(gold));
  });
}

}  // namespace server
