#pragma once
// The wardrobe's card on which the wheel of emotes and the four automatic ones are composed, by taps or by dragging.

#include "features/wardrobe/cards/wardrobe_card.h"

namespace features {

class WardrobeEmoteCard : public WardrobeCard {
 public:
  void Open(const std::string& itemId, bool keepsNews) override;
  void SetFront(bool isFront) override;

 private:
  // A slot of the wheel, an automatic one, or neither.
  struct Socket {
    int slot = -1, autoSlot = -1;
    bool operator==(const Socket&) const = default;
  };

  void WireOwnParts() override;
  std::string FirstSelection() const override { return EmoteWheel::Stored().At(0); }
  void RenderPreview(const Entry* selected) override;
  void RenderMarks(WardrobeThumbView& thumb, const Entry& entry) override;
  void OnThumb(const Entry& entry) override;

  void RenderWheel();
  bool RenderSocket(WardrobeSocketView& view, Socket socket, const std::string& id) const;  // whether it is lit
  std::string EmoteHint(const Entry* selected) const;

  void Choose(Socket socket);
  void PlaceEmote(const std::string& id);
  void SetAuto(int index, const std::string& id);
  void RemoveSlot();
  void Store(const EmoteWheel& wheel);

  void MakeDraggable(Object& part, std::function<std::string()> emoteId, int fromSlot);
  void BeginDrag(const std::string& id, int fromSlot, Vec2 pointer);
  void MoveDrag(Vec2 pointer);
  void EndDrag(Vec2 pointer);
  void DropOnWheel(const std::string& id, int slot);
  Socket SocketAt(Vec2 pointer) const;

  EmoteWheel _wheel;  // both as stored when the card was last drawn
  std::array<std::string, 4> _autoIds;
  Socket _chosen, _hovered;
  std::string _dragId;
  int _dragFrom = -1;
};

}  // namespace features
