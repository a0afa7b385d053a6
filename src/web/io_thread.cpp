/*
 * Starts a coroutine that nobody waits for; its completion handler rethrows what escaped, to get
 * at the text for the log.
 */
#include "web/io_thread.h"

#include "base/log.h"

namespace web {

void Spawn(boost::asio::any_io_executor where, boost::asio::awaitable<void> work) {
  boost::asio::co_spawn(where, std::move(work), [](std::exception_ptr error) {
    if (!error) return;
    try {
      std::rethrow_exception(error);
    } catch (const std::exception& fault) { base::LogError(std::string("A network handler failed: ") + fault.what()); }
  });
}

}  // namespace web
