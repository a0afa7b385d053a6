#pragma once
// What a page or a window shows of the server. It asks when it opens, and by itself again with every new connection; if
// it isn't to be seen then, as soon as it is.
//
//   ui::AskServer(*this, [] { NetworkManager::Instance().ranking.GetRanking(); });
//
// A page has one question, or several with names. Asking another one of the same name replaces it.

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"

namespace ui {

class ServerQuestions : public engine::Component {
 public:
  using Question = std::function<void()>;

  void Ask(std::string_view name, Question question);

  void Frame() override;  // only while the page is to be seen

 private:
  struct Asked {
    std::string name;
    Question question;
    double connection;  // the last one that heard it, by when it was opened
  };
  std::vector<Asked> _asked;
};

void AskServer(engine::Part page, ServerQuestions::Question question, std::string_view name = {});

}  // namespace ui
