/*
 * Joins the account service, the match code and the screens to one net::NetworkManager.
 * StartNetwork puts a Network component on an object that outlives scenes, and Begin builds the
 * parts in order: servers, account service, manager, then the subscriptions. From there each frame
 * polls the servers, updates the manager and lets the tournament client work off what it held
 * back. The small adapters at the top let the manager ask for tokens or show errors through net's
 * own interfaces.
 */
#include "app/quenvale.h"

#include "account/account_setup.h"
#include "account/cognito_auth_service.h"
#include "app/stand_in/stand_in.h"
#include "base/secrets.h"
#include "engine/objects/application.h"
#include "engine/objects/world.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "match/orchestration/online/match_hooks.h"
#include "match/tournament/tournament_client.h"
#include "net/connection/device_id.h"
#include "net/network_manager.h"
#include "net/servers.h"
#include "ui/loc/localization_manager.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace app {
namespace {

using account::CognitoAuthService;

// The callback is taken by value, so the coroutine's frame keeps it alive across the wait. It
// hears an error's text, or an empty net::Text when the refresh went well.
engine::Task<> RefreshAndTell(net::SignIn::Refreshed refreshed) {
  account::Failure error = co_await CognitoAuthService::RefreshSessionAsync();
  refreshed(error ? net::Text(error->text) : net::Text());
}

// Holds no state: each call asks the account service anew, so a refreshed token is seen by the
// next caller.
struct ConnectionSignIn : net::SignIn {
  std::string UserId() const override { return CognitoAuthService::UserId(); }
  std::string IdToken() const override { return CognitoAuthService::IdToken(); }
  bool IsGuestSession() const override { return CognitoAuthService::IsGuestSession(); }
  void SetUsername(const std::string& name) override { CognitoAuthService::SetUsername(name); }
  void RefreshSession(Refreshed refreshed) override { RefreshAndTell(std::move(refreshed)); }
};

struct Screens : net::ScreenHooks {
  std::string LanguageCode() const override {
    return std::string(ui::GameLanguageExtensions::Code(ui::LocalizationManager::Language()));
  }
  void LoadScene(const std::string& name) override { ui::SceneTransition::Load(name); }
  void PlayGameMusic() override { ui::SoundManager::Instance().PlayGameMusic(); }
  void PlayRewardClaim() override { ui::SoundManager::Sfx(&ui::Sounds::rewardClaim); }
  void ShowError(const std::string& title, const std::string& message) override {
    ui::ErrorToast::ShowMessage(title, message);
  }
};

// Asked anew for each socket: a bench may have brought a stand-in since.
std::unique_ptr<net::Transport> Open(std::string url, std::shared_ptr<web::SocketListener> listener) {
  return net::Servers::Current().Open(std::move(url), std::move(listener));
}

// Pictures, benches and tests leave the player's keyring alone. Their secrets last as long as the process.
base::Secrets& PassingSecrets() {
  // Never deleted, so the references handed out stay valid even during shutdown. A map's entries
  // do not move when others are added.
  static auto& byFolder = *new std::map<std::string, base::Secrets>;
  // Builds secrets only for a folder not seen before; asking again for the same folder finds what
  // was stored earlier.
  return byFolder.try_emplace(base::DataFolder(), base::Secrets::Place::Nowhere, "").first->second;
}

void StartAccountService(base::Storage& settings, bool reachesOut) {
  account::AccountSettings pool{.Region = settings.Text("Server.Region"),
                                .ClientId = settings.Text("Server.ClientId", "quenvale"),
                                .UserPoolId = settings.Text("Server.UserPoolId"),
                                .PoolUrl = net::Servers::Current().poolUrl,
                                .GuestEmailDomain = settings.Text("Server.GuestDomain", "guest.quenvale.example")};
  // Only a program that reaches the network opens the stored secrets.
  base::Secrets& secrets = reachesOut ? base::StoredSecrets() : PassingSecrets();
  CognitoAuthService::Start({std::move(pool), settings, secrets});
}

class Network : public engine::Component {
 public:
  static constexpr int stepOrder = -200;  // what has come in is known to all in the same frame

  void Begin(bool reachesOut) {
    base::Storage& settings = base::StoredSettings();
    // Must come before the account service and the manager, since both are given addresses read
    // from Servers::Current().
    if (reachesOut) _servers = net::ServersOnTheNetwork(settings);
    match::TournamentClient::Forget();
    StartAccountService(settings, reachesOut);
    // Built here and not with the component, because its settings are known only now.
    _manager.emplace(net::NetworkSettings{net::Servers::Current().gameUrl, net::DeviceId(settings)}, settings,
                     net::Hooks{_signIn, _match, match::TournamentClient::Hooks(), _screens}, &Open);
    // What belonged to the player who left must not reach the next: tournaments are forgotten and
    // the hand-offs replaced by fresh ones.
    WhileAlive(_manager->OnPlayerLeft, [this] {
      match::TournamentClient::Forget();
      match::HandOffs::Get() = match::HandOffs(world());
    });
    match::GameManager::Instance();  // listens to the server from now on
    WhileAlive(engine::Application().quitting, [this] { _manager->Disconnect(); });  // while all who hear it are there
    WhileAlive(engine::Application().paused, [this](bool isAway) { isAway ? _manager->Pause() : _manager->Resume(); });
    WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { _manager->ReportLanguage(); });
  }

  void Frame() override {
    // Polling goes first, so that the manager's update works on what has just come in.
    net::Servers::Current().Poll();
    _manager->Update();
    match::TournamentClient::PumpHeldMessages();
  }

  void Destroyed() override { CognitoAuthService::Stop(); }

 private:
  // Members are destroyed from the last to the first: the manager goes before the servers and
  // hooks it was given.
  ConnectionSignIn _signIn;
  match::OrchestratorHooks _match;
  Screens _screens;
  std::unique_ptr<net::Servers> _servers;
  std::optional<net::NetworkManager> _manager;
};

}  // namespace

void StartNetwork(const engine::Options& options) {
  using Online = engine::Options::Online;
  engine::World& world = engine::World::Current();
  engine::Object& object = world.Create("NetworkManager");
  object.SurviveScenes();
  // Any choice but Network still gets a manager, though with passing secrets and without servers
  // of its own.
  object.Add<Network>().Begin(options.online == Online::Network);
  // Only after Begin: signing in uses both the account service and the manager that it sets up.
  if (options.online == Online::StandIn) StandIn::SignedIn(world);
}

}  // namespace app
