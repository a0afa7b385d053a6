/*
 * Declares a viewer that is fed a list of items and one callback. Both come in through Open, which
 * replaces a viewer already showing; a static reference tracks the current one. Items, thumbnails
 * and the index share one numbering, so a change to one must keep the others in step.
 */
#pragma once
// The kings' splash art, large and one at a time, over the wardrobe.

#include "features/common.h"
#include "ui/escape/escape_router.h"
#include "ui/identity/rarity_badge.h"

namespace features {

struct KingSplashThumb : Component {
  Ref<Button> button;
  Ref<Graphic> border;
  Ref<Picture> portrait;
  Ref<Object> lockMark, rarityCorner;
  FIELDS(KingSplashThumb, button, border, portrait, lockMark, rarityCorner)
};

class KingSplashViewer : public Component, public ui::Closable {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr std::string_view ResourcePath = "collection/king_splash";

  struct Item {
    // Matched against startId, looked up as a skin of the king's pawn for the name, and handed to
    // OnClose.
    std::string id;
    Ref<Sprite> splash, portrait;  // each stands in for the other
    std::optional<content::CosmeticRarity> rarity;
    bool owned = false;
    Color backLight{0, 0, 0, 0};  // clear: the viewer's own
  };
  using OnClose = std::function<void(const std::string& shownId)>;

  Ref<Group> group;
  Ref<Graphic> backLight;
  Ref<Picture> splash;
  Ref<Text> nameText;
  Ref<Object> hint, lockedText, strip;
  Ref<ui::RarityBadge> badge;
  Ref<Button> prevButton, nextButton, closeButton;
  Ref<KingSplashThumb> thumbTemplate;
  FIELDS(KingSplashViewer, group, backLight, splash, hint, nameText, badge, lockedText, prevButton, nextButton, strip,
         thumbTemplate, closeButton)

  static void Open(Part host, Ref<engine::Template> view, std::vector<Item> items, std::string_view startId,
                   OnClose onClose);
  static bool IsOpen() { return static_cast<bool>(_open); }

  void Step(int direction);
  void Close();

  void Frame() override;
  void CloseOnEscape() override { Close(); }

 private:
  void Wire();
  void BuildStrip();
  void Turn(std::size_t index);
  void Show();

  // Close does not reset it, so IsOpen relies on the reference turning false once its object is
  // gone.
  static inline Ref<KingSplashViewer> _open;
  std::vector<Item> _items;
  std::vector<Ref<KingSplashThumb>> _thumbs;
  std::size_t _index = 0;
  OnClose _onClose;
  // The light's colour as the view came, for items whose own is clear.
  Color _defaultLight;
};

}  // namespace features
