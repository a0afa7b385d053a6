/*
 * Runs the server inside the program and carries messages between it and its clients. Requests to
 * the user pool and socket traffic both wait in _lines until Exchange moves them. Poll does this
 * once a frame, while Settle repeats it until nothing is left, so that a caller can go on as if
 * each answer came at once. Accounts are registered on first use, by the same requests a real
 * client would send, and remembered by name in _userIds.
 */
#include "app/stand_in/stand_in.h"

#include "account/cognito_auth_service.h"
#include "app/stand_in/other_player.h"
#include "base/encoding.h"
#include "base/json.h"
#include "base/text.h"
#include "engine/objects/world.h"
#include "net/account/account_channel.h"
#include "net/economy/economy_channel.h"
#include "net/wardrobe/ownership.h"
#include "server/server.h"

namespace app {
namespace {

using base::Json;
using server::ConnectionId, server::Server;

Json AskPool(Server& server, std::string_view operation, std::vector<Json::Member> keys) {
  // An answer that is not JSON becomes an empty Json instead of an error.
  return Json::Parse(server.AskPool(operation, Json::Object(std::move(keys)).Write()).body).value_or(Json());
}

struct KeptStandIn : StandIn {
  // Signs in from the derived constructor, when the server and the lines of the base are already
  // built.
  explicit KeptStandIn(engine::World&) { SignIn("Ann"); }
};

}  // namespace

// _lines refers to the server, so _server has to stay declared before it: built first, destroyed
// last. The fixed seed lets runs repeat.
StandIn::StandIn()
    : _server(new Server({.isDev = true, .thinksAtOnce = true, .seed = 7, .passwordRounds = 1})), _lines(*_server) {}

StandIn::~StandIn() = default;

StandIn& StandIn::SignedIn(engine::World& world) { return world.System<KeptStandIn>(); }

// --- people -----------------------------------------------------------------------------------------------------

StandIn::Account StandIn::AccountOf(const std::string& name) {
  if (!_userIds.contains(name)) Register(name);
  return {_userIds[name], AskForToken(name)};
}

void StandIn::Register(const std::string& name) {
  std::string email = EmailOf(name);
  // The pool's own id is kept under the name, and callers look there first, so nobody signs up
  // twice.
  _userIds[name] = AskPool(*_server, "SignUp", {{"Username", email}, {"Password", Password}})["UserSub"].Text();
  // No mail is sent: the code is asked from the server by command.
  AskPool(*_server, "ConfirmSignUp", {{"Username", email}, {"ConfirmationCode", Command("code " + email)}});
  ConnectionId id = _lines.NextId();
  // Talks to the server directly, without a client, and closes the connection again once the first
  // steps are done. The token is encoded because it stands in a query string.
  _server->Open(id, "/?token=" + base::PercentEncode(AskForToken(name)));
  _server->Receive(id, Json::Object({{"action", "setUsername"}, {"username", name}}).Write());
  _server->Receive(id, R"({"action":"acceptTerms","version":1,"ageBracket":"15+"})");
  _server->Receive(id, R"({"action":"markOnboardingSeen"})");
  _server->Closed(id);
}

std::string StandIn::AskForToken(const std::string& name) {
  Json credentials = Json::Object({{"USERNAME", EmailOf(name)}, {"PASSWORD", Password}});
  Json answer =
      AskPool(*_server, "InitiateAuth", {{"AuthFlow", "USER_PASSWORD_AUTH"}, {"AuthParameters", credentials}});
  return std::string(answer["AuthenticationResult"]["IdToken"].Text());
}

void StandIn::SignIn(const std::string& name) {
  if (!_userIds.contains(name)) Register(name);
  account::CognitoAuthService::SignInAsync(EmailOf(name), std::string(Password));
  // The sign-in is only under way until this has carried the answer back; the connection below
  // needs its token.
  Settle();
  account::CognitoAuthService::SetUsername(name);
  net::NetworkManager& network = net::NetworkManager::Instance();
  network.Connect(network.hooks.signIn.IdToken());
  Settle();
  network.hooks.signIn.SetUsername(name);
  // Three requests go out together, and one Settle waits for all their answers.
  network.account.GetProfile();
  network.ownership.RefreshOwnership();
  network.economy.GetCurrency();
  Settle();
}

OtherPlayer& StandIn::AddPlayer(const std::string& name) {
  // Held by pointer, so the returned reference stays good when the list grows.
  OtherPlayer& player = *_players.emplace_back(std::make_unique<OtherPlayer>(*this, name));
  Settle();
  return player;
}

std::string StandIn::Command(std::string_view line) { return _server->Command(line); }

// --- the way there and back -------------------------------------------------------------------------------------

std::unique_ptr<net::Transport> StandIn::Open(std::string url, std::shared_ptr<web::SocketListener> listener) {
  return _lines.Open(std::move(url), std::move(listener));
}

void StandIn::Ask(web::HttpRequest request, web::HttpClient::Handler answered) {
  // The closure runs later, in an exchange, so it takes the request and the handler with it.
  // `target` points into that kept request.
  _lines.Say([request = std::move(request), answered = std::move(answered)](Server& server) {
    std::string_view target;
    for (const auto& [name, value] : request.headers)
      if (base::EqualAnyCase(name, "X-Amz-Target")) target = value;
    Server::Answer answer = server.AskPool(target, request.body.value_or(""));
    // Status 0 stands for no answer at all and is told as a timeout; a 400, say, arrives with its
    // body and no error text.
    answered({.status = answer.status, .body = answer.body, .error = answer.status ? "" : "Timeout was reached"});
  });
}

// Does not update the program's own manager: Network::Frame does that right after.
void StandIn::Poll() { Exchange(); }

void StandIn::Settle() {
  for (bool isBusy = true; isBusy;) {
    isBusy = Exchange();
    net::NetworkManager::Instance().Update();
    // Updating may have said something new. Then another round is needed even if this exchange
    // moved nothing; the loop ends only after a wholly quiet one.
    isBusy |= _lines.IsBusy();
  }
}

bool StandIn::Exchange() {
  bool isBusy = _lines.Exchange();
  // What the players say now waits for the next round and is not in the result, which tells only
  // of the exchange before.
  for (const auto& player : _players) player->Update();
  return isBusy;
}

}  // namespace app
