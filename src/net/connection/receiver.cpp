/*
 * Collects the fragments of a socket's messages, unpacks compressed ones and lets the dispatcher
 * read them, all on the network thread. Only the resulting tasks go to the mailbox, in the order
 * received, between those for the opening and the end. The main thread thus sees the socket's
 * events in sequence and is spared the parsing.
 */
#include "net/connection/receiver.h"

#include "base/clock.h"
#include "base/encoding.h"
#include "base/log.h"
#include "base/text.h"

namespace net {
namespace {

constexpr std::string_view wrapperStart = R"({"_gz":")";
constexpr std::string_view wrapperEnd = R"("})";

std::string Unpack(std::string_view wrapper) {
  // The wrapper takes 8 characters in front and 2 behind. With fewer than 10, the cuts below would
  // reach past the text, which is undefined.
  if (wrapper.size() < wrapperStart.size() + wrapperEnd.size()) throw std::runtime_error("Wrapper: too short");
  wrapper.remove_prefix(wrapperStart.size());
  wrapper.remove_suffix(wrapperEnd.size());
  auto packed = base::FromBase64(wrapper);
  if (!packed) throw std::runtime_error("Base64: broken");
  auto text = base::Gunzip(*packed);
  if (!text) throw std::runtime_error("Gzip: broken or too large");
  return std::move(*text);
}

std::string Beginning(const std::string& text) {
  std::string_view cut = base::CutToUtf16(text, 500);
  return cut.size() < text.size() ? std::string(cut) + "..." : text;
}

}  // namespace

void Receiver::Opened() {
  _lastReceived = base::Uptime();
  _mailbox->Post(_handlers.opened);
}

void Receiver::Received(std::string_view fragment, web::MessageKind kind, bool isLast) {
  _growing += fragment;
  if (!isLast) return;
  // Counts whole messages of either kind, even those that can't be read later: it shows that the
  // connection lives.
  _lastReceived = base::Uptime();
  // Leaves the buffer empty for the next message, also when this one is not text and is dropped.
  std::string message = std::exchange(_growing, {});
  if (kind == web::MessageKind::Text) Understand(std::move(message));
}

void Receiver::Ended(const web::SocketEnd& end) {
  // The task has its own copies of the handler and the end, so it doesn't need this receiver when
  // it runs.
  _mailbox->Post([ended = _handlers.ended, end] { ended(end); });
}

void Receiver::Understand(std::string text) {
  // Taken now, because unpacking replaces the text and the log tells both lengths.
  std::size_t length = base::Utf16Length(text);
  if (text.starts_with(wrapperStart)) {
    try {
      text = Unpack(text);
    } catch (const std::runtime_error& error) {
      return base::LogError(base::Format("Failed to decompress message ({0} chars): {1}", length, error.what()));
    }
    base::LogInfo(base::Format("Received ({0} compressed → {1} chars)", length, base::Utf16Length(text)));
  } else {
    base::LogInfo(base::Format("Received ({0} chars): {1}", length, Beginning(text)));
  }
  if (text == "null") return;

  // An empty task means that nobody can read the message, and nothing is posted.
  if (Dispatcher::Task task = _dispatcher.Read(std::move(text)))
    _mailbox->Post([received = _handlers.received, task] { received(task); });
}

}  // namespace net
