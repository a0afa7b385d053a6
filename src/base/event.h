#pragma once
// Notifications with any number of subscribers, called in the order in which they subscribed.

#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace base {

// What a subscriber keeps to end its subscription. Ending it twice, or after the event is gone, is harmless.
class Connection {
 public:
  Connection() = default;
  void Disconnect() {
    if (auto list = _list.lock()) list->Remove(_id);
    _list.reset();
  }
  bool IsConnected() const {
    auto list = _list.lock();
    return list && list->Has(_id);
  }

 private:
  template <class...>
  friend class Event;
  struct List {
    virtual ~List() = default;
    virtual void Remove(std::uint64_t id) = 0;
    virtual bool Has(std::uint64_t id) const = 0;
  };
  std::weak_ptr<List> _list;
  std::uint64_t _id = 0;
};

// During a raise a handler may remove itself or others (they are no longer called), add handlers (called
// from the next raise on), destroy the event's owner, and raise the same event again.
template <class... Args>
class Event {
 public:
  using Handler = std::function<void(Args...)>;

  Event() = default;
  Event(const Event&) {}  // a copied owner starts without subscribers
  Event& operator=(const Event&) { return *this; }

  Connection Connect(Handler handler) {
    if (!_list) _list = std::make_shared<Handlers>();
    Connection connection;
    connection._list = _list;
    connection._id = ++_list->lastId;
    _list->entries.push_back({connection._id, std::make_shared<Handler>(std::move(handler))});
    return connection;
  }

  void Raise(Args... args) const {
    if (!_list || _list->entries.empty()) return;
    auto list = _list;  // a handler may destroy the event
    std::uint64_t newest = list->lastId;
    ++list->raising;
    struct Done {
      Handlers& list;
      ~Done() {
        if (--list.raising == 0) list.Sweep();
      }
    } done{*list};
    for (std::size_t i = 0; i < list->entries.size() && list->entries[i].id <= newest; ++i)
      if (auto handler = list->entries[i].handler) (*handler)(args...);
  }

  std::size_t Count() const { return _list ? _list->Count() : 0; }
  void Clear() {
    if (_list)
      for (auto& entry : _list->entries) entry.handler.reset();
    if (_list && !_list->raising) _list->Sweep();
  }

 private:
  struct Entry {
    std::uint64_t id;
    std::shared_ptr<Handler> handler;  // none once removed
  };
  struct Handlers : Connection::List {
    std::vector<Entry> entries;
    std::uint64_t lastId = 0;
    int raising = 0;

    void Remove(std::uint64_t id) override {
      for (Entry& entry : entries)
        if (entry.id == id) entry.handler.reset();
      if (!raising) Sweep();
    }
    bool Has(std::uint64_t id) const override {
      for (const Entry& entry : entries)
        if (entry.id == id) return entry.handler != nullptr;
      return false;
    }
    std::size_t Count() const {
      std::size_t count = 0;
      for (const Entry& entry : entries) count += entry.handler != nullptr;
      return count;
    }
    void Sweep() {
      std::erase_if(entries, [](const Entry& entry) { return !entry.handler; });
    }
  };
  std::shared_ptr<Handlers> _list;
};

}  // namespace base
