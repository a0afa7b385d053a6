#pragma once
// The gate before the main menu: the terms of use, and the player's age. It never holds up a player whose answer can't
// be recorded; it asks again at the next start.

#include "engine/objects/object.h"

namespace menu {

struct TermsWindowView;

class TermsWindow : public engine::Component {
 public:
  static constexpr std::string_view PrefabPath = "UI/TermsWindow", ConnectionScene = "SceneConnection";
  static constexpr double ReplyTimeout = 8;  // seconds

  static bool IsNeeded(int acceptedVersion);
  static void Show(bool needAge, bool updated, std::function<void()> onAccepted);  // nothing while one is open
  static bool IsOpen() { return static_cast<bool>(_open); }

 private:
  enum class Age { None = -1, Adult, Teen, Child };

  void Init(bool needAge, bool updated, std::function<void()> onAccepted);
  void Wire();
  void Redraw();
  void ShowError(const std::string& error);
  std::string WhatIsMissing() const;  // empty when the player may go on
  void Continue();
  engine::Sequence AwaitReply();
  void OnTermsResult(bool success);
  void Finish();
  void Refuse();

  static inline engine::Ref<TermsWindow> _open;
  const TermsWindowView* _view = nullptr;
  std::function<void()> _onAccepted;
  Age _age = Age::None;
  bool _needAge = false, _parentOk = false, _accepted = false;
  engine::SequenceHandle _waiting;
};

}  // namespace menu
