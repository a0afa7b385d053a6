/*
 * Carries HTTP exchanges on a background thread and hands the answers back on the caller's. Send
 * files the handler under a ticket and gives a Transfer to the Courier, whose thread checks the
 * address, runs the exchange through one curl multi handle and puts it among the finished. Poll
 * takes those, looks up who waits for each ticket and calls the handlers. The Courier's lists are
 * shared under its lock; the client's own State has none, so Send, Cancel and Poll belong on one
 * thread.
 */
#include "web/http.h"

#include <curl/curl.h>

#include <deque>
#include <mutex>
#include <thread>

namespace web {
namespace {

using Ticket = HttpClient::Ticket;

template <auto Release>
struct With {
  template <class T>
  void operator()(T* handle) const {
    Release(handle);
  }
};
using Easy = std::unique_ptr<CURL, With<&curl_easy_cleanup>>;
using Multi = std::unique_ptr<CURLM, With<&curl_multi_cleanup>>;
using HeaderList = std::unique_ptr<curl_slist, With<&curl_slist_free_all>>;

// One exchange with a server.
struct Transfer {
  Ticket ticket = 0;
  HttpRequest request;
  HttpAnswer answer;
  Easy easy;
  HeaderList headers;
  bool isTooLong = false;

  void Prepare(const Trust& trust, bool isSecure);
  void Finish(CURLcode result);
};

std::size_t Receive(char* data, std::size_t, std::size_t size, void* owner) {
  Transfer& transfer = *static_cast<Transfer*>(owner);
  // Counts unpacked bytes, so a small packed answer can't grow beyond the limit either. Taking
  // fewer bytes than offered makes curl end the transfer with an error, which Finish then words by
  // this flag.
  transfer.isTooLong = transfer.answer.body.size() + size > transfer.request.maxBytes;
  if (transfer.isTooLong) return 0;
  transfer.answer.body.append(data, size);
  return size;
}

void Transfer::Prepare(const Trust& trust, bool isSecure) {
  easy.reset(curl_easy_init());
  CURL* to = easy.get();
  curl_easy_setopt(to, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(to, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(to, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(to, CURLOPT_TIMEOUT_MS, static_cast<long>(request.seconds * 1000));
  curl_easy_setopt(to, CURLOPT_ACCEPT_ENCODING, "");  // every packing that the library knows
  curl_easy_setopt(to, CURLOPT_WRITEFUNCTION, &Receive);
  curl_easy_setopt(to, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(to, CURLOPT_PRIVATE, this);
  if (!trust.authorities.empty()) curl_easy_setopt(to, CURLOPT_CAINFO, trust.authorities.c_str());
  // Plain connections go to this machine or the local network, so a proxy set in the environment
  // is passed by.
  if (!isSecure) curl_easy_setopt(to, CURLOPT_NOPROXY, "*");

  for (auto& [name, value] : request.headers)
    headers.reset(curl_slist_append(headers.release(), (name + ": " + value).c_str()));
  if (request.body) {
    headers.reset(curl_slist_append(headers.release(), "Expect:"));  // the body goes out at once
    curl_easy_setopt(to, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body->size()));
    // curl doesn't copy the body: it has to stay in this Transfer, unchanged, until the exchange
    // is over.
    curl_easy_setopt(to, CURLOPT_POSTFIELDS, request.body->data());
  } else {
    // A post gets a redirect itself as its answer; other requests follow it. The new address
    // doesn't pass ReadAddress again, so it has to be an encrypted one.
    curl_easy_setopt(to, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(to, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(to, CURLOPT_REDIR_PROTOCOLS_STR, "https");
  }
  curl_easy_setopt(to, CURLOPT_HTTPHEADER, headers.get());
}

void Transfer::Finish(CURLcode result) {
  long status = 0;
  curl_easy_getinfo(easy.get(), CURLINFO_RESPONSE_CODE, &status);
  // A failure replaces the whole answer, so neither a status nor a half-received body is left and
  // Arrived is false.
  if (result == CURLE_OK) answer.status = static_cast<int>(status);
  else answer = {.error = isTooLong ? "the answer is too long" : curl_easy_strerror(result)};
  easy.reset();
}

std::string HeaderFault(const HttpRequest& request) {
  for (auto& [name, value] : request.headers)
    if ((name + value).find_first_of("\r\n") != std::string::npos) return "a header holds a line break";
  return {};
}

// The thread that all exchanges of one client run on.
class Courier {
 public:
  explicit Courier(Trust trust) : _trust(std::move(trust)) {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    (void)ready;
    _multi.reset(curl_multi_init());
    _thread = std::thread([this] { Run(); });
  }
  ~Courier() {
    // The flag has to be set before the wake-up, or the thread could go back to sleep for up to a
    // minute. What still runs is taken out of the multi handle after the join, since curl wants
    // easy handles removed before they are cleaned up.
    _isEnding = true;
    curl_multi_wakeup(_multi.get());
    _thread.join();
    for (auto& transfer : _running) curl_multi_remove_handle(_multi.get(), transfer->easy.get());
  }

  void Send(std::unique_ptr<Transfer> transfer) {
    std::scoped_lock lock(_lock);
    _fresh.push_back(std::move(transfer));
    curl_multi_wakeup(_multi.get());
  }
  void Cancel(Ticket ticket) {
    std::scoped_lock lock(_lock);
    _cancelled.push_back(ticket);
    curl_multi_wakeup(_multi.get());
  }
  std::vector<std::unique_ptr<Transfer>> TakeFinished() {
    std::scoped_lock lock(_lock);
    return std::exchange(_finished, {});
  }

 private:
  void Run() {
    while (!_isEnding) {
      // Fresh ones go first: a request sent and cancelled between two rounds is then already in
      // _running, where DropCancelled looks.
      StartFresh();
      DropCancelled();
      int running = 0;
      curl_multi_perform(_multi.get(), &running);
      CollectFinished();
      // Sleeps until a socket stirs, a curl timer is due or someone calls wakeup, which also
      // counts when it comes just before the sleep.
      curl_multi_poll(_multi.get(), nullptr, 0, 60'000, nullptr);
    }
  }

  void StartFresh() {
    std::vector<std::unique_ptr<Transfer>> fresh;
    {
      std::scoped_lock lock(_lock);
      fresh.swap(_fresh);
    }
    for (auto& transfer : fresh) {
      Address address = ReadAddress(transfer->request.url, "http", _trust);
      if (address.error.empty()) address.error = HeaderFault(transfer->request);
      if (!address.error.empty()) {
        // A refused request takes the same way back as an answered one, so its handler too is
        // called from Poll and not within Send.
        transfer->answer.error = address.error;
        Deliver(std::move(transfer));
        continue;
      }
      transfer->Prepare(_trust, address.isSecure);
      curl_multi_add_handle(_multi.get(), transfer->easy.get());
      _running.push_back(std::move(transfer));
    }
  }

  void DropCancelled() {
    std::vector<Ticket> cancelled;
    {
      std::scoped_lock lock(_lock);
      cancelled.swap(_cancelled);
    }
    for (Ticket ticket : cancelled)
      std::erase_if(_running, [&](auto& transfer) {
        if (transfer->ticket != ticket) return false;
        curl_multi_remove_handle(_multi.get(), transfer->easy.get());
        return true;
      });
  }

  void CollectFinished() {
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(_multi.get(), &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      // Removing the handle below invalidates the message, so the result is copied out first.
      CURLcode result = message->data.result;
      auto done =
          std::ranges::find(_running, message->easy_handle, [](auto& transfer) { return transfer->easy.get(); });
      // Has to come before Finish, which destroys the easy handle.
      curl_multi_remove_handle(_multi.get(), message->easy_handle);
      (*done)->Finish(result);
      Deliver(std::move(*done));
      _running.erase(done);
    }
  }

  void Deliver(std::unique_ptr<Transfer> transfer) {
    std::scoped_lock lock(_lock);
    _finished.push_back(std::move(transfer));
  }

  const Trust _trust;
  Multi _multi;
  std::vector<std::unique_ptr<Transfer>> _running;  // the thread's own

  std::mutex _lock;  // guards the three below
  std::vector<std::unique_ptr<Transfer>> _fresh, _finished;
  std::vector<Ticket> _cancelled;

  std::atomic<bool> _isEnding = false;
  std::thread _thread;
};

}  // namespace

// The caller's side: who waits for what.
struct HttpClient::State {
  struct Waiting {
    Ticket ticket;
    Handler handler;
  };
  struct Exchange {
    std::string url;
    bool isShared = false;
    std::vector<Waiting> waiting;
  };
  struct Due {
    Waiting waiting;
    std::shared_ptr<const HttpAnswer> answer;
  };

  explicit State(Trust trust) : courier(std::move(trust)) {}

  // An exchange is listed until CollectAnswers takes it out, so one can still join it when it has
  // finished but was not polled yet.
  Exchange* FindShared(const std::string& url) {
    for (auto& [ticket, exchange] : exchanges)
      if (exchange.isShared && exchange.url == url) return &exchange;
    return nullptr;
  }

  void CollectAnswers() {
    for (auto& transfer : courier.TakeFinished()) {
      auto exchange = exchanges.extract(transfer->ticket);
      if (!exchange) continue;  // cancelled meanwhile
      auto answer = std::make_shared<const HttpAnswer>(std::move(transfer->answer));
      // Everyone who joined gets the same answer object; the handlers see it as const.
      for (Waiting& waiting : exchange.mapped().waiting) due.push_back({std::move(waiting), answer});
    }
  }

  std::map<Ticket, Exchange> exchanges;  // by the ticket that began them
  std::deque<Due> due;
  Ticket lastTicket = 0;
  Courier courier;
};

HttpClient::HttpClient(Trust trust) : _state(std::make_shared<State>(std::move(trust))) {}

HttpClient::~HttpClient() {
  // Within a handler, Poll still holds the state: emptying it here ends Poll's loop, and the
  // Courier stops once Poll lets go.
  _state->exchanges.clear();
  _state->due.clear();
}

HttpClient::Ticket HttpClient::Send(HttpRequest request, Handler handler) {
  Ticket ticket = ++_state->lastTicket;
  State::Exchange* running = request.isShared ? _state->FindShared(request.url) : nullptr;
  if (running) {
    // The answer is to the first request; headers and limits of the one that joins go unused.
    running->waiting.push_back({ticket, std::move(handler)});
    return ticket;
  }
  State::Exchange& exchange = _state->exchanges[ticket];
  exchange = {request.url, request.isShared};
  exchange.waiting.push_back({ticket, std::move(handler)});
  auto transfer = std::make_unique<Transfer>();
  transfer->ticket = ticket;
  transfer->request = std::move(request);
  _state->courier.Send(std::move(transfer));
  return ticket;
}

void HttpClient::Cancel(Ticket ticket) {
  std::erase_if(_state->due, [&](auto& due) { return due.waiting.ticket == ticket; });
  // An exchange stays under its first ticket: if 2 joined 1, cancelling 1 removes only that
  // handler and 2 still gets the answer. The transfer is given up when nobody is left.
  for (auto& [first, exchange] : _state->exchanges) {
    if (!std::erase_if(exchange.waiting, [&](auto& waiting) { return waiting.ticket == ticket; })) continue;
    if (exchange.waiting.empty()) {
      _state->courier.Cancel(first);
      _state->exchanges.erase(first);
    }
    return;
  }
}

void HttpClient::Poll() {
  auto state = _state;  // a handler may destroy the client
  state->CollectAnswers();
  while (!state->due.empty()) {
    // Taken off the queue before the call, because the handler may cancel, send or clear the
    // queue.
    State::Due next = std::move(state->due.front());
    state->due.pop_front();
    next.waiting.handler(*next.answer);
  }
}

}  // namespace web
