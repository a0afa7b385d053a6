/*
 * Makes a text clickable while it has an address. SetUrl turns the text on or off as a pointer
 * target, and SetOver writes the look for hovering or resting.
 */
#include "ui/sound/now_playing_author_link.h"

#include "engine/app/device.h"

namespace ui {

engine::Ref<NowPlayingAuthorLink> NowPlayingAuthorLink::On(engine::Ref<engine::Text> text, base::Color normal, base::Color hover) {
  if (!text) return nullptr;
  auto& link = text->object().GetOrAdd<NowPlayingAuthorLink>();
  link.normal = normal;
  link.hover = hover;
  return link;
}

void NowPlayingAuthorLink::SetUrl(std::string_view url) {
  _url = url;
  if (auto* text = object().Get<engine::Text>()) {
    text->isPointerTarget = !_url.empty();
    // The underline doubles as the hover state, so a new address under a resting pointer keeps the
    // look.
    SetOver(!_url.empty() && text->underline);
  }
}

void NowPlayingAuthorLink::SetOver(bool isOver) {
  auto* text = object().Get<engine::Text>();
  if (!text) return;
  text->underline = isOver;
  text->color = isOver ? hover : normal;
}

void NowPlayingAuthorLink::PointerClick(engine::PointerEvent&) {
  engine::OpenAddress(_url);
}

}  // namespace ui
