/*
 * Gathers the parts of the terms dialog, and the two colours of its age choice, in one component
 * that TermsWindow reads through a const pointer. It holds data only; what is shown or pressed is
 * decided elsewhere.
 */
#pragma once
// The parts of "UI/TermsWindow".

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/panel.h"

namespace menu {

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
  // The three arrays run in parallel and follow TermsWindow::Age: index 0 is Adult, 1 Teen, 2
  // Child. Age::None is -1 and must not be used as an index.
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
  // The f makes this a floating-point division: 55 / 255.f is about 0.216, whereas 55 / 255 would
  // be 0.
  base::Color choiceIdle{55 / 255.f, 66 / 255.f, 122 / 255.f, 1};
  base::Color choiceSelected{240 / 255.f, 207 / 255.f, 122 / 255.f, 1};

  // Names each member above once, though not in the order of declaration.
  FIELDS(TermsWindowView, window, titleText, introText, termsButton, termsLabel, privacyButton, privacyLabel,
         ageSection, ageTitleText, ageButtons, ageBorders, ageLabels, parentRow, parentToggle, parentCheck, parentText,
         underAgeText, acceptToggle, acceptCheck, acceptText, errorText, refuseButton, refuseLabel, continueButton,
         continueLabel, continueGroup, choiceIdle, choiceSelected)
};

}  // namespace menu
