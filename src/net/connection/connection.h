#pragma once
// The one connection to the game server: opens and closes its socket, sends requests and hands over what comes in.

#include <initializer_list>
#include <string>
#include <string_view>

#include "base/event.h"
#include "base/json.h"
#include "net/connection/mailbox.h"
#include "net/connection/transport.h"

namespace net {

// A key and its value. An absent value leaves the key out.
struct Key {
  std::string_view name;
  std::string json;

  template <class T>
  Key(std::string_view key, const T& value) : name(key), json(base::WriteJson(value)) {}
  template <class T>
  Key(std::string_view key, const std::optional<T>& value) : name(key), json(value ? base::WriteJson(*value) : "") {}
  Key(std::string_view key, std::string_view value) : Key(key, std::string(value)) {}
  Key(std::string_view key, const char* value) : Key(key, std::string(value)) {}
};

// What the client says: {"action": ..., its keys in the order given}.
struct Request {
  std::string json;
  std::string shown;  // the same for the log, without secrets
};

Request WriteRequest(std::string_view action, std::initializer_list<Key> keys);

class Dispatcher;
class Receiver;
class ScreenHooks;
class SignIn;

struct ServerAddress {
  std::string url;  // "wss://..."
  std::string deviceId;
};

class Connection {
 public:
  Connection(ServerAddress address, OpenTransport open, const SignIn& signIn, const ScreenHooks& screens,
             const Dispatcher& dispatcher);
  ~Connection();

  // Replaces a socket that isn't open; success and failure come as events.
  void Connect(const std::string& idToken);
  bool IsConnected() const;
  bool IsOpening() const { return _state == State::Opening; }
  const std::string& UserId() const { return _userId; }  // as of the last `Connect`

  // Sends {"action": ...} with the keys in this order. While not connected nothing happens but the call of `done`,
  // which tells on the main thread whether the request went out.
  using Done = std::function<void(bool isSent)>;
  void SendMessage(std::string_view action, std::initializer_list<Key> keys = {}, Done done = {});
  void ReportLanguage();

  void Close(std::string reason);  // with a goodbye
  void Drop();                     // without one
  void Break();                    // as if the socket had ended by itself
  bool HasSocket() const { return _transport != nullptr; }
  bool TakeLoss();  // whether that has happened since the last call
  // The player has signed in on another device, which would be thrown out if this one came back by itself.
  bool IsTakenOver() const { return _isTakenOver; }

  void Receive() { _mailbox->Empty(); }  // once a frame

  double OpenedAt() const { return _openedAt; }  // these in seconds of uptime
  double LastSent() const { return _lastSent; }
  double LastReceived() const;
  // Since when a request is out and nothing at all has come in; none while everything is answered.
  std::optional<double> UnansweredSince() const;

  base::Event<> OnConnected;
  base::Event<> OnDisconnected;  // may come twice for one connection
  base::Event<const std::string&> OnError;
  base::Event<> OnTakenOver;

 private:
  enum class State { None, Opening, Open, Ended };

  void Opened();
  void Ended(const web::SocketEnd& end);
  void Release();
  void Fail(const std::string& what, const std::string& error);

  const ServerAddress _address;
  const OpenTransport _open;
  const SignIn& _signIn;
  const ScreenHooks& _screens;
  const Dispatcher& _dispatcher;
  const std::shared_ptr<Mailbox> _mailbox = std::make_shared<Mailbox>();

  std::unique_ptr<Transport> _transport;
  std::shared_ptr<Receiver> _receiver;
  State _state = State::None;
  int _sockets = 0;  // the number of the current one; calls about older ones are out of date
  bool _isLost = false;
  bool _isTakenOver = false;
  std::string _userId;
  double _openedAt = 0;
  double _lastSent = 0;
  double _firstUnanswered = 0;
};

}  // namespace net
