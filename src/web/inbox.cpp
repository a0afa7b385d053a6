/*
 * Joins fragments into whole messages on the network thread and passes them on under a lock: Take
 * empties the list, so a message comes out once, while End keeps its answer.
 */
#include "web/inbox.h"

namespace web {

std::vector<SocketInbox::Message> SocketInbox::Take() {
  std::scoped_lock lock(_lock);
  return std::exchange(_messages, {});
}

std::optional<SocketEnd> SocketInbox::End() const {
  std::scoped_lock lock(_lock);
  return _end;
}

void SocketInbox::Received(std::string_view fragment, MessageKind kind, bool isLast) {
  _growing += fragment;
  if (!isLast) return;
  std::scoped_lock lock(_lock);
  _messages.push_back({std::exchange(_growing, {}), kind});
}

void SocketInbox::Ended(const SocketEnd& end) {
  std::scoped_lock lock(_lock);
  _end = end;
}

}  // namespace web
