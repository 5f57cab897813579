#include "window/Fonts.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <harfbuzz/hb-ft.h>

#define STB_IMAGE_RESIZE_IMPLEMENTATION
#include <stb/stb_image_resize.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/Outline.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/text/Text.hpp"

namespace {

constexpr const char* Folder = "/usr/share/fonts/";
constexpr int ShapedAt = 64;                // pixels; widths grow with the size
constexpr std::size_t MostBytes = 4 << 20;  // memory for lines that are remembered

// The library that reads fonts; all fonts share it.
FT_Library library() {
  static const auto open = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("fonts can't be read");
    return std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)>(made, FT_Done_FreeType);
  }();
  return open.get();
}

// Reads the next character; damaged bytes count as one each.
char32_t nextCharacter(std::string_view text, std::size_t& at) {
  const auto first = std::uint8_t(text[at++]);
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  char32_t character = more == 0 ? first : first & (0x3F >> more);
  for (int i = 0; i < more && at < text.size(); ++i) character = character << 6 | (std::uint8_t(text[at++]) & 0x3F);
  return character;
}

// Whether a sign only changes the one before it, or joins it.
bool belongsToLast(char32_t character) {
  return character == 0x200D || (character >= 0xFE00 && character <= 0xFE0F) ||
         (character >= 0x1F3FB && character <= 0x1F3FF) || (character >= 0x300 && character < 0x370) ||
         (character >= 0xE0020 && character <= 0xE007F);
}

// A part of a line that is read in one direction.
struct Stretch {
  std::string Text;
  bool IsLeftward = false;
};

// The stretches of a line from left to right. Arabic and Hebrew words follow each other to the left, but the digits of
// a number between them don't.
std::vector<Stretch> stretchesOf(std::string_view text) {
  int rightward = 0, leftward = 0;
  for (std::size_t at = 0; at < text.size();) {
    const UCharDirection direction = u_charDirection(UChar32(nextCharacter(text, at)));
    rightward += direction == U_LEFT_TO_RIGHT;
    leftward += direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
  }
  if (leftward == 0) return {{std::string(text)}};

  const std::u16string units = ToUtf16(text);
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), ubidi_close);
  UErrorCode error = U_ZERO_ERROR;
  // A line goes the way of most of its letters, in whatever script the name is that it begins with.
  ubidi_setPara(order.get(), units.data(), int(units.size()), leftward > rightward, nullptr, &error);
  const int count = ubidi_countRuns(order.get(), &error);
  if (U_FAILURE(error)) return {{std::string(text)}};
  std::vector<Stretch> stretches;
  for (int i = 0; i < count; ++i) {
    int start = 0, length = 0;
    const bool isLeftward = ubidi_getVisualRun(order.get(), i, &start, &length) == UBIDI_RTL;
    stretches.push_back({FromUtf16({units.data() + start, std::size_t(length)}), isLeftward});
  }
  return stretches;
}

// Makes a picture of a sign smaller here, where every pixel counts. To make it larger is left to the graphics chip.
void resize(GlyphPicture& picture, float scale) {
  picture.Scale = std::max(scale, 1.0f);
  if (scale >= 1) return;
  const int width = std::max(int(float(picture.Width) * scale), 1),
            height = std::max(int(float(picture.Height) * scale), 1);
  std::vector<std::uint8_t> smaller(std::size_t(width) * std::size_t(height) * 4);
  stbir_resize_uint8(picture.Pixels.data(), picture.Width, picture.Height, 0, smaller.data(), width, height, 0, 4);
  picture.Pixels = std::move(smaller);
  picture.Width = width, picture.Height = height;
  picture.Left = int(float(picture.Left) * scale), picture.Top = int(float(picture.Top) * scale);
}

}  // namespace

struct Fonts::Font {
  FT_Face Face = nullptr;
  hb_font_t* Shaper = nullptr;
  float FixedSize = 0;  // for a font whose signs are pictures; 0 for others

  ~Font() {
    hb_font_destroy(Shaper);
    FT_Done_Face(Face);
  }
};

// A part of a text whose signs come from one font.
struct Fonts::Run {
  int Font;
  std::string_view Text;
};

Fonts::Fonts() {
  const Maybe<Bytes> table = Host<Assets>().LoadResource("Look/fonts", ".txt");
  const Outline lists = table ? Outline::Parse(AsText(*table)) : Outline();
  for (const Outline& list : lists.Parts) {
    for (const Outline& file : list.Parts) {
      const int font = load(Folder + file.Text);
      if (font >= 0) _ofWeight[list.Text == "title"].push_back(font);
    }
  }
  if (_ofWeight[0].empty() || _ofWeight[1].empty()) throw std::runtime_error("no font of Look/fonts.txt is installed");
}

Fonts::~Fonts() = default;

int Fonts::load(const std::string& file) {
  if (!std::filesystem::exists(file)) return -1;
  auto font = std::make_unique<Font>();
  if (FT_New_Face(library(), file.c_str(), 0, &font->Face) != 0) return -1;
  if (FT_IS_SCALABLE(font->Face)) {
    FT_Set_Pixel_Sizes(font->Face, 0, ShapedAt);
  } else {
    FT_Select_Size(font->Face, 0);
    font->FixedSize = float(font->Face->size->metrics.y_ppem);
  }
  font->Shaper = hb_ft_font_create_referenced(font->Face);
  hb_ft_font_set_load_flags(font->Shaper, FT_LOAD_NO_HINTING | FT_LOAD_COLOR);
  _fonts.push_back(std::move(font));
  return int(_fonts.size()) - 1;
}

std::vector<Fonts::Run> Fonts::split(std::string_view text, Weight weight) const {
  std::vector<Run> runs;
  const std::vector<int>& fonts = _ofWeight[int(weight)];
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t start = at;
    const char32_t character = nextCharacter(text, at);
    int font = fonts.front();
    // The character U+FE0F behind an emblem asks for a coloured picture of it.
    const bool asPicture = text.substr(at).starts_with("\uFE0F");
    for (const int one : fonts) {
      if (FT_Get_Char_Index(_fonts[one]->Face, character) == 0 || (asPicture && _fonts[one]->FixedSize == 0)) continue;
      font = one;
      break;
    }
    if (!runs.empty() && (belongsToLast(character) || runs.back().Font == font)) {
      runs.back().Text = {runs.back().Text.data(), runs.back().Text.size() + at - start};
    } else {
      runs.push_back({font, text.substr(start, at - start)});
    }
  }
  return runs;
}

void Fonts::shape(const Run& run, bool isLeftward, GlyphLine& line) const {
  const Font& font = *_fonts[run.Font];
  const float unit = 1 / (64 * (font.FixedSize > 0 ? font.FixedSize : ShapedAt));
  const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(), hb_buffer_destroy);
  hb_buffer_add_utf8(buffer.get(), run.Text.data(), int(run.Text.size()), 0, int(run.Text.size()));
  if (isLeftward) hb_buffer_set_direction(buffer.get(), HB_DIRECTION_RTL);
  hb_buffer_guess_segment_properties(buffer.get());
  hb_shape(font.Shaper, buffer.get(), nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
  for (unsigned i = 0; i < count; ++i) {
    line.Glyphs.push_back({run.Font, glyphs[i].codepoint, line.Width + float(places[i].x_offset) * unit,
                           float(places[i].y_offset) * unit});
    line.Width += float(places[i].x_advance) * unit;
  }
}

const GlyphLine& Fonts::Line(std::string_view text, Weight weight) {
  auto& known = _lines[int(weight)];
  const auto found = known.find(text);
  if (found != known.end()) return found->second;
  std::size_t& bytes = _bytes[int(weight)];
  if (bytes > MostBytes) known.clear(), bytes = 0;
  GlyphLine line;
  for (const auto& [stretch, isLeftward] : stretchesOf(text)) {
    std::vector<Run> runs = split(stretch, weight);
    if (isLeftward) std::ranges::reverse(runs);
    for (const Run& run : runs) shape(run, isLeftward, line);
  }
  constexpr std::size_t ofTheMap = 100;
  bytes += ofTheMap + text.size() + line.Glyphs.capacity() * sizeof(Glyph);
  return known.emplace(text, std::move(line)).first->second;
}

GlyphPicture Fonts::Draw(const Glyph& glyph, int size) const {
  const Font& font = *_fonts[glyph.Font];
  if (font.FixedSize == 0) FT_Set_Pixel_Sizes(font.Face, 0, FT_UInt(size));
  const FT_Error problem = FT_Load_Glyph(font.Face, glyph.Number, FT_LOAD_RENDER | FT_LOAD_COLOR | FT_LOAD_NO_HINTING);
  GlyphPicture picture;
  const FT_GlyphSlot slot = font.Face->glyph;
  if (problem == 0) {
    const FT_Bitmap& bitmap = slot->bitmap;
    picture.Width = int(bitmap.width), picture.Height = int(bitmap.rows);
    picture.Left = slot->bitmap_left, picture.Top = slot->bitmap_top;
    picture.IsColored = bitmap.pixel_mode == FT_PIXEL_MODE_BGRA;
    for (unsigned row = 0; row < bitmap.rows; ++row) {
      const std::uint8_t* from = bitmap.buffer + std::ptrdiff_t(row) * bitmap.pitch;
      for (unsigned x = 0; x < bitmap.width; ++x) {
        const std::uint8_t* p = from + x * (picture.IsColored ? 4 : 1);
        // The colours of a picture are weighted by their opacity, and stay so; white ones are weighted here in the same
        // way.
        if (picture.IsColored) {
          picture.Pixels.insert(picture.Pixels.end(), {p[2], p[1], p[0], p[3]});
        } else {
          picture.Pixels.insert(picture.Pixels.end(), 4, *p);
        }
      }
    }
  }
  if (font.FixedSize == 0) FT_Set_Pixel_Sizes(font.Face, 0, ShapedAt);
  if (font.FixedSize > 0 && picture.Width > 0) resize(picture, float(size) / font.FixedSize);
  return picture;
}
