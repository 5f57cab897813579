/*
 * Makes bright parts of a picture glow. Take draws them into a target of a quarter of the width
 * and height and blurs them there, first across, then down; Add lays the result over the target in
 * use. Take has to run before the first Add, as it creates the targets, and both leave the OpenGL
 * state changed.
 */
#include "window/Bloom.hpp"

#include <algorithm>

namespace {

// Covers the whole picture with a single triangle.
constexpr const char* VertexShader = R"(#version 300 es
out vec2 uv;
void main() {
  uv = vec2(float((gl_VertexID << 1) & 2), float(gl_VertexID & 2));
  gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
})";

// Fades in around the threshold instead of cutting off. With threshold 1 and knee 0.5, a light of
// 0.5 gives nothing, 1 gives about 0.125, and from 1.5 on it is light minus threshold. Scaling the
// whole color by one factor keeps its hue.
constexpr const char* BrightShader = R"(#version 300 es
precision highp float;
in vec2 uv;
uniform sampler2D picture;
uniform float threshold, knee;
out vec4 result;
void main() {
  vec3 color = texture(picture, uv).rgb;
  float light = max(color.r, max(color.g, color.b));
  float soft = clamp(light - threshold + knee, 0.0, 2.0 * knee);
  soft = soft * soft / (4.0 * knee + 0.0001);
  result = vec4(color * max(soft, light - threshold) / max(light, 0.0001), 1.0);
})";

// The weights add up to 1, so the blur keeps the brightness: 0.16 in the middle, and 0.12 down to
// 0.02 on both sides, which make 0.84.
constexpr const char* BlurShader = R"(#version 300 es
precision highp float;
in vec2 uv;
uniform sampler2D picture;
uniform vec2 along;
out vec4 result;
void main() {
  vec3 sum = texture(picture, uv).rgb * 0.16;
  for (int i = 1; i <= 6; ++i) {
    float share = 0.14 * (1.0 - float(i) / 7.0);
    vec2 away = along * float(i);
    sum += (texture(picture, uv + away).rgb + texture(picture, uv - away).rgb) * share;
  }
  result = vec4(sum, 1.0);
})";

// With additive blending, an alpha of 0 leaves that of the target as it is.
constexpr const char* LightShader = R"(#version 300 es
precision highp float;
in vec2 uv;
uniform sampler2D picture;
uniform float intensity;
out vec4 result;
void main() { result = vec4(texture(picture, uv).rgb * intensity, 0.0); })";

constexpr int Smaller = 4;

}  // namespace

Bloom::Bloom()
    : _bright(VertexShader, BrightShader), _blur(VertexShader, BlurShader), _light(VertexShader, LightShader) {
  glGenVertexArrays(1, &_layout);
}
Bloom::~Bloom() { glDeleteVertexArrays(1, &_layout); }

// Expects the shader to be in use already. The array holds no attributes, as the vertex shader
// makes the corners (-1,-1), (3,-1) and (-1,3) from the vertex numbers.
void Bloom::pass(const Shader& shader, GLuint from, const DrawTarget& to) const {
  to.Use();
  shader.Set("picture", 0);
  glBindTexture(GL_TEXTURE_2D, from);
  glBindVertexArray(_layout);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

void Bloom::Take(GLuint picture, int width, int height, const Display::Glow& glow) {
  // A picture of 1920 by 1080 gives 480 by 270; a side below 4 would give 0 and is raised to 1.
  width = std::max(width / Smaller, 1);
  height = std::max(height / Smaller, 1);
  if (!_one || _one->Width() != width || _one->Height() != height) {
    _one = std::make_unique<DrawTarget>(width, height);
    _other = std::make_unique<DrawTarget>(width, height);
  }
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  glActiveTexture(GL_TEXTURE0);
  _bright.Use();
  _bright.Set("threshold", glow.Threshold);
  _bright.Set("knee", std::max(glow.SoftKnee * glow.Threshold, 0.0001f));
  pass(_bright, picture, *_one);
  _blur.Use();
  _blur.Set("along", Vector2{1.5f / float(width), 0});
  pass(_blur, _one->Texture(), *_other);
  // The targets swap roles, so none is read while it is drawn to, and the result ends in _one,
  // where Add expects it.
  _blur.Set("along", Vector2{0, 1.5f / float(height)});
  pass(_blur, _other->Texture(), *_one);
}

// Chooses no target itself, so the caller has to set one after Take, which last drew to its own.
void Bloom::Add(float intensity) const {
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE);
  _light.Use();
  _light.Set("picture", 0);
  _light.Set("intensity", intensity);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _one->Texture());
  glBindVertexArray(_layout);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
