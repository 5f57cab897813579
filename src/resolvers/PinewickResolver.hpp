#pragma once

#include <typeindex>

class Reader;
class Writer;

namespace Pinewick::Resolvers {

// Writes and reads values of one type, for a caller that knows the type only at run time.
struct Formatter {
  void (*Write)(Writer& out, const void* value);
  void (*Read)(Reader& in, void* value);
};

// Every type that web, battle and community messages are made of. Encode and Decode do without it.
class PinewickResolver {
 public:
  // Nothing for any other type.
  static const Formatter* GetFormatter(std::type_index type);
};

}  // namespace Pinewick::Resolvers
