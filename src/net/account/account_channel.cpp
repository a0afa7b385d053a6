/*
 * Turns account requests into server messages, and the server's messages into changes of the
 * profile and events. Requests return nothing: their outcome arrives later through the handlers
 * that the constructor registers. The longer answers go to the Take overloads, which write to the
 * profile, progress and wardrobe objects held by reference. The onboarding mark takes a path of
 * its own, through a queue that holds it until the server has answered.
 */
#include "net/account/account_channel.h"

#include "base/log.h"
#include "base/text.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/connection/dispatcher.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "net/wire/account_records.h"

namespace net {

// Any two onboarding marks count as the same, since the message carries no keys. The handlers are
// registered in the body, when every member they use has been built; they capture this, so the
// channel must outlive their use.
AccountChannel::AccountChannel(const Sender& sender, Dispatcher& dispatcher, const Hooks& hooks, Parts parts)
    : _server(sender.server),
      _hooks(hooks),
      _parts(parts),
      _onboarding(sender, {.send = [this](const Onboarding&) { _server.SendMessage("markOnboardingSeen"); },
                           .isSame = [](auto&, auto&) { return true; },
                           .storedAs = "quenvale.unsent_onboarding"}) {
  ListenTo(dispatcher);
}

// --- requests -----------------------------------------------------------------------------------------

void AccountChannel::GetProfile() { _server.SendMessage("getProfile"); }

void AccountChannel::GuestSetup() {
  _server.SendMessage("guestSetup",
                      {{"idToken", UnlessEmpty(_hooks.signIn.IdToken())}, {"language", _hooks.screens.LanguageCode()}});
}

void AccountChannel::UpgradeGuestAccount(const Text& username) {
  _server.SendMessage("upgradeGuestAccount",
                      {{"idToken", UnlessEmpty(_hooks.signIn.IdToken())}, {"username", OrEmpty(username)}});
}

void AccountChannel::SetUsername(const Text& username) { _server.SendMessage("setUsername", {{"username", username}}); }

void AccountChannel::CheckUsername(const Text& username) {
  _server.SendMessage("checkUsername", {{"username", username}});
}

void AccountChannel::AcceptTerms(int version, const Text& ageBracket) {
  // SendMessage drops a request while not connected, and no TermsResult would ever follow. The
  // refusal is therefore raised here, before this method returns, so a caller has to subscribe
  // first.
  if (!_server.IsConnected()) return OnTermsResult.Raise(false);
  _server.SendMessage("acceptTerms", {{"version", version}, {"ageBracket", OrEmpty(ageBracket)}});
}

// Goes through the queue and not straight to SendMessage, which would lose the mark while not
// connected.
void AccountChannel::MarkOnboardingSeen() { _onboarding.Send({}); }

// --- messages -----------------------------------------------------------------------------------------

void AccountChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On<VersionCheck>([this](const VersionCheck& check) {
    base::LogInfo(base::Format("Version check: compatible={0}, minVersion={1}", check.compatible, check.minVersion));
    OnVersionCheckResult.Raise(check.compatible, check.minVersion);
  });
  dispatcher.On<ProfileResult>([this](const ProfileResult& told) { Take(told); });
  dispatcher.On<GuestSetupResult>(
      [this](const auto& guest) { OnGuestSetupResult.Raise(guest.success, guest.username); });
  dispatcher.OnGuarded<GuestUpgradeResult>([this](const GuestUpgradeResult& upgrade) { Take(upgrade); });
  dispatcher.On<UsernameResult>(
      [this](const UsernameResult& name) { OnUsernameResult.Raise(name.success, name.username, name.error); });
  dispatcher.On<CheckUsernameResult>(
      [this](const CheckUsernameResult& name) { OnCheckUsernameResult.Raise(name.username, name.available); });
  dispatcher.On<UsernameChanged>([this](const auto& user) { OnUsernameChangedByAdmin.Raise(user.username); });
  // A success lifts the cached version to at least 1: -1 becomes 1, while 2 stays 2. A failure
  // leaves it alone. The cache is written before the event, so subscribers read the new version.
  dispatcher.On<TermsResult>([this](const TermsResult& terms) {
    int& version = _parts.profile.Edit().TermsVersion;
    if (terms.success) version = std::max(version, 1);
    OnTermsResult.Raise(terms.success);
  });
  dispatcher.On<AccountBanned>([this](const AccountBanned& ban) {
    base::LogWarning("[Moderation] Compte banni (" + ban.until + ") : " + ban.reason);
    OnAccountBanned.Raise(ban.reason, ban.until, ban.scope);
  });
  dispatcher.OnGuarded<OnboardingMarked>([this](const OnboardingMarked& marked) { Take(marked); });
}

// Subscribers rely on the order: what is written below an event still has its old value when the event is raised.
void AccountChannel::Take(const ProfileResult& told) {
  // _parts is const, but its members are references, so the objects behind them can still be
  // changed.
  auto& [profile, progress, wardrobe] = _parts;
  PlayerProfile::Values& values = profile.Edit();
  values.TermsVersion = told.termsVersion.value_or(-1);
  values.AgeBracket = told.ageBracket;
  wardrobe.TakeProfile(told);

  // The server's word comes first; the local session decides only when the message leaves the flag
  // out.
  values.IsGuest = told.isGuest ? *told.isGuest : _hooks.signIn.IsGuestSession();
  profile.OnGuestStatusChanged.Raise(values.IsGuest);
  // Here the guest flag, terms version and age bracket are new, while level, rating, balances and
  // progress are still the old ones. With a first profile, IsLoaded is still false.
  OnProfileResult.Raise(told.username, told.hasProfile);
  wardrobe.OnBorderChanged.Raise();
  wardrobe.OnNameStyleChanged.Raise();
  wardrobe.OnPlateChanged.Raise();

  progress.TakePuzzles(told.completedPuzzles);
  // A mark still waiting for its answer counts as seen; otherwise a profile written before the
  // mark arrived would set this back to false.
  values.HasSeenOnboarding = told.hasSeenOnboarding || !_onboarding.Own().empty();
  profile.TakeLevel(told.level, told.xp, told.xpForNextLevel);
  // A rating of 0 or less becomes 100, the value a fresh profile starts with.
  values.EloRating = told.eloRating > 0 ? told.eloRating : 100;
  // Set before the currency, XP and progress events, whose subscribers thus find the profile
  // loaded.
  values.IsLoaded = true;
  profile.ReceiveCurrency(told.gold, told.diamonds);
  profile.RaiseXpUpdated();
  progress.OnProgressReceived.Raise(progress.WonPuzzles(), values.HasSeenOnboarding);
  progress.TakeTDLevels(told.completedTDLevels);
  progress.OnTDProgressReceived.Raise(progress.WonTDLevels());
}

void AccountChannel::Take(const GuestUpgradeResult& upgrade) {
  PlayerProfile& profile = _parts.profile;
  // Without a balance in the message the cached one is reported. After a failure the result event
  // still carries this number, but the cache keeps its own.
  int gold = upgrade.gold.value_or(profile.Cached().Gold);
  if (upgrade.success) {
    profile.Edit().IsGuest = false;
    if (!IsEmpty(upgrade.username)) _hooks.signIn.SetUsername(*upgrade.username);
    profile.ReceiveCurrency(gold, profile.Cached().Diamonds);
    profile.OnGuestStatusChanged.Raise(false);
  }
  OnGuestUpgradeResult.Raise(upgrade.success, upgrade.username, upgrade.starterGold.value_or(0), gold, upgrade.error);
}

void AccountChannel::Take(const OnboardingMarked& marked) {
  _onboarding.TakeAnswer();
  PlayerProfile& profile = _parts.profile;
  profile.Edit().HasSeenOnboarding = true;
  OnOnboardingMarked.Raise();
  int starterGold = marked.starterGold.value_or(0);
  int gold = marked.gold.value_or(profile.Cached().Gold);
  // The balance changes only when starter gold was given. The event below is raised in either
  // case.
  if (starterGold > 0) profile.ReceiveCurrency(gold, profile.Cached().Diamonds);
  OnStarterGoldInfo.Raise(marked.isGuest.value_or(profile.Cached().IsGuest), starterGold,
                          marked.starterGoldOffer.value_or(0), gold);
}

}  // namespace net
