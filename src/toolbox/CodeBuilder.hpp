#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "engine/text/Text.hpp"

namespace G::Util {

// Builds source text, indented by one tab for each level:
//
//   code.Append("struct Club");
//   {
//     const auto brace = code.OpenBrace(true);
//     code.AppendLine("int Id;");
//   }
class CodeBuilder {
 public:
  // Goes back one level when the scope ends, and closes the brace if the scope opened one.
  class Scope {
   public:
    Scope(CodeBuilder& code, std::string_view closing) : _code(&code), _closing(closing) { ++code._tab; }
    Scope(Scope&& other) noexcept : _code(std::exchange(other._code, nullptr)), _closing(other._closing) {}
    Scope& operator=(Scope&&) = delete;
    ~Scope() { Dispose(); }
    void Dispose();

   private:
    CodeBuilder* _code;
    std::string_view _closing;
  };

  explicit CodeBuilder(int level = 0) : _initTab(level), _tab(level) {}
  void Clear();

  // Adds code and leaves its line open.
  void Append(std::string_view code);
  void AppendFormat(std::string_view format, const auto&... args) { Append(FormatText(format, args...)); }
  void AppendLine(std::string_view code);
  void AppendLine(std::string_view format, const auto& first, const auto&... args) {
    AppendLine(FormatText(format, first, args...));
  }
  void AppendLine();  // without indentation

  [[nodiscard]] Scope OpenTab() { return {*this, ""}; }
  [[nodiscard]] Scope OpenBrace(bool terminatedWithSemiColon = false);

  std::string GetTabs() const { return std::string(std::size_t(_tab), '\t'); }
  const std::string& ToString() const { return _text; }

 private:
  std::string _text;
  bool _isNewLine = true;
  int _initTab;
  int _tab;
};

}  // namespace G::Util
