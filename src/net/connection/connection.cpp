/*
 * Takes one socket at a time from opening to open to ended, and writes requests as JSON. Connect
 * ties the transport's callbacks to a socket number, and Release raises that number, so late calls
 * from an earlier socket are ignored. Results of sending wait in the mailbox until Receive empties
 * it. The state, the number and the loss flag are settled with care for subscribers, who may
 * connect again from within an event.
 */
#include "net/connection/connection.h"

#include "base/clock.h"
#include "base/encoding.h"
#include "base/log.h"
#include "core/model/game_version.h"
#include "net/connection/dispatcher.h"
#include "net/connection/receiver.h"
#include "net/connection/server_clock.h"
#include "net/hooks.h"
#include "net/wire/message.h"

namespace net {

Request WriteRequest(std::string_view action, std::initializer_list<Key> keys) {
  base::JsonWriter json, shown;
  for (base::JsonWriter* writer : {&json, &shown}) {
    writer->BeginObject();
    writer->Key("action");
    writer->Text(action);
    for (const Key& key : keys) {
      // Only an absent value has empty JSON. An empty string is written as two quotes, so its key
      // stays in.
      if (key.json.empty()) continue;
      bool isSecret = key.name == "password" || key.name == "idToken";
      writer->Key(key.name);
      writer->Raw(isSecret && writer == &shown ? "\"\"" : key.json);
    }
    writer->EndObject();
  }
  return {json.Take(), shown.Take()};
}

Connection::Connection(ServerAddress address, OpenTransport open, const SignIn& signIn, const ScreenHooks& screens,
                       const Dispatcher& dispatcher)
    : _address(std::move(address)),
      _open(std::move(open)),
      _signIn(signIn),
      _screens(screens),
      _dispatcher(dispatcher) {
  ServerClock::Forget();
}

Connection::~Connection() = default;

void Connection::Connect(const std::string& idToken) {
  if (IsConnected()) return base::LogWarning("Already connected");
  _userId = _signIn.UserId();
  if (_signIn.IdToken().empty()) {
    base::LogError("Not authenticated");
    return OnError.Raise("Not authenticated");
  }
  // Must come before the state is set to Opening, since it resets the state and clears the flags
  // of the previous socket.
  Release();
  base::LogInfo("Connecting to server...");
  _state = State::Opening;
  // On a first Connect, Release makes the number 1 and this makes it 2. A later Close makes it 3,
  // so an end reported for socket 2 does nothing.
  auto ifCurrent = [this, socket = ++_sockets](auto call) {
    return [this, socket, call](const auto&... given) {
      if (socket == _sockets) (this->*call)(given...);
    };
  };
  auto ifMeant = [this, player = _userId](const Dispatcher::Task& handle) {
    if (player == _signIn.UserId()) handle();  // what was meant for a player who has left is not for the next one
  };
  Receiver::Handlers handlers{ifCurrent(&Connection::Opened), ifMeant, ifCurrent(&Connection::Ended)};
  _receiver = std::make_shared<Receiver>(_mailbox, _dispatcher, std::move(handlers));
  _transport = _open(
      _address.url + "?token=" + base::PercentEncode(idToken) + "&device=" + base::PercentEncode(_address.deviceId),
      _receiver);
}

// The state is tested first: after Release it is None, and the empty _transport isn't touched.
bool Connection::IsConnected() const { return _state == State::Open && _transport->IsOpen(); }

double Connection::LastReceived() const { return _receiver ? _receiver->LastReceived() : 0; }

std::optional<double> Connection::UnansweredSince() const {
  return IsConnected() && _firstUnanswered > LastReceived() ? std::optional(_firstUnanswered) : std::nullopt;
}

void Connection::Opened() {
  base::LogInfo("Connected to server!");
  _state = State::Open;
  _openedAt = _lastSent = base::Uptime();
  ServerClock::Doubt();
  // The state is already Open, so subscribers can send from this event; their requests go out
  // ahead of checkVersion.
  OnConnected.Raise();
  SendMessage("checkVersion", {{"clientVersion", core::GameVersion::Current}});
  ReportLanguage();
}

void Connection::ReportLanguage() { SendMessage("setLanguage", {{"language", _screens.LanguageCode()}}); }

void Connection::SendMessage(std::string_view action, std::initializer_list<Key> keys, Done done) {
  if (!IsConnected()) {
    if (done) done(false);
    return;
  }
  // Only the first request since the last reception sets the time. With something received at 100
  // and requests at 105 and 110 it stays 105, until anything received after 105 ends the wait.
  if (_firstUnanswered <= LastReceived()) _firstUnanswered = base::Uptime();
  Request request = WriteRequest(action, keys);
  // The socket number keeps a late failure of an earlier socket from raising an error about the
  // current one; done is called all the same.
  auto sent = [this, socket = _sockets, shown = std::move(request.shown),
               done = std::move(done)](const std::string& error) {
    if (error.empty()) {
      _lastSent = base::Uptime();
      base::LogInfo("Sent: " + shown);
    } else if (socket == _sockets) {
      Fail("Send failed: ", error);
    }
    if (done) done(error.empty());
  };
  // The callback shares ownership of the mailbox, so it can still post if the transport answers
  // after the Connection is gone.
  _transport->Send(std::move(request.json), [mailbox = _mailbox, sent = std::move(sent)](const std::string& error) {
    mailbox->Post([sent, error] { sent(error); });
  });
}

void Connection::Ended(const web::SocketEnd& end) {
  bool wasOpen = _state == State::Open;
  _state = State::Ended;
  // A socket that never opened raises only OnError: no OnDisconnected follows, and it doesn't
  // count as a loss.
  if (!wasOpen) return Fail("Connection failed: ", end.error);
  _isTakenOver = end.code == SignedInElsewhere;
  int socket = _sockets;
  if (end.error.empty()) base::LogInfo("Server closed connection");
  else Fail("Receive error: ", end.error);
  if (socket == _sockets) _isLost = !_isTakenOver;  // unless a subscriber has opened the next one already
  OnDisconnected.Raise();
  if (_isTakenOver) OnTakenOver.Raise();
}

void Connection::Fail(const std::string& what, const std::string& error) {
  base::LogError(what + error);
  OnError.Raise(error);
}

void Connection::Close(std::string reason) {
  // Release follows at once and outdates this socket, so OnDisconnected comes from there and not
  // from Ended.
  if (_transport && _transport->IsOpen()) _transport->Close(1000, std::move(reason));
  Release();
}

void Connection::Drop() { Release(); }

void Connection::Break() {
  Release();
  // Set after Release, which clears the flag.
  _isLost = true;
}

void Connection::Release() {
  ++_sockets;
  _isLost = _isTakenOver = false;
  _transport.reset();
  // Everything is reset before the event, so a subscriber finds no socket and may connect again.
  // Swapping the state first keeps a nested Release from raising the event twice.
  if (std::exchange(_state, State::None) == State::Open) OnDisconnected.Raise();
}

bool Connection::TakeLoss() { return std::exchange(_isLost, false); }

}  // namespace net
