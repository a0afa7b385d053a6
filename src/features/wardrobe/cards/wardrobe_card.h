/*
 * Declares the card shared by the kinds of cosmetics, with virtual steps where a kind differs:
 * wiring, first selection, preview, marks and taps. The base drives the order, calling
 * WireOwnParts from Wire and the preview, marks and grid from Render, so an override can rely on
 * the view being set. Subclasses see the selection and the front state, while the entries stay
 * private and are reached through Find.
 */
#pragma once
// One kind of cosmetics in the wardrobe: a preview, the grid of all of them, and what can be done with the selected
// one.

#include <set>

#include "core/model/server_records.h"
#include "features/wardrobe/cards/wardrobe_views.h"
#include "ui/identity/rarity_badge.h"

namespace features {

class WardrobeCard : public Component {
 public:
  using Entry = CosmeticEntry;
  // The values double as indexes into the view's chips and the filter labels.
  enum Filter { All, Owned, Locked };

  void Wire(CosmeticType type, WardrobeView& wardrobe);
  virtual void Open(const std::string& itemId, bool keepsNews);
  void Load(bool keepSelection);
  // Changes the flag only; the preview's interactivity follows at the next Render.
  virtual void SetFront(bool isFront) { _isFront = isFront; }
  void Render();
  void PlayAppear();

  CosmeticType Type() const { return _type; }
  const std::string& Selected() const { return _selected; }

  base::Event<> frontWanted, equipped;

 protected:
  virtual void WireOwnParts();
  virtual std::string FirstSelection() const { return EquippedId(); }
  virtual void RenderPreview(const Entry* selected);
  virtual void RenderMarks(WardrobeThumbView&, const Entry&) {}
  virtual void OnThumb(const Entry& entry);

  const Entry* Find(const std::string& id) const;
  void Pop();

  Ref<WardrobeCardView> _view;
  Ref<WardrobeView> _wardrobe;
  std::string _selected;
  bool _isFront = false;

 private:
  std::string EquippedId() const;
  const core::ShopItemInfo* PriceFor(const Entry* entry) const;
  std::vector<const Entry*> Shown() const;
  void RenderName(const Entry* selected);
  void RenderFilters();
  void RenderGrid();
  void RenderThumb(WardrobeThumbView& thumb, const Entry& entry, bool isEquipped);
  void RenderAction(const Entry* selected);
  // Takes a copy because it resumes a frame later, when _entries may have been reloaded.
  Sequence SetupRig(Entry entry);
  void SetFilter(Filter filter);
  void Equip();
  void Buy();
  void OpenKingViewer();

  CosmeticType _type = CosmeticType::KingSkin;
  std::vector<Entry> _entries;
  std::set<std::string> _shownNew;  // at the opening; they keep their pips until the next one
  Filter _filter = All;
  bool _sortByRarity = false;
  std::vector<Ref<WardrobeThumbView>> _thumbs;
  Ref<ui::RarityBadge> _badge;
  std::string _shownRigId;
  Vec2 _rigHome;
};

}  // namespace features
