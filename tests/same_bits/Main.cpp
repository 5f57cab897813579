#include <cstdio>

#include "sim/Course.hpp"
#include "sim/holes/GroundMesh.hpp"

// A checksum over all corners of a hole's ground.
static std::uint32_t groundFingerprint() {
  std::uint32_t sum = 2166136261u;
  const HoleGround ground(PracticeHole());
  for (const Ptr<Mesh>& mesh : GroundMesh(ground).Surfaces()) {
    for (const Vector3 corner : mesh->Vertices) sum = flight::Mix(sum, corner);
  }
  return sum;
}

int main() { std::printf("%08x %08x\n", flight::Fingerprint(), groundFingerprint()); }
