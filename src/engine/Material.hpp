#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

// The look of a surface, as the values that its shader reads.
struct Material {
  std::string Name;
  std::map<std::string, float, std::less<>> Floats;
  std::map<std::string, std::vector<float>, std::less<>> Rows;  // textures of one line, sampled without filter
  std::set<std::string, std::less<>> Keywords;

  float Float(std::string_view name) const {
    const auto found = Floats.find(name);
    return found == Floats.end() ? 0 : found->second;
  }
};
