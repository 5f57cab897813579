/*
 * Stores a vector as an array of x, y, z.
 */
#include "serialization/Codec.hpp"

void Format<Vector3>::Write(Writer& out, Vector3 value) {
  out.Array(3);
  for (float part : {value.x, value.y, value.z}) out.Float(part);
}

void Format<Vector3>::Read(Reader& in, Vector3& value) {
  value = {};
  const std::uint32_t count = in.Array();
  float* const parts[] = {&value.x, &value.y, &value.z};
  // Given two elements, z stays 0; a fourth is skipped so that the next read starts behind the
  // array.
  for (std::uint32_t i = 0; i < count; ++i) i < 3 ? void(*parts[i] = in.Float()) : in.Skip();
}
