/*
 * Checks the small tools for command lines, generated code, terminal output, type names and
 * built-in files. The tests are independent of each other; the last one reads the section that the
 * assembler block below puts into this program.
 */
#include <gtest/gtest.h>

#include "toolbox/ArgumentParser.hpp"
#include "toolbox/AssemblyEx.hpp"
#include "toolbox/CodeBuilder.hpp"
#include "toolbox/Terminal.hpp"
#include "toolbox/TypeEx.hpp"

using namespace G::Util;

// A file that is built into this program.
asm(R"(.section "test_toolbox.Words","",@progbits
.ascii "one\r\ntwo\n"
.previous)");

TEST(ArgumentParser, TellsOptionsFromArguments) {
  // The first equals sign splits name from value, so --Out=x=1 gives x=1.
  const ArgumentParser parser(std::vector<std::string>{"a", "--Out=x=1", "b", "--force"});
  EXPECT_EQ(parser.Arguments(), (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(*parser.GetOption("OUT"), "x=1");
  EXPECT_TRUE(parser.IsOption("force"));
  // --force counts as an option but has no value to return.
  EXPECT_FALSE(parser.GetOption("force") || parser.IsOption("b") || parser.GetArgument(2));
}

TEST(CodeBuilder, IndentsAndClosesBraces) {
  CodeBuilder code;
  code.Append("struct Club");
  {
    auto brace = code.OpenBrace(true);
    code.AppendLine("{0} Id;", "int");
    code.AppendLine();
    // Closes the block early with "};" because of the true above. The guard's own end, just after,
    // must not write a second brace; the next block relies on that end alone.
    brace.Dispose();
  }
  {
    const auto brace = code.OpenBrace();
    code.Append("x");
  }
  EXPECT_EQ(code.ToString(), "struct Club {\n\tint Id;\n\n};\n{\n\tx\n}\n");
}

TEST(Terminal, WritesControlSequences) {
  testing::internal::CaptureStdout();
  // Colour 9 is the second bright one, 90 + 1 = 91, while background 1 gives 40 + 1 = 41. A
  // negative line count moves up, so -2 becomes 2F.
  Terminal::SetTextColor(9, false);
  Terminal::SetBackgroundColor(1);
  Terminal::MoveLine(-2);
  Terminal::HideCursor();
  Terminal::Position(3, 4);
  EXPECT_EQ(testing::internal::GetCapturedStdout(), "\x1B[91m\x1B[41m\x1B[2F\x1B[?25l\x1B[3;4H");
}

TEST(TypeEx, KnowsTheNamesOfValueTypes) {
  EXPECT_EQ(*TypeEx::ToCsType(typeid(std::int32_t)), "int");
  EXPECT_EQ(*TypeEx::ToCsType("unsigned char"), "byte");
  EXPECT_EQ(*TypeEx::ToCsType("Bytes"), "byte[]");
  EXPECT_FALSE(TypeEx::ToCsType("CodeBuilder"));
  EXPECT_EQ(*TypeEx::GetType("ushort?"), typeid(Maybe<std::uint16_t>));
  EXPECT_FALSE(TypeEx::ToCsType(typeid(CodeBuilder)));
  EXPECT_TRUE(TypeEx::IsUnsigned(typeid(Maybe<std::uint8_t>)) && TypeEx::IsNumeric(typeid(float)));
  // A Maybe around a number is not numeric, though IsUnsigned looks through it.
  EXPECT_FALSE(TypeEx::IsNumeric(typeid(Maybe<int>)) || TypeEx::IsNumeric(typeid(bool)));
}

TEST(AssemblyEx, ReadsWhatIsBuiltIn) {
  const AssemblyEx program;
  EXPECT_EQ(program.Name(), "test_toolbox");
  EXPECT_EQ(*program.GetText("Words"), "one\r\ntwo\n");
  // Lines lose both kinds of line end, and the final one adds no empty line.
  EXPECT_EQ(*program.GetLines("Words"), (std::vector<std::string>{"one", "two"}));
  EXPECT_FALSE(program.GetData("Word") || program.GetLines("Word"));
  EXPECT_EQ(AssemblyEx(typeid(CodeBuilder)).FullName(), program.FullName());
  EXPECT_EQ(AssemblyEx("std::exception").Name(), "libstdc++");
}
