/*
 * Wraps console control sequences in small functions that differ only in the numbers and the
 * letter they hand to Write. Styles and colours go through Style or the letter "m", cursor and
 * erase commands through letters of their own. Nothing is remembered here: a style stays on in the
 * console until another call ends it. Arguments aren't checked.
 */
#pragma once

#include <initializer_list>
#include <string_view>

// Control sequences for the console of a tool.
namespace G::Util::Terminal {

// Writes "ESC [ 1 ; 2 letter".
void Write(std::initializer_list<int> numbers, std::string_view letter);
inline void Style(int number) { Write({number}, "m"); }

inline void Up(int n) { Write({n}, "A"); }
inline void Down(int n) { Write({n}, "B"); }
inline void Forward(int n) { Write({n}, "C"); }
inline void Back(int n) { Write({n}, "D"); }
// The sign picks the letter and the number sent is never negative: 3 gives "3E", lines down, and
// -3 gives "3F", lines up.
inline void MoveLine(int n) { n >= 0 ? Write({n}, "E") : Write({-n}, "F"); }
inline void MoveHorizontal(int n) { Write({n}, "G"); }
inline void Position(int row, int col) { Write({row, col}, "H"); }
inline void Move(int row, int col) { Write({row, col}, "f"); }
inline void EraseDisplay(int n) { Write({n}, "J"); }
inline void EraseLine(int n) { Write({n}, "K"); }
inline void ScrollUp(int n) { Write({n}, "S"); }
inline void ScrollDown(int n) { Write({n}, "T"); }
inline void SaveCursorPosition() { Write({}, "s"); }
inline void RestoreCursorPosition() { Write({}, "u"); }
// The question mark must stand before the number, so the whole "?25l" goes in as the letter and
// the list stays empty.
inline void HideCursor() { Write({}, "?25l"); }
inline void ShowCursor() { Write({}, "?25h"); }

inline void Reset() { Style(0); }
inline void Bold(bool on) { Style(on ? 1 : 21); }
inline void Faint() { Style(2); }
inline void Italic(bool on) { Style(on ? 3 : 23); }
inline void UnderLine(bool on) { Style(on ? 4 : 24); }
inline void BlinkSlow() { Style(5); }
inline void BlinkRapid() { Style(6); }
inline void BlinkOff() { Style(25); }
inline void ImageNegative() { Style(7); }
inline void ImagePositive() { Style(27); }
inline void Conceal() { Style(8); }
inline void Reveal() { Style(28); }
inline void CrossedOut(bool on) { Style(on ? 9 : 29); }
inline void SetFont(int n) { Style(n + 10); }
// Ends both bold and faint, which share this one code.
inline void SetNormal() { Style(22); }
// Framed and Encircled are switched off by the same code, 54, so ending one ends the other.
inline void Framed(bool on) { Style(on ? 51 : 54); }
inline void Encircled(bool on) { Style(on ? 52 : 54); }
inline void Overlined(bool on) { Style(on ? 53 : 55); }
inline void EnableAux() { Write({5}, "i"); }
inline void DisableAux() { Write({4}, "i"); }
inline void DeviceStatusReport() { Write({6}, "n"); }

// Colours 0 to 7 and their bright forms 8 to 15, then those of the 256-colour table, then free ones.
inline void SetTextColor(int index, bool bold) {
  // The bright codes start at 90, hence 82 + index: 7 gives 37, 8 gives 90 and 15 gives 97.
  const int color = index < 8 ? 30 + index : 82 + index;
  // Without bold only the colour is sent, so bold that was on before stays on.
  bold ? Write({color, 1}, "m") : Style(color);
}
// Ten above the text colours: 7 gives 47, 8 gives 100 and 15 gives 107.
inline void SetBackgroundColor(int index) { Style(index < 8 ? 40 + index : 92 + index); }
inline void SetTextColor256(int i) { Write({38, 5, i}, "m"); }
inline void SetBackgroundColor256(int i) { Write({48, 5, i}, "m"); }
inline void SetTextColor(int r, int g, int b) { Write({38, 2, r, g, b}, "m"); }
inline void SetBackgroundColor(int r, int g, int b) { Write({48, 2, r, g, b}, "m"); }
inline void ResetColor() { Write({39, 49}, "m"); }
inline void ResetTextColor() { Style(39); }
inline void ResetBackgroundColor() { Style(49); }

}  // namespace G::Util::Terminal
