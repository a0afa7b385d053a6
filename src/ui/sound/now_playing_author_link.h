/*
 * A component that sits on the text's own object and reacts to the pointer there. It is obtained
 * through On and told its address by SetUrl; with an empty address, entering changes nothing.
 */
#pragma once
// Makes the text beside it a link, underlined under the pointer.

#include "engine/text/text.h"
#include "engine/ui/pointer_event.h"

namespace ui {

class NowPlayingAuthorLink : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  base::Color normal{154 / 255.0f, 166 / 255.0f, 214 / 255.0f, 1}, hover{233 / 255.0f, 196 / 255.0f, 106 / 255.0f, 1};
  FIELDS(NowPlayingAuthorLink, normal, hover)

  static engine::Ref<NowPlayingAuthorLink> On(engine::Ref<engine::Text> text, base::Color normal, base::Color hover);
  void SetUrl(std::string_view url);  // none: plain text

  void PointerEnter(engine::PointerEvent&) override { SetOver(!_url.empty()); }
  void PointerExit(engine::PointerEvent&) override { SetOver(false); }
  void PointerClick(engine::PointerEvent&) override;
  // A disabled link must not come back underlined, so the hover look is dropped here.
  void Disabled() override { SetOver(false); }

 private:
  void SetOver(bool isOver);
  std::string _url;
};

}  // namespace ui
