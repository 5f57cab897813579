#pragma once

#include <typeindex>

class Reader;
class Writer;

struct Formatter;

namespace Pinewick::Resolvers {

// Every type that web, battle and community messages are made of. Encode and Decode do without it.
class PinewickResolver {
 public:
  // Nothing for a type that no message is made of.
  static const Formatter* GetFormatter(std::type_index type);
};

}  // namespace Pinewick::Resolvers
