#include <iostream>

#include "engine/Files.hpp"
#include "tables/text/ContentPack.hpp"

// Makes the asset bundles of a content folder: pack CONTENT OUTPUT. With problems in the content it says which and
// writes nothing.
int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "usage: pack CONTENT OUTPUT\n";
    return 2;
  }
  try {
    const ContentPack pack(arguments[1]);
    for (const std::string& problem : pack.Problems) std::cerr << problem << "\n";
    if (!pack.Problems.empty()) return 1;
    const std::filesystem::path output = arguments[2];
    std::filesystem::create_directories(output);
    for (const ZipFile& bundle : pack.Bundles) WriteFile(output / bundle.Name, bundle.Data);
    return 0;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
