#pragma once

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Template.hpp"

ENUM(PoolReturnType, std::int32_t,
     ByDisable,  // the item goes back when it is deactivated
     PlayOnce,   // the item sends itself back when its work is done
     None, End)

// A component that is used again instead of being destroyed. One that overrides OnDisable calls ReturnToPool itself.
class PoolItem : public Component {
 public:
  using ReturnFunc = std::function<void(PoolItem&)>;

  int InitNum() const { return initNum; }
  PoolReturnType ReturnType() const { return returnType; }
  void SetReturnType(PoolReturnType type) { returnType = type; }
  void SetReturnCallBack(ReturnFunc callback) { _returnFunc = std::move(callback); }

  void OnDisable() override {
    if (returnType == PoolReturnType::ByDisable) ReturnToPool();
  }

 protected:
  void ReturnToPool() {
    if (_returnFunc) _returnFunc(*this);
  }

  PoolReturnType returnType = PoolReturnType::ByDisable;

 private:
  int initNum = 0;  // how many a pool of this template begins with
  ReturnFunc _returnFunc;

 public:
  FIELDS(initNum)
};

// Copies of one template below one parent, handed out active and taken back inactive. The one that came back last goes
// out first; when all are out, another one is made. Items that were destroyed outside are forgotten.
template <class T>
class ObjectPool {
 public:
  ObjectPool(Ref<T> itemTemplate, int initNum, SceneObject& parent)
      : _template(std::move(itemTemplate)), _parent(parent) {
    for (int i = 0; i < initNum; ++i) make();
  }

  T& GetItem(PoolReturnType returnType) {
    std::erase_if(_items->Free, isGone);
    if (_items->Free.empty()) make();
    T& item = *_items->Free.back();
    _items->Free.pop_back();
    item.Object().SetActive(true);
    item.SetReturnType(returnType);
    _items->Used[item.Object().Id()] = item;
    return item;
  }

  void ReturnItem(PoolItem& item) { _items->Return(item); }

  void ReturnAllItems() {
    for (const auto& [id, item] : std::map(UsedList())) _items->Return(*item);
  }

  // By the id of their objects.
  const std::map<int, Ref<T>>& UsedList() const {
    std::erase_if(_items->Used, [](const auto& entry) { return isGone(entry.second); });
    return _items->Used;
  }

 private:
  struct Items {
    std::vector<Ref<T>> Free;
    std::map<int, Ref<T>> Used;

    void Return(PoolItem& item) {
      item.Object().SetActive(false);  // an item with ByDisable may come back in this very call
      const auto used = Used.extract(item.Object().Id());
      if (!used.empty()) Free.push_back(used.mapped());
    }
  };

  static bool isGone(const Ref<T>& item) { return !item; }

  void make() {
    T& item = Copy(*_template, &*_parent);
    item.Object().SetActive(false);
    item.SetReturnCallBack([items = std::weak_ptr(_items)](PoolItem& own) {
      if (const auto pool = items.lock()) pool->Return(own);
    });
    _items->Free.push_back(item);
  }

  Ref<T> _template;
  Ref<SceneObject> _parent;
  std::shared_ptr<Items> _items = std::make_shared<Items>();  // items may outlive their pool
};
