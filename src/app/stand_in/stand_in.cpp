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

constexpr int welcome = 101;

Json AskPool(Server& server, std::string_view operation, std::vector<Json::Member> keys) {
  return Json::Parse(server.AskPool(operation, Json::Object(std::move(keys)).Write()).body).value_or(Json());
}

struct KeptStandIn : StandIn {
  explicit KeptStandIn(engine::World&) { SignIn("Ann"); }
};

}  // namespace

// What clients do reaches the server with the next poll, as late as over a very good network.
struct StandIn::Lines {
  std::map<ConnectionId, std::shared_ptr<web::SocketListener>> open;
  std::vector<std::function<void(Server&)>> underWay;
  ConnectionId lastId = 0;
};

class StandIn::Line : public net::Transport {
 public:
  explicit Line(std::shared_ptr<Lines> lines) : id(++lines->lastId), _lines(std::move(lines)) {}
  ~Line() override { Close(0, {}); }

  bool IsOpen() const override { return _lines->open.contains(id); }
  void Send(std::string message, web::Socket::Sent sent) override {
    _lines->underWay.push_back(
        [id = id, message = std::move(message)](Server& server) { server.Receive(id, message); });
    sent({});
  }
  void Close(int, std::string) override {
    _lines->underWay.push_back([id = id, &lines = *_lines](Server& server) {
      if (lines.open.erase(id)) server.Closed(id);
    });
  }

  const ConnectionId id;

 private:
  std::shared_ptr<Lines> _lines;
};

StandIn::StandIn()
    : _server(new Server({.isDev = true, .thinksAtOnce = true, .seed = 7, .passwordRounds = 1})), _lines(new Lines) {}

StandIn::~StandIn() {
  _players.clear();
  _lines->open.clear();
}

StandIn& StandIn::SignedIn(engine::World& world) { return world.System<KeptStandIn>(); }

// --- people -----------------------------------------------------------------------------------------------------

StandIn::Account StandIn::AccountOf(const std::string& name) {
  if (!_userIds.contains(name)) Register(name);
  return {_userIds[name], AskForToken(name)};
}

void StandIn::Register(const std::string& name) {
  std::string email = EmailOf(name);
  _userIds[name] = AskPool(*_server, "SignUp", {{"Username", email}, {"Password", Password}})["UserSub"].Text();
  AskPool(*_server, "ConfirmSignUp", {{"Username", email}, {"ConfirmationCode", Command("code " + email)}});
  ConnectionId id = ++_lines->lastId;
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
  Settle();
  account::CognitoAuthService::SetUsername(name);
  net::NetworkManager& network = net::NetworkManager::Instance();
  network.Connect(network.hooks.signIn.IdToken());
  Settle();
  network.hooks.signIn.SetUsername(name);
  network.account.GetProfile();
  network.ownership.RefreshOwnership();
  network.economy.GetCurrency();
  Settle();
}

OtherPlayer& StandIn::AddPlayer(const std::string& name) {
  OtherPlayer& player = *_players.emplace_back(std::make_unique<OtherPlayer>(*this, name));
  Settle();
  return player;
}

std::string StandIn::Command(std::string_view line) { return _server->Command(line); }

// --- the way there and back -------------------------------------------------------------------------------------

std::unique_ptr<net::Transport> StandIn::Open(std::string url, std::shared_ptr<web::SocketListener> listener) {
  auto line = std::make_unique<Line>(_lines);
  _lines->underWay.push_back([this, id = line->id, url = std::move(url), listener](Server& server) {
    int status = server.Open(id, url);
    if (status != welcome) return listener->Ended({.error = base::Format("Refused with status {0}", status)});
    _lines->open[id] = listener;
    listener->Opened();
  });
  return line;
}

void StandIn::Ask(web::HttpRequest request, web::HttpClient::Handler answered) {
  _lines->underWay.push_back([request = std::move(request), answered = std::move(answered)](Server& server) {
    std::string_view target;
    for (const auto& [name, value] : request.headers)
      if (base::EqualAnyCase(name, "X-Amz-Target")) target = value;
    Server::Answer answer = server.AskPool(target, request.body.value_or(""));
    answered({.status = answer.status, .body = answer.body, .error = answer.status ? "" : "Timeout was reached"});
  });
}

void StandIn::Poll() { Exchange(); }

void StandIn::Settle() {
  for (bool isBusy = true; isBusy;) {
    isBusy = Exchange();
    net::NetworkManager::Instance().Update();
    isBusy |= !_lines->underWay.empty();
  }
}

bool StandIn::Exchange() {
  auto said = std::exchange(_lines->underWay, {});
  for (const auto& arrive : said) arrive(*_server);
  _server->Advance(0);
  std::vector<server::Packet> packets = _server->Take();
  for (const server::Packet& packet : packets) Deliver(packet);
  for (const auto& player : _players) player->Update();
  return !said.empty() || !packets.empty();
}

void StandIn::Deliver(const server::Packet& packet) {
  using Kind = server::Packet::Kind;
  auto line = _lines->open.find(packet.to);
  if (line == _lines->open.end()) return;
  std::shared_ptr<web::SocketListener> listener = line->second;
  if (packet.kind == Kind::Text) return listener->Received(packet.text, web::MessageKind::Text, true);
  if (packet.kind == Kind::Binary) return listener->Received(packet.text, web::MessageKind::Binary, true);
  _lines->open.erase(line);
  _server->Closed(packet.to);
  listener->Ended({.code = packet.code, .error = packet.kind == Kind::BreakOff ? "Connection reset" : ""});
}

}  // namespace app
