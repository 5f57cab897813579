#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

// A short sound in words; docs/content.md tells how it is written.
class SoundPlan {
 public:
  struct Problem {
    int Line = 0;
    std::string What;
  };
  enum class Wave { None, Sine, Bell, Soft, Noise };
  // One tone or hiss of the sound. Times are in seconds, pitches in hertz.
  struct Layer {
    Wave Kind = Wave::None;
    float Start = 0, Length = 0, Volume = 0;
    float From = 0, To = 0;  // the pitch at its beginning and at its end
    float Rise = 0;          // until it is at its loudest
  };

  // Takes the lines that are sound and tells what is wrong with the others.
  static SoundPlan Read(std::string_view text, std::vector<Problem>& problems);

  float Length() const { return _length; }
  // The sound at so many samples a second. What rings past its length is heard again from its beginning, so that it can
  // go round without a gap.
  std::vector<float> Render(int rate) const;

 private:
  std::string take(std::string_view line);
  std::string takeLayer(std::span<const std::string_view> words);
  std::string takeTune(std::span<const std::string_view> words);

  std::vector<Layer> _layers;
  float _length = 0;
};
