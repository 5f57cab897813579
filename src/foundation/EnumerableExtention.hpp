#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <set>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"
#include "foundation/ThreadSafeRandom.hpp"

// What the standard library lacks, or says in more words, about lists.

template <class List>
using ElementOf = std::remove_cvref_t<decltype(*std::begin(std::declval<List&>()))>;

// Calls the action with each element, or with each element and its position.
template <class List, class Action>
void Each(List&& list, Action action) {
  int position = 0;
  for (auto&& one : list) {
    if constexpr (std::is_invocable_v<Action, decltype(one)>) {
      action(one);
    } else {
      action(one, position++);
    }
  }
}

// The element with the greatest key, or with the least; the first one of several. Throws std::logic_error for an empty
// list.
template <class List, class Selector, class Less = std::less<>>
auto& MaxBy(List& source, Selector selector, Less less = {}) {
  auto best = std::begin(source);
  if (best == std::end(source)) throw std::logic_error("Sequence contains no elements");
  auto bestKey = std::invoke(selector, *best);
  for (auto one = std::next(best); one != std::end(source); ++one) {
    auto key = std::invoke(selector, *one);
    if (!less(bestKey, key)) continue;
    best = one;
    bestKey = std::move(key);
  }
  return *best;
}
template <class List, class Selector, class Less = std::less<>>
auto& MinBy(List& source, Selector selector, Less less = {}) {
  return MaxBy(source, selector, [&](const auto& a, const auto& b) { return less(b, a); });
}

// The first element of each key.
template <class List, class Selector>
std::vector<ElementOf<List>> DistinctBy(const List& source, Selector keySelector) {
  std::set<std::remove_cvref_t<std::invoke_result_t<Selector, const ElementOf<List>&>>> seen;
  std::vector<ElementOf<List>> distinct;
  std::copy_if(std::begin(source), std::end(source), std::back_inserter(distinct),
               [&](const auto& one) { return seen.insert(std::invoke(keySelector, one)).second; });
  return distinct;
}

// Whether an element is equal to an earlier one, and the first such element.
template <class List>
bool HasDuplicate(const List& source, ElementOf<List>& firstDuplicate) {
  std::set<ElementOf<List>> seen;
  const auto found =
      std::find_if_not(std::begin(source), std::end(source), [&](const auto& one) { return seen.insert(one).second; });
  firstDuplicate = found == std::end(source) ? ElementOf<List>{} : *found;
  return found != std::end(source);
}

// The elements that are there (Ref, Ptr, Maybe), or for which the function finds something that is.
template <class List, class Function = std::identity>
std::vector<ElementOf<List>> NotNull(const List& source, Function func = {}) {
  std::vector<ElementOf<List>> present;
  std::copy_if(std::begin(source), std::end(source), std::back_inserter(present),
               [&](const auto& one) { return bool(std::invoke(func, one)); });
  return present;
}

// The records that are there, of a list as it travels: any of them, or all, can be absent.
template <class T>
std::vector<T> Present(const Maybe<std::vector<Maybe<T>>>& source) {
  std::vector<T> present;
  for (const Maybe<T>& one : source.OrEmpty()) {
    if (one) present.push_back(*one);
  }
  return present;
}

// What the function makes of the elements that stand at the same position, as far as the shortest list goes.
template <class ListA, class ListB, class Function>
auto Zip(const ListA& seqA, const ListB& seqB, Function func) {
  std::vector<std::invoke_result_t<Function, const ElementOf<ListA>&, const ElementOf<ListB>&>> zipped;
  auto b = std::begin(seqB);
  for (auto a = std::begin(seqA); a != std::end(seqA) && b != std::end(seqB); ++a, ++b) zipped.push_back(func(*a, *b));
  return zipped;
}
template <class ListA, class ListB, class ListC, class Function>
auto Zip(const ListA& seqA, const ListB& seqB, const ListC& seqC, Function func) {
  const auto pairs = Zip(seqA, seqB, [](const auto& a, const auto& b) { return std::pair(&a, &b); });
  return Zip(pairs, seqC, [&](const auto& pair, const auto& c) { return func(*pair.first, *pair.second, c); });
}

template <class List, class Match>
int RemoveAll(List& list, Match match) {
  return int(std::erase_if(list, match));
}

template <class List>
List& Shuffle(List& list) {
  for (int n = int(list.size()); n > 1; --n) std::swap(list[ThreadSafeRandom::Next(n)], list[n - 1]);
  return list;
}

template <class... More>
Bytes Merge(Bytes first, const More&... more) {
  (first.insert(first.end(), more.begin(), more.end()), ...);
  return first;
}

// Sets every element to its default.
template <class List>
void Clear(List& array) {
  std::fill(std::begin(array), std::end(array), ElementOf<List>{});
}
