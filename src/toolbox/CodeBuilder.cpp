#include "toolbox/CodeBuilder.hpp"

namespace G::Util {

void CodeBuilder::Clear() {
  text.clear();
  isNewLine = true;
  tab = initTab;
}

void CodeBuilder::Append(std::string_view code) {
  if (std::exchange(isNewLine, false)) text += GetTabs();
  text += code;
}

void CodeBuilder::AppendLine(std::string_view code) {
  Append(code);
  AppendLine();
}

void CodeBuilder::AppendLine() {
  text += '\n';
  isNewLine = true;
}

CodeBuilder::Scope CodeBuilder::OpenBrace(bool terminatedWithSemiColon) {
  AppendLine(isNewLine ? "{" : " {");
  return {*this, terminatedWithSemiColon ? "};" : "}"};
}

void CodeBuilder::Scope::Dispose() {
  CodeBuilder* const code = std::exchange(_code, nullptr);
  if (code == nullptr) return;
  --code->tab;
  if (_closing.empty()) return;
  if (!code->isNewLine) code->AppendLine();
  code->AppendLine(_closing);
}

}  // namespace G::Util
