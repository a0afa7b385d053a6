#pragma once
// The program's log: plain lines, one each call. Secrets and addresses with tokens never go in.

#include <functional>
#include <string>
#include <string_view>

namespace base {

enum class LogLevel { Info, Warning, Error };

void Log(LogLevel level, std::string_view line);
inline void LogInfo(std::string_view line) { Log(LogLevel::Info, line); }
inline void LogWarning(std::string_view line) { Log(LogLevel::Warning, line); }
inline void LogError(std::string_view line) { Log(LogLevel::Error, line); }

void PrintInfo(bool isPrinted);  // on the error stream; warnings and errors always are

// Lines go to this function instead of the error stream: a file, the inspector, a test. Any thread may call it.
using LogSink = std::function<void(LogLevel, std::string_view)>;
LogSink SetLogSink(LogSink sink);  // returns the one before

// Keeps the lines that are logged while it lives, for tests of what gets reported.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  bool Has(std::string_view part) const;
  const std::string& Text() const { return _text; }

 private:
  std::string _text;
  LogSink _before;
};

}  // namespace base
