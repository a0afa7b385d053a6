#include "net/account/account_channel.h"

#include "base/log.h"
#include "base/text.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/connection/dispatcher.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "net/wire/answers.h"

namespace net {

AccountChannel::AccountChannel(Connection& server, Dispatcher& dispatcher, const Hooks& hooks, Parts parts)
    : _server(server), _hooks(hooks), _parts(parts) {
  ListenTo(dispatcher);
}

// --- requests -----------------------------------------------------------------------------------------

void AccountChannel::GetProfile() {
  _server.SendMessage("getProfile");
}

void AccountChannel::GuestSetup() {
  _server.SendMessage("guestSetup",
                      {{"idToken", UnlessEmpty(_hooks.signIn.IdToken())}, {"language", _hooks.screens.LanguageCode()}});
}

void AccountChannel::UpgradeGuestAccount(const Text& username) {
  _server.SendMessage("upgradeGuestAccount",
                      {{"idToken", UnlessEmpty(_hooks.signIn.IdToken())}, {"username", OrEmpty(username)}});
}

void AccountChannel::SetUsername(const Text& username) {
  _server.SendMessage("setUsername", {{"username", username}});
}

void AccountChannel::CheckUsername(const Text& username) {
  _server.SendMessage("checkUsername", {{"username", username}});
}

void AccountChannel::AcceptTerms(int version, const Text& ageBracket) {
  if (!_server.IsConnected()) return OnTermsResult.Raise(false);
  _server.SendMessage("acceptTerms", {{"version", version}, {"ageBracket", OrEmpty(ageBracket)}});
}

void AccountChannel::MarkOnboardingSeen() {
  _server.SendMessage("markOnboardingSeen");
}

// --- messages -----------------------------------------------------------------------------------------

void AccountChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On("versionCheck", [this](const ServerMessage& message) {
    base::LogInfo(
        base::Format("Version check: compatible={0}, minVersion={1}", message.compatible, OrEmpty(message.minVersion)));
    OnVersionCheckResult.Raise(message.compatible, OrEmpty(message.minVersion));
  });
  dispatcher.On("profileResult", [this](const ServerMessage& message) { ProfileResult(message); });
  dispatcher.On("guestSetupResult",
                [this](const ServerMessage& message) { OnGuestSetupResult.Raise(message.success, message.username); });
  dispatcher.OnGuarded("guestUpgradeResult", [this](const ServerMessage& message) { GuestUpgradeResult(message); });
  dispatcher.On("usernameResult", [this](const ServerMessage& message) {
    OnUsernameResult.Raise(message.success, message.username, message.error);
  });
  dispatcher.On("checkUsernameResult", [this](const ServerMessage& message) {
    OnCheckUsernameResult.Raise(message.username, message.available);
  });
  dispatcher.On<UsernameChanged>([this](const auto& user) { OnUsernameChangedByAdmin.Raise(user.username); });
  dispatcher.On("termsResult", [this](const ServerMessage& message) {
    int& version = _parts.profile.Edit().TermsVersion;
    if (message.success) version = std::max(version, 1);
    OnTermsResult.Raise(message.success);
  });
  dispatcher.On<AccountBanned>([this](const AccountBanned& ban) {
    base::LogWarning("[Moderation] Compte banni (" + ban.until + ") : " + ban.reason);
    OnAccountBanned.Raise(ban.reason, ban.until, ban.scope);
  });
  dispatcher.OnGuarded("onboardingMarked", [this](const ServerMessage& message) { OnboardingMarked(message); });
}

// Subscribers rely on the order: what is written below an event still has its old value when the event is raised.
void AccountChannel::ProfileResult(const ServerMessage& message) {
  auto& [profile, progress, wardrobe] = _parts;
  PlayerProfile::Values& values = profile.Edit();
  values.TermsVersion = message.termsVersion.value_or(-1);
  values.AgeBracket = OrEmpty(message.ageBracket);
  wardrobe.TakeProfile(message);

  ProfileExtras extras;
  bool isRead = !base::ParseJson(message.rawJson, extras);
  values.IsGuest = isRead && extras.isGuest ? *extras.isGuest : _hooks.signIn.IsGuestSession();
  profile.OnGuestStatusChanged.Raise(values.IsGuest);
  OnProfileResult.Raise(message.username, message.hasProfile);
  wardrobe.OnBorderChanged.Raise();
  wardrobe.OnNameStyleChanged.Raise();
  wardrobe.OnPlateChanged.Raise();

  progress.TakePuzzles(message);
  values.HasSeenOnboarding = message.hasSeenOnboarding;
  profile.TakeLevel(message);
  values.EloRating = message.eloRating > 0 ? message.eloRating : 100;
  values.IsLoaded = true;
  profile.ReceiveCurrency(message.gold, message.diamonds);
  profile.RaiseXpUpdated();
  progress.OnProgressReceived.Raise(progress.CachedCompletedPuzzles(), values.HasSeenOnboarding);
  progress.TakeTDLevels(message);
  progress.OnTDProgressReceived.Raise(progress.CachedCompletedTDLevels());
}

void AccountChannel::GuestUpgradeResult(const ServerMessage& message) {
  auto answer = Dispatcher::ReadAnswer<GuestUpgradeGold>(message);
  if (!answer) return;
  PlayerProfile& profile = _parts.profile;
  int gold = answer->gold.value_or(profile.Cached().Gold);
  if (message.success) {
    profile.Edit().IsGuest = false;
    if (!IsEmpty(message.username)) _hooks.signIn.SetUsername(*message.username);
    profile.ReceiveCurrency(gold, profile.Cached().Diamonds);
    profile.OnGuestStatusChanged.Raise(false);
  }
  OnGuestUpgradeResult.Raise(message.success, message.username, answer->starterGold.value_or(0), gold, message.error);
}

void AccountChannel::OnboardingMarked(const ServerMessage& message) {
  PlayerProfile& profile = _parts.profile;
  profile.Edit().HasSeenOnboarding = true;
  OnOnboardingMarked.Raise();
  auto answer = Dispatcher::ReadAnswer<OnboardingGold>(message);
  if (!answer) return;
  int starterGold = answer->starterGold.value_or(0);
  int gold = answer->gold.value_or(profile.Cached().Gold);
  if (starterGold > 0) profile.ReceiveCurrency(gold, profile.Cached().Diamonds);
  OnStarterGoldInfo.Raise(answer->isGuest.value_or(profile.Cached().IsGuest), starterGold,
                          answer->starterGoldOffer.value_or(0), gold);
}

}  // namespace net
