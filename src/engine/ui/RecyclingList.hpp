#pragma once

#include <any>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/Template.hpp"
#include "engine/host/Log.hpp"
#include "engine/ui/ScrollView.hpp"

// A row of a list; it shows one item after the other.
class ListRow : public Component {
 public:
  // `item` holds a Ptr to the item.
  virtual void ShowItem(const std::any& item) = 0;
  // Called when there is no item for the row.
  virtual void Hide() { Object().SetActive(false); }
};

// A row for one type of items:
//
//   class FriendRow : public ListRowOf<FriendData> {
//     Ref<Label> name;
//     void UpdateItemData(const Ptr<FriendData>& friendData) override { name->SetText(friendData->Name); }
//   };
template <class T>
class ListRowOf : public ListRow {
 public:
  using Item = T;
  virtual void UpdateItemData(const Ptr<T>& item) = 0;
  // Called for an item of another type, which the row can't show.
  virtual void OnOtherItem() { Log::Error(Name() + " got an item of another kind"); }

  void ShowItem(const std::any& item) final {
    const auto* known = std::any_cast<Ptr<T>>(&item);
    if (known == nullptr) return OnOtherItem();
    Object().SetActive(true);
    UpdateItemData(*known);
  }
};

// A list of any length that has rows only for what is to be seen. They stand below one another in its content. A list
// whose rows nobody has given a height shows every item, up to a limit.
class RecyclingList : public ScrollView {
 public:
  static constexpr int MostRows = 50;
  float RowHeight = 0;
  FIELDS_OF(ScrollView, RowHeight)

  template <class Row>
  void Show(const Template<Row>& row, const std::vector<Ptr<typename Row::Item>>& items) {
    _make = [row](SceneObject* parent) -> ListRow& { return row.Make(parent); };
    SetItems(items);
  }
  // For the rows that are there already.
  template <class T>
  void SetItems(const std::vector<Ptr<T>>& items) {
    _items.assign(items.begin(), items.end());
    Refresh();
  }
  // Forgets the items; the rows keep showing them until the next Refresh.
  void Clear() { _items.clear(); }
  int Count() const { return int(_items.size()); }

  // Gives each row its item again.
  void Refresh();
  // Puts an item at the top.
  void JumpTo(int index);
  void StopMovement() { Velocity = {}; }
  int First() const { return _first; }
  const std::vector<Ref<ListRow>>& Rows() const { return _rows; }

  void OnWake() override;
  void OnFrame() override;

 private:
  int visibleRows() const;
  void follow();
  void place(ListRow& row, int index) const;

  std::function<ListRow&(SceneObject* parent)> _make;
  std::vector<std::any> _items;
  std::vector<Ref<ListRow>> _rows;
  int _first = 0;
  int _refreshes = 0;
  float _height = 0;  // of the window, when the rows were shown
};
