/*
 * Collects source text in one string, writing tabs only when a line gets its first piece of code.
 * Scopes raise the level and lower it again as they end.
 */
#include "toolbox/CodeBuilder.hpp"

namespace G::Util {

void CodeBuilder::Clear() {
  _text.clear();
  _isNewLine = true;
  _tab = _initTab;
}

void CodeBuilder::Append(std::string_view code) {
  if (std::exchange(_isNewLine, false)) _text += GetTabs();
  _text += code;
}

void CodeBuilder::AppendLine(std::string_view code) {
  Append(code);
  AppendLine();
}

void CodeBuilder::AppendLine() {
  _text += '\n';
  _isNewLine = true;
}

CodeBuilder::Scope CodeBuilder::OpenBrace(bool terminatedWithSemiColon) {
  // On a line already begun, the brace follows after a space.
  AppendLine(_isNewLine ? "{" : " {");
  return {*this, terminatedWithSemiColon ? "};" : "}"};
}

void CodeBuilder::Scope::Dispose() {
  // Clearing the pointer first makes a second Dispose do nothing.
  CodeBuilder* const code = std::exchange(_code, nullptr);
  if (code == nullptr) return;
  --code->_tab;
  if (_closing.empty()) return;
  if (!code->_isNewLine) code->AppendLine();
  code->AppendLine(_closing);
}

}  // namespace G::Util
