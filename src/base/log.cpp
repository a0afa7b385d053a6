/*
 * Sends each line to the installed sink or else to the error stream, under one mutex shared with
 * SetLogSink, so a sink is never swapped while it runs.
 */
#include "base/log.h"

#include <atomic>
#include <cstdio>
#include <mutex>

namespace base {
namespace {

// Never destroyed, so destructors can still log while the program ends.
std::mutex& Lock() {
  static std::mutex& mutex = *new std::mutex;
  return mutex;
}
LogSink& Sink() {
  static LogSink& sink = *new LogSink;
  return sink;
}

std::atomic<bool> isInfoPrinted = true;

}  // namespace

void PrintInfo(bool isPrinted) { isInfoPrinted = isPrinted; }

void Log(LogLevel level, std::string_view line) {
  std::scoped_lock lock(Lock());
  // The lock is held during the call and isn't recursive: a sink must neither log nor set a sink.
  if (Sink()) return Sink()(level, line);
  if (level == LogLevel::Info && !isInfoPrinted) return;
  static constexpr const char* marks[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%.*s\n", marks[static_cast<int>(level)], static_cast<int>(line.size()), line.data());
}

LogSink SetLogSink(LogSink sink) {
  std::scoped_lock lock(Lock());
  return std::exchange(Sink(), std::move(sink));
}

LogCapture::LogCapture() {
  _before = SetLogSink([this](LogLevel, std::string_view line) { _text.append(line) += '\n'; });
}
LogCapture::~LogCapture() { SetLogSink(std::move(_before)); }
bool LogCapture::Has(std::string_view part) const { return _text.find(part) != _text.npos; }

}  // namespace base
