/*
 * Turns lines of text into a list of layers and mixes these into samples. Read gives each line to
 * take, which sets the length or passes the words to takeLayer or takeTune; a line that fails adds
 * no layer and becomes a problem. Render then runs add for each layer, which works out pitch,
 * loudness and wave sample by sample. The noise starts from a fixed seed, so a plan sounds the
 * same each time.
 */
#include "engine/shows/SoundPlan.hpp"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <span>

#include "engine/Outline.hpp"
#include "engine/text/ParseText.hpp"

namespace {

using Wave = SoundPlan::Wave;

constexpr float LongestSound = 120;
constexpr float UsualRise = 0.004f;  // a wave that starts at once clicks

struct Kind {
  std::string_view Name;
  Wave Sort;
};
constexpr Kind kinds[] = {{"sine", Wave::Sine}, {"bell", Wave::Bell}, {"soft", Wave::Soft}, {"noise", Wave::Noise}};

Wave waveOf(std::string_view name) {
  const auto kind = std::ranges::find(kinds, name, &Kind::Name);
  return kind == std::end(kinds) ? Wave::None : kind->Sort;
}

std::vector<std::string_view> split(std::string_view text) {
  std::vector<std::string_view> words;
  for (text = Trim(text); !text.empty(); text = Trim(text)) {
    const std::size_t end = std::min(text.find_first_of(" \t"), text.size());
    words.push_back(text.substr(0, end));
    text.remove_prefix(end);
  }
  return words;
}

// "440", or a note such as "A4", "C#5" or "Bb3"; 0 for anything else.
float pitchOf(std::string_view word) {
  // The place of a letter is its distance from C in half tones, with blanks for the sharps
  // between. C#5 gives half = 1 and so 440 * 2^((1 - 9 + 12) / 12), about 554 Hz.
  constexpr std::string_view letters = "C D EF G A B";
  if (const Maybe<float> hertz = TryParseNumber<float>(word)) return *hertz > 0 && *hertz < 20000 ? *hertz : 0;
  const std::size_t step = word.size() < 2 || word[0] == ' ' ? letters.npos : letters.find(word[0]);
  const Maybe<int> octave = word.empty() ? Maybe<int>() : TryParseNumber<int>(word.substr(word.size() - 1));
  const std::string_view sign = word.size() == 3 ? word.substr(1, 1) : "";
  if (step == letters.npos || !octave || word.size() > 3 || (!sign.empty() && sign != "#" && sign != "b")) return 0;
  const int half = int(step) + (sign == "#") - (sign == "b");
  return 440 * std::exp2(float(half - 9 + 12 * (*octave - 4)) / 12);
}

bool readNumbers(std::span<const std::string_view> words, std::span<float> numbers) {
  for (std::size_t i = 0; i < numbers.size(); ++i) {
    const Maybe<float> number = i < words.size() ? TryParseNumber<float>(words[i]) : Maybe<float>();
    // Written so that a NaN fails as well. Words beyond the numbers asked for aren't looked at.
    if (!number || !(*number >= 0 && *number <= LongestSound)) return false;
    numbers[i] = *number;
  }
  return true;
}

// The height of a wave at a place of its round, from 0 to 1.
float valueOf(Wave wave, float turn) {
  const auto sine = [&](float times) { return std::sin(2 * std::numbers::pi_v<float> * turn * times); };
  switch (wave) {
    case Wave::Bell:
      return 0.6f * sine(1) + 0.25f * sine(3) + 0.15f * sine(5);
    case Wave::Soft:
      return 0.85f * sine(1) + 0.15f * sine(2);
    default:
      return sine(1);
  }
}

// White noise through a filter that lets the surroundings of one pitch pass.
class Hiss {
 public:
  float Next(float pitch, float rate) {
    // Wraps round at 2^32; read as signed and divided by 2^31 it lies between -1 and 1.
    _seed = _seed * 1664525u + 1013904223u;
    const float white = float(std::int32_t(_seed)) / 2147483648.f;
    // The cap keeps this factor below 1 (2 * sin(0.16 * pi) is about 0.96). At 44100 samples a
    // second, pitches above 7056 Hz therefore sound alike.
    const float turn = 2 * std::sin(std::numbers::pi_v<float> * std::min(pitch / rate, 0.16f));
    _low += turn * _band;
    _band += turn * (white - _low - _band);
    return _band / std::sqrt(turn);  // as loud at every pitch
  }

 private:
  std::uint32_t _seed = 1;
  float _low = 0, _band = 0;
};

// The samples mustn't be empty, because of the remainder by their size below; Render returns
// before that.
void add(const SoundPlan::Layer& layer, float rate, std::vector<float>& samples) {
  const std::size_t start = std::size_t(layer.Start * rate), count = std::size_t(layer.Length * rate);
  Hiss hiss;
  float turn = 0;
  for (std::size_t i = 0; i < count; ++i) {
    const float time = float(i) / rate;
    // Equal times give equal musical steps: from 220 to 880 Hz it is at 440 halfway. Neither pitch
    // may be 0.
    const float pitch = layer.From * std::pow(layer.To / layer.From, time / layer.Length);
    // Summing up the turns keeps the wave unbroken while its pitch glides.
    turn += pitch / rate;
    turn -= std::floor(turn);
    // Goes from 1 at the end of the rise to 0 at the end of the layer; halfway, its cube leaves
    // 0.125. The max avoids a division by zero when the rise fills the whole length.
    const float left = 1 - (time - layer.Rise) / std::max(layer.Length - layer.Rise, 0.001f);
    const float loudness = time < layer.Rise ? time / layer.Rise : left * left * left;
    const float value = layer.Kind == Wave::Noise ? hiss.Next(pitch, rate) : valueOf(layer.Kind, turn);
    samples[(start + i) % samples.size()] += layer.Volume * loudness * value;
  }
}

}  // namespace

std::string SoundPlan::takeLayer(std::span<const std::string_view> words) {
  const Wave wave = waveOf(words[0]);
  float times[3];
  if (!readNumbers(words.subspan(1), times) || words.size() < 5) return "needs start, length, volume and pitch";
  // A single pitch serves for both ends, so that the layer doesn't glide.
  Layer layer{wave,     times[0], times[1], times[2], pitchOf(words[4]), pitchOf(words[words.size() > 5 ? 5 : 4]),
              UsualRise};
  if (words.size() > 6 && !readNumbers(words.subspan(6), {&layer.Rise, 1})) return "its rise must be seconds";
  if (layer.From == 0 || layer.To == 0) return "its pitch is neither hertz nor a note such as A4";
  if (layer.Length <= 0 || layer.Rise <= 0 || layer.Rise > layer.Length) return "its times don't fit together";
  _layers.push_back(layer);
  return {};
}

// Notes in equal steps, each of which rings on into the next one.
std::string SoundPlan::takeTune(std::span<const std::string_view> words) {
  float times[3];
  if (words.size() < 5 || !readNumbers(words.subspan(1), times)) return "needs start, step, volume and notes";
  float start = times[0];
  // Kept apart until all notes are read, so that a bad one leaves no half tune in the plan.
  std::vector<Layer> notes;
  for (const std::string_view note : words.subspan(4)) {
    const float pitch = pitchOf(note);
    if (pitch == 0 && note != "-") return std::string(note) + " is no note such as A4";
    // With a start of 0 and a step of 0.25 the notes begin at 0, 0.25, 0.5 and last 0.5 each. A
    // "-" only lets the time go on.
    if (pitch > 0) notes.push_back({waveOf(words[0]), start, 2 * times[1], times[2], pitch, pitch, UsualRise});
    start += times[1];
  }
  _layers.insert(_layers.end(), notes.begin(), notes.end());
  return {};
}

// What is wrong with the line; empty when it was taken.
std::string SoundPlan::take(std::string_view line) {
  const std::vector<std::string_view> all = split(line);
  const std::span<const std::string_view> words(all);
  if (words[0] == "length") {
    return words.size() == 2 && readNumbers(words.subspan(1), {&_length, 1}) ? "" : "needs seconds";
  }
  const bool isTune = words[0] == "tune" && words.size() > 1;
  // As an index isTune is 0 or 1, since the wave's name comes after "tune".
  if (waveOf(words[isTune]) == Wave::None) return "there is no such word";
  return isTune ? takeTune(words.subspan(1)) : takeLayer(words);
}

SoundPlan SoundPlan::Read(std::string_view text, std::vector<Problem>& problems) {
  SoundPlan plan;
  for (const Outline& line : Outline::Parse(text).Parts) {
    const std::string problem = plan.take(line.Text);
    if (!problem.empty()) problems.push_back({line.Line, line.Text + ": " + problem});
  }
  // Without a length, or with one of 0, the plan lasts until its last layer has ended.
  if (plan._length > 0) return plan;
  for (const Layer& layer : plan._layers) plan._length = std::max(plan._length, layer.Start + layer.Length);
  return plan;
}

std::vector<float> SoundPlan::Render(int rate) const {
  std::vector<float> samples(std::size_t(_length * float(rate)));
  if (samples.empty()) return samples;
  for (const Layer& layer : _layers) add(layer, float(rate), samples);
  return samples;
}
