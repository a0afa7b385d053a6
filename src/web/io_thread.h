#pragma once
// For the sources in this folder that talk to Boost.

#include <boost/asio.hpp>
#include <thread>

namespace web {

// A thread that carries out what is posted to it, in order.
class IoThread {
 public:
  ~IoThread() { Stop(); }
  void Stop() {  // what is left over is never carried out
    context.stop();
    if (_thread.joinable()) _thread.join();
  }

  boost::asio::io_context context{1};

 private:
  boost::asio::executor_work_guard<boost::asio::io_context::executor_type> _work = make_work_guard(context);
  std::thread _thread{[this] { context.run(); }};
};

// Runs by itself from here on. A handler that throws is logged.
void Spawn(boost::asio::any_io_executor where, boost::asio::awaitable<void> work);

}  // namespace web
