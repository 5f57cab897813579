#include <algorithm>
#include <iostream>
#include <iterator>

#include "engine/host/Files.hpp"
#include "sim/holes/CheckHoles.hpp"
#include "sim/holes/HoleDrawing.hpp"
#include "tables/text/PatchPack.hpp"

// Makes what a patch server hands out for a content folder: pack CONTENT OUTPUT. With problems in the content it says
// which and writes nothing.
int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "usage: pack CONTENT OUTPUT\n";
    return 2;
  }
  try {
    PatchPack pack(arguments[1], DrawHoles(arguments[1]));
    std::ranges::move(CheckHoles(arguments[1]), std::back_inserter(pack.Problems));
    for (const std::string& problem : pack.Problems) std::cerr << problem << "\n";
    if (!pack.Problems.empty()) return 1;
    const std::filesystem::path output = arguments[2];
    std::filesystem::create_directories(output);
    for (const ZipFile& file : pack.Files) WriteFile(output / file.Name, file.Data);
    return 0;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
