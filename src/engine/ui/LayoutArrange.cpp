/*
 * Finds room for what stands on the canvases, anew in each call of Layout::Arrange. A Finder reads
 * the objects into a tree of Blocks and sets aside popups and things with a place of their own;
 * markCards marks groups that are alike; an Arranger gives sizes and offsets for a width; fill
 * squeezes, stretches or scrolls the result, and placeParts hands the rooms to the RectTransforms.
 * What was set aside follows, as it may stand in a room just given, and the crosses come last. The
 * state keeps what the last run found, for the queries at the end.
 */
#include <algorithm>
#include <array>
#include <cctype>
#include <limits>

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InTheMiddle.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/Overflow.hpp"
#include "engine/ui/PageScroller.hpp"
#include "engine/ui/PopupHeight.hpp"
#include "engine/ui/PopupRole.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/SwitchArea.hpp"
#include "engine/ui/TextMetrics.hpp"
#include "engine/ui/Texture.hpp"
#include "engine/ui/WideTablet.hpp"
#include "engine/ui/WidestTile.hpp"

COMPONENT(InTheMiddle)
COMPONENT(WidestTile)

namespace {

// In units of a canvas that is 540 wide on a phone.
// What screens are drawn for. A canvas is never smaller.
constexpr Vector2 Upright{540, 960}, Wide{960, 540};
constexpr float ColumnWidth = 560, WideColumn = 920, PopupWidth = 470, HighestPopup = 880;
constexpr float Margin = 16, Gap = 12, CardPadding = 14;
constexpr float ButtonHeight = 60, FirstButtonHeight = 72, CrossSize = 54, ToCross = 12;
constexpr float ButtonPadding = 18, WidestButton = 380, GaugeHeight = 24;
constexpr float NarrowestCard = 230, WidestAcross = 0.45f;
constexpr Vector2 SwitchSize{84, 46};
constexpr float SmallestPicture = 40, LargestPicture = 112, LeastList = 180;
constexpr float MostSqueezed = 0.8f;
// Stands for a width without limit: a text measured with it stays in one line, and a block that
// answers it as its natural width fits beside nothing.
constexpr float Endless = 100'000;

// One object in the tree that Finder builds and Arranger measures. Offsets count downwards from
// the upper left corner, while rooms count upwards from the lower left; placeParts turns one into
// the other. Rows holds ranges of Parts, each up to but without End, as layOutGroup has filled
// them, and Stretch needs them.
struct Block {
  enum class Sort : std::uint8_t { Text, Picture, Gauge, Press, Area, List, Tile, Group };

  SceneObject* Object = nullptr;
  Sort Kind = Sort::Group;
  bool IsCard = false;
  std::vector<Block> Parts;

  Vector2 Offset;  // from the upper left corner of what it stands in
  Vector2 Size;
  struct Row {
    std::size_t First, End;
  };
  std::vector<Row> Rows;

  bool Grows() const {
    if (Kind == Sort::List || Kind == Sort::Area) return true;
    return Kind == Sort::Group && !IsCard && std::any_of(Parts.begin(), Parts.end(), [](auto& p) { return p.Grows(); });
  }
  bool IsLeaf() const { return Kind != Sort::Group && Kind != Sort::List; }
};
using Sort = Block::Sort;

// Emptied at the start of each run of Arrange. Cards holds bare addresses that IsCard compares
// without following them, and Crosses is used up within the run that fills it; Rooms and Popups
// are read after it and hold references that can be checked.
struct State {
  std::vector<Ref<RectTransform>> Rooms;
  std::vector<Ref<SceneObject>> Popups;
  std::vector<const SceneObject*> Cards;
  std::vector<SceneObject*> Crosses;
};
PerRuntime<State> state;
Signal<> arranged;

bool endsAsPopup(std::string_view name) {
  // Numbers at the end don't count: "ShopPopup2" is a popup too. A name of digits alone gives npos
  // + 1 = 0 and becomes empty.
  name = name.substr(0, name.find_last_not_of("0123456789") + 1);
  return name.ends_with("Popup") || name.ends_with("PopUp") || name.ends_with("Dialog");
}
bool isPopup(const SceneObject& object) { return endsAsPopup(object.Name()) || object.Get<PopupRole>(); }

// "stars" for "stars[2]".
std::string_view kindOfName(std::string_view name) { return name.substr(0, name.find('[')); }

// The popup, or the card of a page, that it stands on.
const SceneObject* popupAbove(const SceneObject& object) {
  const auto isCard = [](const SceneObject& one) {
    const Ref<Image> ground = one.Get<Image>();
    return isPopup(one) || (ground && ground->Shown().Name == "card");
  };
  // Begins with the parent, so an object isn't its own popup; null when nothing above is a popup
  // or a card.
  const SceneObject* above = object.Parent();
  while (above != nullptr && !isCard(*above)) above = above->Parent();
  return above;
}

// Whether a control is the ✕ of a popup: it closes the popup and has no text.
bool isCross(const SceneObject& object) {
  const std::string name = ToLower(object.Name());
  if (!object.Get<Control>() || object.Get<InputField>()) return false;
  if (!name.starts_with("close") && name != "exit") return false;
  const auto says = [](const Ref<Label>& label) { return !label->Text().empty(); };
  return std::ranges::none_of(object.All<Label>(), says) && popupAbove(object) != nullptr;
}

// Of one name, or with one component that isn't only there to be seen.
bool areAlike(const SceneObject& one, const SceneObject& other) {
  if (kindOfName(one.Name()) == kindOfName(other.Name())) return true;
  // The first component that is neither a Widget nor a RectTransform stands for what the object
  // does. Two objects without one are alike by name or not at all.
  const auto mind = [](const SceneObject& object) -> const Component* {
    for (const auto& component : object.Components()) {
      const bool isMerelySeen =
          dynamic_cast<const Widget*>(component.get()) || dynamic_cast<RectTransform*>(component.get());
      if (!isMerelySeen) return component.get();
    }
    return nullptr;
  };
  const Component *first = mind(one), *second = mind(other);
  return first != nullptr && second != nullptr && typeid(*first) == typeid(*second);
}

// --- What there is to be seen

class Finder {
 public:
  std::vector<SceneObject*> Popups;
  std::vector<SceneObject*> Placed;

  // False when there is nothing to see or touch.
  bool Find(SceneObject& object, Block& block) {
    block.Object = &object;
    if (const Ref<Canvas> canvas = object.Get<Canvas>(); canvas && !canvas->IsEnabled()) return false;
    const bool isSeen = classify(object, block);
    // An Overflow is what fill adds when something didn't fit. Its object is read like any other,
    // so that it is measured anew and can lose the Overflow again.
    if (const Ref<ScrollView> list = object.Get<ScrollView>(); list && !object.Get<Overflow>()) {
      return findList(*list, block);
    }
    if (const Ref<PageScroller> pages = object.Get<PageScroller>(); pages && pages->PageCount() > 0) {
      findPage(*pages, block);
    } else {
      findParts(object, block);
    }
    // A picture with things on it is their ground.
    if (block.Kind != Sort::Press && !block.Parts.empty()) block.Kind = Sort::Group;
    return isSeen || !block.Parts.empty();
  }

 private:
  bool classify(const SceneObject& object, Block& block) const {
    // The first enabled widget that shows something decides, in the order of the components; an
    // empty label or an image without a sprite is passed over for the next one. Slider is asked
    // before Control, so that one that is both becomes a gauge. A TouchArea must be of exactly
    // that type.
    for (const auto& component : object.Components()) {
      const auto* widget = dynamic_cast<const Widget*>(component.get());
      if (widget == nullptr || !widget->IsEnabled()) continue;
      if (dynamic_cast<const Slider*>(widget) != nullptr) return block.Kind = Sort::Gauge, true;
      if (dynamic_cast<const Control*>(widget) != nullptr) return block.Kind = Sort::Press, true;
      if (dynamic_cast<const SwitchArea*>(widget) != nullptr) return block.Kind = Sort::Picture, true;
      if (const auto* label = dynamic_cast<const Label*>(widget)) {
        if (!label->Text().empty()) return block.Kind = Sort::Text, true;
      } else if (const auto* image = dynamic_cast<const Image*>(widget)) {
        if (Layout::IsGauge(*image)) return block.Kind = Sort::Gauge, true;
        if (image->Shown()) return block.Kind = Sort::Picture, true;
      } else if (const auto* picture = dynamic_cast<const RawImage*>(widget)) {
        if (picture->Texture) return block.Kind = Sort::Picture, true;
      } else if (typeid(*widget) == typeid(TouchArea)) {
        return block.Kind = Sort::Area, true;
      }
    }
    return false;
  }

  // Sorts the children: popups, placed things and crosses leave the flow, and the rest become
  // parts. Popups are asked first, since one with a place of its own is still a popup and goes
  // through placePopup.
  void findParts(SceneObject& object, Block& block) {
    for (const Ref<SceneObject>& child : object.Children()) {
      if (!child->IsActiveSelf()) continue;
      if (isPopup(*child)) {
        Popups.push_back(child.Get());
        continue;
      }
      if (const Ref<RectTransform> rect = child->Get<RectTransform>(); rect && rect->HasPlace()) {
        Placed.push_back(child.Get());
        continue;
      }
      if (Layout::IsCross(*child)) {
        state->Crosses.push_back(child.Get());
        continue;
      }
      Block part;
      if (const Ref<LayoutElement> tile = child->Get<LayoutElement>(); tile && tile->PreferredHeight() > 0) {
        // A tile is in both lists: as a part it takes up room in the rows, and from Placed its own
        // things are arranged once that room has a size.
        Placed.push_back(child.Get());
        part.Object = child.Get();
        part.Kind = Sort::Tile;
        block.Parts.push_back(std::move(part));
      } else if (Find(*child, part)) {
        block.Parts.push_back(std::move(part));
      }
    }
  }

  bool findList(ScrollView& list, Block& block) {
    // A list has exactly one part, its content, whose parts are the rows; LayOut and placeList
    // take it from the front. Rows that are groups are cards even when there is one alone, unlike
    // in markCards. A list without rows answers false and takes no room.
    block.Kind = Sort::List;
    Block rows;
    rows.Object = list.Content ? &list.Content->Object() : nullptr;
    if (rows.Object != nullptr) findParts(*rows.Object, rows);
    for (Block& row : rows.Parts) row.IsCard = row.Kind == Sort::Group;
    const bool isSeen = !rows.Parts.empty();
    block.Parts.push_back(std::move(rows));
    return isSeen;
  }

  void findPage(PageScroller& pages, Block& block) {
    block.Kind = Sort::Group;
    Block content, page;
    content.Object = pages.Content.Get();
    if (Find(*pages.Content->Child(pages.CurrentPage()), page)) content.Parts.push_back(std::move(page));
    if (!content.Parts.empty()) block.Parts.push_back(std::move(content));
  }
};

void markCards(Block& block) {
  for (Block& part : block.Parts) {
    const auto alike = [&](const Block& other) {
      return other.Kind == Sort::Group && areAlike(*other.Object, *part.Object);
    };
    // The part counts itself, so more than 1 means that another is like it. This must be done
    // before LayOut, since padding, columns and Grows depend on IsCard.
    if (part.Kind == Sort::Group && std::count_if(block.Parts.begin(), block.Parts.end(), alike) > 1)
      part.IsCard = true;
    if (part.IsCard) state->Cards.push_back(part.Object);
    markCards(part);
  }
}

// --- How large it is

class Arranger {
 public:
  explicit Arranger(float squeeze) : _squeeze(squeeze) {}

  // Gives a block its size for a width, and its parts their places.
  void LayOut(Block& block, float width) const {
    // Sizes and offsets are set from scratch, so a block can be laid out again for another width
    // or squeeze. Texts, pictures and gauges shrink with the squeeze; tiles and the least height
    // of buttons and lists don't.
    block.Size.x = width;
    switch (block.Kind) {
      case Sort::Text:
        block.Size.y = textSize(block, width).y * _squeeze;
        return;
      case Sort::Picture:
        block.Size = pictureSize(block);
        return;
      case Sort::Gauge:
        block.Size.y = (block.Object->Get<Slider>() ? ButtonHeight * 0.7f : GaugeHeight) * _squeeze;
        return;
      case Sort::Area:
        block.Size.y = 0;
        return;
      case Sort::Tile:
        block.Size.y = block.Object->Get<LayoutElement>()->PreferredHeight();
        return;
      case Sort::List:
        // Asks for 180 whatever its length, and gets more from Stretch. The content is measured in
        // full, which tells placeList how far it reaches.
        block.Size.y = LeastList;
        LayOut(block.Parts.front(), width);
        return;
      case Sort::Press:
        layOutPress(block);
        return;
      case Sort::Group:
        layOutGroup(block);
        return;
    }
  }

  // Gives a block more height: to what grows, else between the last buttons and the rest.
  static void Stretch(Block& block, float extra) {
    if (extra <= 0) return;
    block.Size.y += extra;
    if (block.Kind != Sort::Group) return;
    const auto grows = [&](const Block::Row& row) {
      return std::any_of(&block.Parts[row.First], &block.Parts[row.First] + (row.End - row.First),
                         [](const Block& part) { return part.Grows(); });
    };
    // Shares the extra height equally among the rows that grow. With 100 for two such rows each
    // gets 50, what follows the first moves down by 50 and what follows the second by 100. Each
    // growing part in a row gets the whole share of that row, as they stand side by side.
    const auto growing = float(std::count_if(block.Rows.begin(), block.Rows.end(), grows));
    float moved = 0;
    for (const Block::Row& row : block.Rows) {
      for (std::size_t i = row.First; i < row.End; ++i) block.Parts[i].Offset.y += moved;
      if (growing == 0 || !grows(row)) continue;
      for (std::size_t i = row.First; i < row.End; ++i) {
        if (block.Parts[i].Grows()) Stretch(block.Parts[i], extra / growing);
      }
      moved += extra / growing;
    }
    if (growing == 0) moveButtonsDown(block, extra);
  }

 private:
  static void moveButtonsDown(Block& block, float extra) {
    // Goes back over the buttons at the end; these move down to the lower edge and the gap opens
    // above them. With anything else at the end nothing moves, unless it is a plain group, which
    // is stretched in turn.
    std::size_t first = block.Parts.size();
    while (first > 0 && block.Parts[first - 1].Kind == Sort::Press) --first;
    if (first == block.Parts.size() && first > 0 && block.Parts.back().Kind == Sort::Group &&
        !block.Parts.back().IsCard) {
      return Stretch(block.Parts.back(), extra);  // the buttons may stand in a part of their own
    }
    for (std::size_t i = first; i < block.Parts.size(); ++i) block.Parts[i].Offset.y += extra;
  }

  static Vector2 textSize(const Block& block, float width) {
    return Host<TextMetrics>().SizeOf(*block.Object->Get<Label>(), width);
  }

  Vector2 pictureSize(const Block& block) const {
    if (block.Object->Get<SwitchArea>()) return SwitchSize;
    const Ref<Image> image = block.Object->Get<Image>();
    const Ref<RawImage> raw = block.Object->Get<RawImage>();
    Vector2 size = image ? image->Shown().Size : Vector2{float(raw->Texture->Width), float(raw->Texture->Height)};
    const RectTransform& rect = RectTransform::Of(*block.Object);
    if (rect.HasSize()) size = rect.WantedSize();
    // Scales by the longer side, which must come out between 40 and 112: 200 x 100 becomes 112 x
    // 56, and at a squeeze of 0.8 it is 89.6 x 44.8. The 1 avoids a division by zero.
    const float largest = std::max({size.x, size.y, 1.0f});
    return size * (std::clamp(largest, SmallestPicture, LargestPicture) / largest * _squeeze);
  }

  // The width that a block needs to stand in one line.
  float naturalWidth(const Block& block) const {
    if (block.Kind == Sort::Text) return textSize(block, Endless).x;
    if (block.Kind == Sort::Picture) return pictureSize(block).x;
    if (block.Kind != Sort::Press) return Endless;
    float inside = 0;
    // A button with texts of 80 and 40 needs 80 + 12 + 40 + 36 = 168. One without parts shows a
    // caption made from its name and is measured by that.
    for (const Block& part : block.Parts) inside += (inside > 0 ? Gap : 0) + std::min(naturalWidth(part), 300.0f);
    if (block.Parts.empty()) {
      inside = Host<TextMetrics>().WidthOfCaption(Layout::CaptionOf(block.Object->Name()));
    }
    return std::max(inside + 2 * ButtonPadding, ButtonHeight);
  }

  // The texts and pictures of a button stand side by side, or else in a column.
  void layOutPress(Block& block) const {
    const float least = isFirstChoice(block) ? FirstButtonHeight : ButtonHeight;
    float inside = 0, highest = 0;
    for (Block& part : block.Parts) {
      const float natural = std::min(naturalWidth(part), block.Size.x - 2 * ButtonPadding);
      LayOut(part, std::max(natural, 20.0f));
      if (part.Kind == Sort::Picture && part.Size.y > least * 0.7f)
        part.Size = part.Size * (least * 0.7f / part.Size.y);
      inside += (inside > 0 ? Gap / 2 : 0) + part.Size.x;
      highest = std::max(highest, part.Size.y);
    }
    if (inside <= block.Size.x - ButtonPadding) {
      block.Size.y = std::max(least, highest + 12);
      float x = (block.Size.x - inside) / 2;
      for (Block& part : block.Parts) {
        part.Offset = {x, (block.Size.y - part.Size.y) / 2};
        x += part.Size.x + Gap / 2;
      }
      return;
    }
    float y = 8;
    for (Block& part : block.Parts) {
      part.Offset = {(block.Size.x - part.Size.x) / 2, y};
      y += part.Size.y;
    }
    block.Size.y = std::max(least, y + 8);
  }

  void layOutGroup(Block& block) const {
    const Ref<Image> ground = block.Object->Get<Image>();
    const float padding = block.IsCard || (ground && ground->Shown()) ? CardPadding : 0;
    const float inner = block.Size.x - 2 * padding;
    if (block.IsCard && layOutAcross(block)) return;
    block.Rows.clear();
    float y = padding;
    for (std::size_t first = 0, end = 0; first < block.Parts.size(); first = end) {
      end = endOfRow(block, first, inner);
      if (first > 0) y += Gap * _squeeze;
      y += layOutRow(block, {first, end}, {padding, y}, inner);
      block.Rows.push_back({first, end});
    }
    block.Size.y = y + padding;
  }

  static float wantedWidth(const Block& block) {
    const Ref<LayoutElement> wish = block.Object->Get<LayoutElement>();
    return wish ? std::max(wish->PreferredWidth(), 0.0f) : 0;
  }
  static float widest(const Block& tile) {
    const Ref<WidestTile> most = tile.Object->Get<WidestTile>();
    // As the upper limit in layOutRow's clamp it must not be below the wanted width, hence the
    // max.
    return std::max(wantedWidth(tile), most ? most->Width : 0);
  }
  // Of the cards or tiles around one of them, so that their rows are equally full.
  static int cardsInRow(const Block& block, std::size_t index, float width) {
    const Block& card = block.Parts[index];
    const float wanted = wantedWidth(card), least = wanted > 0 ? wanted : NarrowestCard;
    const auto isOther = [&](const Block& part) {
      return part.Kind != card.Kind || part.IsCard != card.IsCard || wantedWidth(part) != wanted;
    };
    // Looks both ways from the index, so each card of a run gets the same answer. With 4 cards in
    // 920, (920 + 12) / (230 + 12) lets 3 fit, which takes 2 rows, and so each row gets 2 rather
    // than 3 and 1.
    const auto here = block.Parts.begin() + std::ptrdiff_t(index);
    const auto first = std::find_if(std::make_reverse_iterator(here), block.Parts.rend(), isOther).base();
    const auto count = int(std::find_if(here, block.Parts.end(), isOther) - first);
    const int most = std::max(int((width + Gap) / (least + Gap)), 1), rows = (count + most - 1) / most;
    return (count + rows - 1) / rows;
  }

  std::size_t endOfRow(const Block& block, std::size_t first, float width) const {
    const Block& one = block.Parts[first];
    std::size_t end = first + 1;
    const auto isNext = [&](Sort kind) { return end < block.Parts.size() && block.Parts[end].Kind == kind; };
    const int inRow = one.IsCard || one.Kind == Sort::Tile ? cardsInRow(block, first, width) : 1;
    if (one.IsCard) {
      while (isNext(Sort::Group) && block.Parts[end].IsCard && int(end - first) < inRow) ++end;
    } else if (one.Kind == Sort::Press) {
      // Buttons in a row are counted as equally wide, so the widest decides: 200 and 100 need 2 *
      // 200 + 12 = 412 and stand below each other in 400.
      float widest = naturalWidth(one);
      while (isNext(Sort::Press)) {
        widest = std::max(widest, naturalWidth(block.Parts[end]));
        if (widest * float(end - first + 1) + Gap * float(end - first) > width) break;
        ++end;
      }
    } else if (one.Kind == Sort::Tile) {
      while (isNext(Sort::Tile) && int(end - first) < inRow) ++end;
    } else if (one.Kind == Sort::Picture) {
      float left = width - naturalWidth(one) - Gap;
      while (isNext(Sort::Picture) && naturalWidth(block.Parts[end]) <= left) {
        left -= naturalWidth(block.Parts[end++]) + Gap;
      }
      // A small picture says what the text behind it counts.
      if (end == first + 1 && isNext(Sort::Text) && width > NarrowestCard && naturalWidth(block.Parts[end]) <= left)
        ++end;
    }
    return end;
  }

  static bool isFirstChoice(const Block& block) {
    const Ref<Control> control = block.Object->Get<Control>();
    return control && Host<TextMetrics>().IsFirstChoice(*control);
  }

  // Of two buttons that one is twice as wide, and stands at the right.
  static bool hasFirstChoice(const Block& block, Block::Row row) {
    const Block &one = block.Parts[row.First], &last = block.Parts[row.End - 1];
    return row.End - row.First == 2 && one.Kind == Sort::Press && last.Kind == Sort::Press &&
           isFirstChoice(one) != isFirstChoice(last);
  }

  // Cards and tiles stand below those of the row before.
  static int columnsOf(const Block& block, Block::Row row, float width) {
    const Block& one = block.Parts[row.First];
    const bool isInGrid = one.IsCard || one.Kind == Sort::Tile;
    const bool isFirst = row.First == 0 || block.Parts[row.First - 1].Kind != one.Kind;
    // A later row counts the columns of the grid and not its parts: with 5 cards at 3 in a row,
    // the 2 in the second row are as wide as those above them.
    return isInGrid && !isFirst ? cardsInRow(block, row.First, width) : int(row.End - row.First);
  }

  // Places a row of parts and answers its height.
  float layOutRow(Block& block, Block::Row row, Vector2 start, float width) const {
    Block& one = block.Parts[row.First];
    const float wanted = one.Kind == Sort::Tile ? wantedWidth(one) : 0;
    const bool isShared = one.IsCard || one.Kind == Sort::Press || (one.Kind == Sort::Tile && wanted == 0);
    const auto columns = float(columnsOf(block, row, width));
    // Two columns in 500 leave (500 - 12) / 2 = 244 for each. A single button stops at 380 and is
    // centred by x below.
    float cell = (width - Gap * (columns - 1)) / columns;
    if (one.Kind == Sort::Press) cell = std::min(cell, WidestButton);
    if (wanted > 0) cell = columns > 1 ? std::clamp(cell, wanted, widest(one)) : wanted;
    const bool isUneven = hasFirstChoice(block, row);
    float used = -Gap, height = 0;
    for (std::size_t i = row.First; i < row.End; ++i) {
      Block& part = block.Parts[i];
      const bool isBesidePicture = part.Kind == Sort::Text && row.End - row.First > 1;
      // The two shares add up to 2, so the row stays as wide: cells of 240 become 320 and 160.
      const float share = !isUneven ? 1 : isFirstChoice(part) ? 4 / 3.0f : 2 / 3.0f;
      LayOut(part, isShared || wanted > 0 ? cell * share : isBesidePicture ? naturalWidth(part) + 1 : width);
      used += part.Size.x + Gap;
      height = std::max(height, part.Size.y);
    }
    // Counts the empty columns too, so that the last row begins at the left edge of the grid and
    // isn't centred.
    if (one.IsCard || one.Kind == Sort::Tile) used = columns * (cell + Gap) - Gap;
    float x = start.x + (width - used) / 2;
    // The first choice moves to the right by its offset alone; the order of Parts stays, and Rows
    // with it.
    const bool isTurned = isUneven && isFirstChoice(one);
    for (std::size_t i = row.First; i < row.End; ++i) {
      Block& part = block.Parts[isTurned ? row.First + row.End - 1 - i : i];
      if (isShared) {
        const float more = height - part.Size.y;
        if (part.Kind == Sort::Press) {
          for (Block& caption : part.Parts) caption.Offset.y += more / 2;
        }
        part.Size.y = height;
      }
      part.Offset = {x, start.y + (height - part.Size.y) / 2};
      x += part.Size.x + Gap;
    }
    return height;
  }

  // A wide card reads like a line: pictures, then texts, then buttons. False when that doesn't suit it.
  bool layOutAcross(Block& block) const {
    // From 368 wide, with up to 7 parts. A card with a group, list or touch area in it is laid out
    // in rows instead.
    if (block.Size.x < 1.6f * NarrowestCard || block.Parts.size() > 7) return false;
    std::array<float, 3> widths{};
    std::array<int, 3> counts{};
    const auto placeOf = [](const Block& part) {
      return part.Kind == Sort::Picture ? 0 : part.Kind == Sort::Press ? 2 : 1;
    };
    for (const Block& part : block.Parts) {
      if (!part.IsLeaf() || part.Kind == Sort::Area) return false;
      widths[placeOf(part)] += std::min(naturalWidth(part), 180.0f) + Gap;
      ++counts[placeOf(part)];
    }
    const float inner = block.Size.x - 2 * CardPadding;
    // Texts must be there, something beside them, and the sides may take 45% of the width at most,
    // so that the texts keep the larger part. Up to here the block is unchanged, so layOutGroup
    // can still build rows.
    if (counts[1] == 0 || counts[0] + counts[2] == 0 || widths[0] + widths[2] > WidestAcross * inner) return false;
    const float middle = inner - widths[0] - widths[2];
    float texts = 0, highest = 0;
    for (Block& part : block.Parts) {
      LayOut(part, placeOf(part) == 1 ? middle : std::min(naturalWidth(part), 180.0f));
      if (part.Kind == Sort::Text) part.Size.x = std::min(textSize(part, middle).x + 1, middle);
      placeOf(part) == 1 ? texts += part.Size.y : highest = std::max(highest, part.Size.y);
    }
    block.Size.y = std::max(texts, highest) + 2 * CardPadding;
    // Each width in widths includes a gap. In a card of 500 with a picture of 80 and a button of
    // 100, the inner width is 472 and the middle 472 - 92 - 112 = 268. The columns begin at 14,
    // 106 and 386, and the button ends at 486, 14 from the edge.
    std::array<float, 3> x{CardPadding, CardPadding + widths[0], CardPadding + widths[0] + middle + Gap};
    float y = (block.Size.y - texts) / 2;
    for (Block& part : block.Parts) {
      const int place = placeOf(part);
      part.Offset = {x[place], place == 1 ? y : (block.Size.y - part.Size.y) / 2};
      place == 1 ? y += part.Size.y : x[place] += part.Size.x + Gap;
    }
    return true;
  }

  float _squeeze;
};

// --- Where it stands

void give(SceneObject& object, Vector2 low, Vector2 size) {
  RectTransform& rect = RectTransform::Of(object);
  // The room counts from the lower left corner of the object's parent. Remembering it lets the
  // next run take it back.
  rect.SetRoom(low, size);
  state->Rooms.push_back(rect);
}

void placeParts(Block& block, Vector2 corner = {});

void placeList(Block& block) {
  Block& content = block.Parts.front();
  if (content.Object == nullptr) return;
  ScrollView& list = *block.Object->Get<ScrollView>();
  // A short content is made as high as the list, so that its rows begin at the top. A longer one
  // hangs from the upper edge: 500 in a list of 180 begins at 180 - 500 = -320.
  const float height = std::max(content.Size.y, block.Size.y);
  if (list.Viewport && &list.Viewport->Object() != block.Object) give(list.Viewport->Object(), {}, block.Size);
  give(*content.Object, {0, block.Size.y - height}, {block.Size.x, height});
  // placeParts counts the rows down from this height, so it must be that of the room just given.
  content.Size.y = height;
  if (list.HiddenSize().y > 0) {
    list.SetNormalizedPosition(list.NormalizedPosition());
  } else if (!(list.Content->AnchoredPosition() == Vector2{})) {
    list.Content->SetAnchoredPosition({});
  }
  placeParts(content);
}

// Gives all parts their rooms. They count from `corner`, the block's own one or, inside a frame, a bit away from it.
void placeParts(Block& block, Vector2 corner) {
  if (block.Kind == Sort::List) return placeList(block);
  for (Block& part : block.Parts) {
    // In a block 200 high a part with an offset of 30 and a height of 50 begins at 200 - 30 - 50 =
    // 120. The corner isn't passed on, since the parts of a part count from its own room.
    give(*part.Object, corner + Vector2{part.Offset.x, block.Size.y - part.Offset.y - part.Size.y}, part.Size);
    placeParts(part);
  }
}

// Fills a room with what stands in a block: squeezed if it must be, and then behind a window that scrolls.
void fill(Block& block, Vector2 corner, Vector2 size) {
  const Ref<Overflow> before = block.Object->Get<Overflow>();
  Arranger(1).LayOut(block, size.x);
  // Squeezes by what is missing, at most to 0.8: 1000 in 900 gives 0.9. Since not everything
  // shrinks, some may still be hidden after that.
  if (block.Size.y > size.y) Arranger(std::max(size.y / block.Size.y, MostSqueezed)).LayOut(block, size.x);
  const float hidden = block.Size.y - size.y;
  // One hidden unit passes as fitting, and Stretch ignores a negative rest. After stretching, the
  // centring below comes to 0; with InTheMiddle it has an effect.
  if (hidden <= 1) {
    if (before) before->Destroy();
    if (!block.Object->Get<InTheMiddle>()) Arranger::Stretch(block, -hidden);
    return placeParts(block, corner + Vector2{0, (size.y - block.Size.y) / 2});
  }
  Overflow& overflow = before ? *before : block.Object->Add<Overflow>();
  overflow.Hidden = hidden;
  block.Size.y = size.y;
  // Parts hang from the upper edge of the room and rise as it scrolls: by nothing at position 1,
  // by all that is hidden at 0.
  placeParts(block, corner + Vector2{0, (1 - overflow.VerticalPosition()) * hidden});
}

float heightOf(Block& block, float width) {
  Arranger(1).LayOut(block, width);
  return block.Size.y;
}

// The lower left corner of an object on its canvas, whose own is at 0.
Vector2 cornerOf(const SceneObject& object, const Canvas& canvas) {
  const Vector3 corner = RectTransform::Of(const_cast<SceneObject&>(object)).Corners()[0];
  return Vector2{corner.x, corner.y} / canvas.ScaleFactor() + canvas.Size() * 0.5f;
}

void placeRest(const Finder& finder, const Canvas& canvas);

// Arranges what stands on something that has a place of its own.
void fillPlaced(SceneObject& object, const Canvas& canvas) {
  Finder finder;
  Block block;
  if (finder.Find(object, block)) {
    markCards(block);
    const Vector2 size = RectTransform::Of(object).Size();
    const Ref<Image> ground = object.Get<Image>();
    const float padding = ground && ground->Shown() ? CardPadding : 0;
    if (block.Kind == Sort::Group) {
      fill(block, {padding, padding}, size - Vector2{2 * padding, 2 * padding});
    } else {
      Arranger(1).LayOut(block, size.x);
      const float below = block.Kind == Sort::Press ? (size.y - block.Size.y) / 2 : 0;
      for (Block& part : block.Parts) part.Offset.y += below;
      block.Size = size;
      placeParts(block);
    }
  }
  // Also after a failed search, as placed things or popups may stand on an object that shows
  // nothing itself.
  placeRest(finder, canvas);
}

// A title has the cross beside it; a longer one, and anything else, stands below it.
float roomForCross(const Finder& finder, const Block& block, float width) {
  constexpr float cross = 48;  // how far the cross reaches over what is in the popup
  const auto isCross = [&](const SceneObject* placed) {
    return placed->Parent() == block.Object && placed->Get<Control>() && ToLower(placed->Name()).starts_with("close");
  };
  // Goes down to the first thing that is read. The text is measured when that is a Text, since
  // other kinds may have no label. In a popup with 414 inside, a title under 414 - 96 = 318 stands
  // beside the cross.
  const Block* first = &block;
  while (first->Kind == Sort::Group && !first->Parts.empty()) first = &first->Parts.front();
  const auto isShort = [&] {
    return Host<TextMetrics>().SizeOf(*first->Object->Get<Label>(), Endless).x < width - 2 * cross;
  };
  const bool hasCross =
      std::ranges::any_of(finder.Placed, isCross) ||
      std::ranges::any_of(state->Crosses, [&](auto* one) { return popupAbove(*one) == block.Object; });
  return hasCross && (first->Kind != Sort::Text || !isShort()) ? 44 : 0;
}

// A card is as high as what is in it, and at most as high as somebody has placed it.
void trim(SceneObject& popup, const Canvas& canvas) {
  constexpr float least = 24;
  RectTransform& rect = RectTransform::Of(popup);
  const float low = rect.AnchorMin().y, high = rect.AnchorMax().y;
  const bool isAsHighAsScreen = low == 0 && high == 1 && rect.AnchorMin().x == 0.5f;
  // Trims popups that stand in the middle of the height, or reach over all of it from the middle
  // of the width. What hangs on one edge keeps its height.
  if (!isAsHighAsScreen && (low != 0.5f || high != 0.5f)) return;
  // The spare taken off before is added back, so the same sum comes out in each run: 800 placed
  // and 500 needed leave 300, and later 500 + 300 - 500 again.
  const float needed = NeededHeight(popup), spare = rect.Size().y + rect.Spare() - needed;
  const float before = rect.Spare();
  // Between tabs and lower edge the content changes with the tab: only the lower edge moves, and the tabs stay under
  // the finger.
  const auto isTab = [](const Ref<SceneObject>& child) {
    return child->IsActive() && child->Get<Control>() && ToLower(child->Name()).starts_with("tab");
  };
  rect.SetSpare(needed > 0 && spare > least ? spare : 0, std::ranges::any_of(popup.Children(), isTab));
  if (rect.Spare() != before) fillPlaced(popup, canvas);
}

void placePopup(SceneObject& object, const Canvas& canvas) {
  if (RectTransform::Of(object).HasPlace()) {
    // Entered before what stands on it, so that nested popups come later and lie in front.
    state->Popups.push_back(object);
    fillPlaced(object, canvas);
    return trim(object, canvas);
  }
  Finder finder;
  Block block;
  if (!finder.Find(object, block)) return;
  block.Kind = Sort::Group;
  block.IsCard = false;
  markCards(block);
  const Vector2 screen = canvas.Size();
  const float padding = 2 * CardPadding;
  float width = std::min(screen.x - 2 * Margin, PopupWidth);
  const float above = roomForCross(finder, block, width - 2 * padding),
              most = std::min(screen.y - 2 * Margin, HighestPopup) - above;
  float height = heightOf(block, width - 2 * padding) + 2 * padding;
  const float squeeze = IsWideTablet(screen) ? MostSqueezed : 1;  // there one column nearly fits
  // Too high for one column, it gets the wide one if the screen has room, and is measured again.
  // On a wide tablet a height of 600 counts as 480, since fill can squeeze it.
  if (height * squeeze > most && screen.x > WideColumn) {
    width = std::min(WideColumn, screen.x - 2 * Margin);
    height = heightOf(block, width - 2 * padding) + 2 * padding;
  }
  // With something that grows, the popup takes at least 0.8 of the highest: 704 of 880.
  Vector2 size{width, std::min(block.Grows() ? std::max(height, most * 0.8f) : height, most)};
  const Vector2 inner = size - Vector2{2 * padding, 2 * padding};
  // Added after inner was taken, so the content stays below and the strip at the top is left for
  // the cross.
  size.y += above;
  // Rooms count from the parent, the middle of the screen from the canvas, so the parent's corner
  // is taken off.
  const Vector2 below = object.Parent() != nullptr ? cornerOf(*object.Parent(), canvas) : Vector2{};
  give(object, (screen - size) * 0.5f - below, size);
  fill(block, {padding, padding}, inner);
  state->Popups.push_back(object);
  placeRest(finder, canvas);
}

// A card of a page, such as that of the quests.
bool canBeClosed(const SceneObject& card) {
  return std::ranges::any_of(card.Children(), [](const Ref<SceneObject>& child) {
    return child->Name() == "closeButton" && child->IsActive();
  });
}

void placeRest(const Finder& finder, const Canvas& canvas) {
  for (SceneObject* object : finder.Placed) {
    fillPlaced(*object, canvas);
    if (canBeClosed(*object)) trim(*object, canvas);
  }
  for (SceneObject* popup : finder.Popups) placePopup(*popup, canvas);
}

// Puts the cross into the upper right corner of its popup, whichever object it stands on.
void placeCross(SceneObject& cross, const Canvas& canvas) {
  // A popup from (35, 200) with 470 x 600 ends at (505, 800), so the cross begins at (439, 734),
  // less the corner of its parent. isCross has made sure that there is a popup.
  const SceneObject& popup = *popupAbove(cross);
  const Vector2 size{CrossSize, CrossSize},
      corner = cornerOf(popup, canvas) + RectTransform::Of(const_cast<SceneObject&>(popup)).Size();
  give(cross, corner - size - Vector2{ToCross, ToCross} - cornerOf(*cross.Parent(), canvas), size);
}

// Sets the size that a canvas is drawn for, in each frame, since the screen may have turned. A canvas with a size of
// its own keeps it.
void fitToScreen(Canvas& canvas) {
  Vector2& size = canvas.ReferenceResolution;
  if (size.x > 0 && !(size == Upright) && !(size == Wide)) return;
  const Vector2 screen = Canvas::ScreenSize();
  size = screen.x > screen.y ? Wide : Upright;
  canvas.MatchScarcerSide();
}

void arrange(Canvas& canvas) {
  fitToScreen(canvas);
  RectTransform::Of(canvas);  // makes a rectangle, from whose corner the rooms are counted
  Finder finder;
  Block block;
  if (finder.Find(canvas.Object(), block)) {
    block.Kind = Sort::Group;
    markCards(block);
    const Vector2 screen = canvas.Size(), room = screen - Vector2{2 * Margin, 2 * Margin};
    float width = std::min(room.x, ColumnWidth - 2 * Margin);
    if (heightOf(block, width) > room.y) width = std::min(room.x, WideColumn);
    fill(block, {(screen.x - width) / 2, Margin}, {width, room.y});
  }
  placeRest(finder, canvas);
  // Last, because a cross is counted from the final size of its popup; the list is emptied for the
  // next canvas.
  for (SceneObject* cross : std::exchange(state->Crosses, {})) placeCross(*cross, canvas);
}

// What was opened later lies above the others of its canvas, wherever it stands in the scene.
void sortByOpening(std::size_t first, const std::vector<Ref<SceneObject>>& before) {
  const auto place = [&](const Ref<SceneObject>& popup) {
    // A popup that wasn't there before gets the place behind the last. Where B was open and A
    // appears before it in the scene, the order is B, A; several new ones keep the order of the
    // scene.
    return std::ranges::find(before, popup.Get(), [](const auto& one) { return one.Get(); }) - before.begin();
  };
  std::stable_sort(state->Popups.begin() + std::ptrdiff_t(first), state->Popups.end(),
                   [&](const auto& one, const auto& other) { return place(one) < place(other); });
}

}  // namespace

void Layout::Arrange() {
  for (const Ref<RectTransform>& rect : state->Rooms) {
    if (rect) rect->ClearRoom();
  }
  // Saved before the state is emptied, as sortByOpening needs the former order.
  const std::vector<Ref<SceneObject>> before = std::move(state->Popups);
  *state = {};
  for (SceneObject* root : Canvas::RootsAsDrawn()) {
    for (const Ref<Canvas>& canvas : root->All<Canvas>()) {
      const SceneObject* above = canvas->Object().Parent();
      // A canvas on another one is reached by the Finder of the outer one.
      if (!canvas->IsActive() || (above != nullptr && above->Above<Canvas>())) continue;
      const std::size_t first = state->Popups.size();
      arrange(*canvas);
      sortByOpening(first, before);
    }
  }
  arranged.Raise();
}

bool Layout::IsGauge(const Image& image) {
  if (image.Fill() < 1) return true;
  std::string name = ToLower(image.Name());
  // "healthBarImage" is read as "healthbar" and ends in bar.
  if (name.ends_with("image")) name.resize(name.size() - std::string_view("image").size());
  const auto isCalled = [&](std::string_view end) { return name.ends_with(end); };
  return name.find("gauge") != name.npos || isCalled("bar") || isCalled("fill") || isCalled("progress");
}

const std::vector<Ref<SceneObject>>& Layout::Popups() { return state->Popups; }
const Signal<>& Layout::WhenArranged() { return arranged; }
bool Layout::IsPopupOpen() {
  return std::ranges::any_of(state->Popups, [](const auto& popup) { return popup && popup->IsActive(); });
}
bool Layout::IsPopup(const SceneObject& object) {
  return std::any_of(state->Popups.begin(), state->Popups.end(), [&](auto& one) { return one.Get() == &object; });
}
bool Layout::IsAbovePopups(const SceneObject& root) {
  // Without an open popup a root must still lie above 0; on the same order as the highest it isn't
  // above.
  int highest = 0;
  for (const Ref<SceneObject>& popup : state->Popups) {
    const Ref<Canvas> canvas = popup && popup->IsActive() ? popup->Root().First<Canvas>() : nullptr;
    if (canvas) highest = std::max(highest, canvas->SortingOrder);
  }
  const Ref<Canvas> canvas = root.First<Canvas>();
  return canvas && canvas->SortingOrder > highest;
}
bool Layout::IsCard(const SceneObject& object) {
  return std::find(state->Cards.begin(), state->Cards.end(), &object) != state->Cards.end();
}

bool Layout::IsCross(const SceneObject& object) {
  return isCross(object) && !RectTransform::Of(const_cast<SceneObject&>(object)).HasPlace();
}

std::string Layout::CaptionOf(std::string_view name) {
  if (const std::size_t index = name.find('['); index != name.npos) name = name.substr(0, index);  // one of several
  // Each is taken off once, in this order: "m_btnBuy" loses both "m_" and "btn".
  for (const std::string_view start : {"m_", "_", "btn", "Btn", "Ui", "UI"}) {
    if (name.starts_with(start)) name.remove_prefix(start.size());
  }
  if (name.size() > 1 && name[0] == 'm' && std::isupper(static_cast<unsigned char>(name[1]))) name.remove_prefix(1);
  for (const std::string_view end : {"Button", "Btn", "Toggle", "button"}) {
    if (name.ends_with(end) && name.size() > end.size()) name.remove_suffix(end.size());
  }
  std::string caption;
  for (const char c : name) {
    const bool isUpper = std::isupper(static_cast<unsigned char>(c)) != 0;
    // "buyNow" becomes "Buy now" and then asks for BUTTON_BUY_NOW; without a translation the
    // caption itself is the answer.
    const bool beginsWord = isUpper && !caption.empty() && std::islower(static_cast<unsigned char>(caption.back()));
    if (beginsWord) caption += ' ';
    caption += char(caption.empty() ? std::toupper(c) : beginsWord ? std::tolower(c) : c == '_' ? ' ' : c);
  }
  std::string term = "BUTTON_";
  for (const char c : caption) term += char(c == ' ' ? '_' : std::toupper(c));
  return Host<Localization>().Translation(term).ValueOr(caption);
}
