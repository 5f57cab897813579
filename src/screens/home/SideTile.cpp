#include "screens/home/SideTile.hpp"

#include <map>

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"

COMPONENT(SideTile)

static PerRuntime<std::map<int, Ref<SideTile>>> shown;

// Places the tiles: a column on an upright screen, and rows of three on a wide one.
static void standClose() {
  int place = 0;
  for (const auto& [order, tile] : *shown) {
    Layout::Place(tile->Object(), FormatText("top right 10 {0} 76 72 | top right {1} {2} 76 72", 8 + 78 * place,
                                             12 + 82 * (place % 3), 10 + 80 * (place / 3)));
    ++place;
  }
}

void SideTile::OnEnable() {
  (*shown)[Order] = *this;
  standClose();
}

void SideTile::OnDisable() {
  std::erase_if(*shown, [this](const auto& one) { return !one.second || one.second.Get() == this; });
  standClose();
}
