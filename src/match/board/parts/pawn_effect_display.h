#pragma once
// The status effects under a pawn, as a small cluster of badges. Pointing at a full one opens it,
// a touch until the next one.
//
// Its template holds the arrangements "Etat-1", "Etat-2", "Etat-2+", "Etat-3_Open" and "Etat-4_Open": a background with
// the slots "Etat1", "Etat2"... and in each slot the icon "duel".

#include "content/board/effect_icons.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/text/font.h"
#include "match/common.h"

namespace match {

struct BadgeLook {
  Ref<engine::Sprite> overflowCircle, hourglass, circle;
  Ref<engine::Font> font;
  float scale = 0.8f, textScale = 0.35f, fontSize = 5;
};

class PawnEffectDisplay : public Component {
 public:
  static constexpr float ExpireAnimationDuration = 0.37f;

  void Initialize(const content::EffectIconDatabase& icons, Object& layout, const BadgeLook& look);
  void SetSortingOrder(int pawnOrder);
  void SetVisible(bool visible);
  void HangBesideHead(bool isBesideHead);  // else below the pawn
  bool Contains(const engine::Graphic& graphic) const;
  int EffectCount() const { return static_cast<int>(_groups.size()); }

  void Refresh(const Pawn* pawn);  // none: no badges
  void Clear() { Refresh(nullptr); }
  // These show the pawn as it is afterwards.
  void RefreshWithExpire(const Pawn& after, StatusEffectType expired);
  void AnimateShieldBreak(const Pawn& after);
  void AnimateShieldPulse();
  void DuckForAnimation(float seconds);  // behind what is animated there

  void Frame() override;

 private:
  struct Arrangement {
    Ref<Object> object;
    Ref<engine::SpriteRenderer> background;
    std::vector<Ref<engine::SpriteRenderer>> icons;
  };
  struct Leaving {  // how a badge goes: it swells, then shrinks and fades
    float swollen, swellSeconds, shrunk;
  };
  static constexpr float shrinkSeconds = 0.25f;

  void Gather(Object& layout);
  void Arrange();
  void HideAll();
  void Hang();
  void FillSlot(engine::SpriteRenderer& icon, const content::GroupedEffect& group);
  void AddOverflowBadge(const Arrangement& arrangement);
  void AddBadge(Object& parent, Ref<engine::Sprite> sprite, Color color, Vec2 place, std::string_view text);
  Object* SlotOf(StatusEffectType type) const;  // none where its icon isn't shown
  void Restore();
  void Remember(Object& slot);
  Sequence Leave(Ref<Object> slot, Leaving how);
  Sequence Pulse(Ref<Object> slot);
  Sequence Duck(float seconds);
  void ApplyOrder();

  const content::EffectIconDatabase* _icons = nullptr;
  BadgeLook _look;
  std::array<Arrangement, 5> _arrangements;
  const Arrangement* _shown = nullptr;
  Ref<Object> _layout;
  Vec3 _below;  // its usual place
  std::vector<Ref<Object>> _badges;
  std::vector<content::GroupedEffect> _groups;  // in the order of their icons
  bool _isOpen = false;
  bool _isBesideHead = false;

  // How a slot looked before it was animated.
  struct AtRest {
    Ref<Object> slot;
    Vec3 scale;
    std::vector<std::pair<Ref<engine::Graphic>, Color>> colors;
  };
  std::vector<AtRest> _atRest;
  engine::SequenceHandle _shieldAnimation, _expiry;
  Pawn _after;  // as the latest of them leaves it

  int _pawnOrder = 2850, _order = 3000, _ducks = 0;
};

}  // namespace match
