#pragma once
// The gate before the main menu: the terms of use, and the player's age. It never holds up a player whose answer can't
// be recorded; it asks again at the next start.

#include <string>

#include "engine/objects/object.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/panel.h"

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

// The parts of "UI/TermsWindow".
struct TermsWindowView : engine::Component {
  using Button = engine::Ref<engine::Button>;
  using Label = engine::Ref<engine::Text>;
  using Object = engine::Ref<engine::Object>;

  Object window;  // as high as what it shows
  Label titleText, introText;
  Button termsButton, privacyButton;
  Label termsLabel, privacyLabel;

  Object ageSection;
  Label ageTitleText;
  std::array<Button, 3> ageButtons;  // adult, teen, child
  std::array<engine::Ref<engine::Panel>, 3> ageBorders;
  std::array<Label, 3> ageLabels;
  Object parentRow, parentCheck;
  Button parentToggle;
  Label parentText, underAgeText;

  Button acceptToggle, refuseButton, continueButton;
  Object acceptCheck;
  Label acceptText, errorText, refuseLabel, continueLabel;
  engine::Ref<engine::Group> continueGroup;
  base::Color choiceIdle{55 / 255.f, 66 / 255.f, 122 / 255.f, 1};
  base::Color choiceSelected{240 / 255.f, 207 / 255.f, 122 / 255.f, 1};

  FIELDS(TermsWindowView, window, titleText, introText, termsButton, termsLabel, privacyButton, privacyLabel,
         ageSection, ageTitleText, ageButtons, ageBorders, ageLabels, parentRow, parentToggle, parentCheck, parentText,
         underAgeText, acceptToggle, acceptCheck, acceptText, errorText, refuseButton, refuseLabel, continueButton,
         continueLabel, continueGroup, choiceIdle, choiceSelected)
};

// The legal documents, on the web and in the player's language.
enum class LegalDoc { Terms, Privacy, Sales, Notice };

struct LegalLinks {
  static constexpr int CurrentTermsVersion = 1;

  static std::string BaseUrl();  // the setting "Legal.BaseUrl"; it ends in "/legal/"
  static std::string Url(LegalDoc doc);
  static void Open(LegalDoc doc);  // in the browser
};

}  // namespace menu
