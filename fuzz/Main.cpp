#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/maths/Random.hpp"

// Runs a fuzz target without a fuzzer: fuzz_NAME CORPUS SECONDS. Reads every stored input, then damaged ones for so
// many seconds. Always the same ones, and none may take longer than a second.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size);

namespace {

using Clock = std::chrono::steady_clock;

void run(const Bytes& input) {
  const auto start = Clock::now();
  LLVMFuzzerTestOneInput(input.data(), input.size());
  if (Clock::now() - start < std::chrono::seconds(1)) return;
  std::cerr << "an input took longer than a second:";
  for (int byte : input) std::cerr << ' ' << byte;
  std::exit(1);
}

// Bytes that mean much to a reader: nil, lists and maps of all sizes, the largest and smallest numbers.
constexpr std::uint8_t telling[] = {0x00, 0x7f, 0x80, 0x8f, 0x90, 0x91, 0x9f, 0xc0, 0xc1, 0xc4, 0xc7, 0xcf,
                                    0xd2, 0xd3, 0xd6, 0xd7, 0xd9, 0xdb, 0xdc, 0xdd, 0xde, 0xdf, 0xe0, 0xff};

void damage(Bytes& input, const std::vector<Bytes>& corpus, Random& random) {
  const auto below = [&](std::size_t end) { return random.Range(0, int(end)); };
  const auto at = input.begin() + below(input.size() + 1);
  switch (below(5)) {
    case 0:
      input.insert(at, std::size_t(1 + below(8)), telling[below(std::size(telling))]);
      break;
    case 1:
      input.erase(at, at + below(std::size_t(input.end() - at) + 1));
      break;
    case 2: {
      const Bytes& other = corpus[std::size_t(below(corpus.size()))];
      input.insert(at, other.begin() + below(other.size() + 1), other.end());
      break;
    }
    case 3:
      if (at != input.end()) *at = telling[below(std::size(telling))];
      break;
    default:
      if (at != input.end()) *at = std::uint8_t(below(256));
  }
}

}  // namespace

int main(int count, char** args) {
  if (count != 3) return std::cerr << "usage: " << args[0] << " CORPUS SECONDS\n", 2;
  std::vector<std::filesystem::path> files;
  for (const auto& file : std::filesystem::directory_iterator(args[1])) files.push_back(file.path());
  std::sort(files.begin(), files.end());
  std::vector<Bytes> corpus;
  for (const auto& file : files) {
    std::ifstream stream(file, std::ios::binary);
    corpus.emplace_back(std::istreambuf_iterator<char>(stream), std::istreambuf_iterator<char>());
    run(corpus.back());
  }

  Random random(1);
  const auto end = Clock::now() + std::chrono::seconds(std::atoi(args[2]));
  std::size_t runs = 0;
  for (; Clock::now() < end; ++runs) {
    Bytes input = corpus[runs % corpus.size()];
    for (int changes = random.Range(1, 6); changes > 0; --changes) damage(input, corpus, random);
    if (input.size() <= 65'536) run(input);
  }
  std::cout << runs << " damaged inputs\n";
}
