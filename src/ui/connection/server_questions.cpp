/*
 * Runs a question at once, and again on every connection whose opening time differs from the one
 * it last went out on. Ask stores that time with the question and Frame compares it with the
 * present one.
 */
#include "ui/connection/server_questions.h"

#include <algorithm>

#include "net/connection/connection.h"
#include "net/network_manager.h"

namespace ui {
namespace {

constexpr double none = -1;

double CurrentConnection() {
  const net::Connection& connection = net::NetworkManager::Instance().connection;
  return connection.IsConnected() ? connection.OpenedAt() : none;
}

}  // namespace

void AskServer(engine::Part page, ServerQuestions::Question question, std::string_view name) {
  if (page) page->GetOrAdd<ServerQuestions>().Ask(name, std::move(question));
}

void ServerQuestions::Ask(std::string_view name, Question question) {
  std::erase_if(_asked, [name](const Asked& asked) { return asked.name == name; });
  // Asked while offline, it is kept with -1, so the first connection differs and Frame asks again.
  _asked.push_back({std::string(name), question, CurrentConnection()});
  question();
}

void ServerQuestions::Frame() {
  double connection = CurrentConnection();
  if (connection == none) return;
  std::vector<Question> due;  // a question may ask others
  for (Asked& asked : _asked)
    if (std::exchange(asked.connection, connection) != connection) due.push_back(asked.question);
  // Run outside the loop over _asked, because a nested Ask erases and appends there.
  for (const Question& question : due) question();
}

}  // namespace ui
