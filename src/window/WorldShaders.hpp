#pragma once

// The programs of the painter of the world.
namespace WorldShaders {

// A surface under the sun, through the haze. What changes slowly is worked out for each corner only.
inline constexpr const char* SurfaceVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
uniform mat4 toWorld, toClip, toShadow;
uniform vec3 eye, sun;
uniform float time, sway, relief, grain, fogEnd, sheer;
out vec3 at, inShadow;
out float sunny, uneven, hidden;
void main() {
  vec4 world = toWorld * vec4(place, 1.0);
  if (sway > 0.0) {
    float gust = sin(time * 1.7 + world.x * 0.15 + world.z * 0.1 + place.x * 3.0) + 0.5 * sin(time * 3.1 + world.z * 0.3);
    world.xz += gust * vec2(0.06, 0.03) * max(place.y, 0.0);
  }
  at = world.xyz;
  inShadow = (toShadow * world).xyz * 0.5 + vec3(0.5, 0.5, 0.4988);
  vec3 up = mat3(toWorld) * normal;
  sunny = max(dot(normalize(vec3(up.x * relief, up.y, up.z * relief)), sun), sheer) / sun.y;
  uneven = 1.0 + grain * (0.3 * sin(at.x * 0.13 + 2.0 * sin(at.z * 0.07)) * sin(at.z * 0.11) - 0.5);
  vec3 way = at - eye;
  hidden = 1.0 - exp(-3.0 * dot(way, way) / (fogEnd * fogEnd));
  gl_Position = toClip * world;
})";

// Followed by one of the surfaces: who draws without a graphics chip pays for both sides of every question.
inline constexpr const char* SurfaceFragment = R"(#version 300 es
precision highp float;
precision mediump sampler2DShadow;
in vec3 at, inShadow;
in float sunny, uneven, hidden;
uniform vec3 eye, sun, haze;
uniform vec4 color, second;
uniform float stripes, grain, time;
uniform vec2 across;
uniform int crossed;
uniform sampler2D noise;
uniform sampler2DShadow shadow;
out vec4 result;

vec3 surface(float lit);

vec3 ground(vec3 shade, float lit) {
  float rough = uneven + grain * texture(noise, at.xz * 0.31).r;
  return shade * (rough * mix(vec3(0.56, 0.62, 0.72), vec3(1.02, 1.0, 0.95), min(sunny * lit, 1.25)));
}

void main() { result = vec4(mix(surface(texture(shadow, inShadow)), haze, hidden), 1.0); }
)";

inline constexpr const char* PlainSurface = R"(
vec3 surface(float lit) { return ground(color.rgb, lit); })";

inline constexpr const char* MownSurface = R"(
float stripe(float along) {
  float wide = fwidth(along) + 0.04;
  float wave = abs(fract(along) - 0.5) * 2.0;
  return mix(smoothstep(0.5 - wide, 0.5 + wide, wave), 0.5, smoothstep(0.3, 0.9, wide));
}

vec3 surface(float lit) {
  float mown = stripe(dot(at.xz, across) / stripes * 0.5);
  if (crossed == 1) mown = 0.5 * (mown + stripe(dot(at.xz, vec2(-across.y, across.x)) / stripes * 0.5));
  return ground(mix(color.rgb, second.rgb, mown), lit);
})";

inline constexpr const char* WaterSurface = R"(
vec3 surface(float lit) {
  vec3 look = normalize(at - eye);
  vec2 wave = texture(noise, at.xz * 0.05 + time * 0.010).rg + texture(noise, at.xz * 0.13 - time * 0.017).gr - 1.0;
  vec3 mirror = reflect(look, normalize(vec3(wave.x * 0.25, 1.0, wave.y * 0.25)));
  float shine = pow(max(dot(mirror, sun), 0.0), 180.0);
  float edge = pow(1.0 - max(-look.y, 0.0), 3.0);
  return (mix(color.rgb * (0.9 + 0.25 * wave.x), haze, edge * 0.75) + shine) * (0.8 + 0.2 * lit);
})";

// The screen in cells, 8 by 32. Their corners know the colours, so that little is left to do for each point.
inline constexpr int SkyVertices = 8 * 32 * 6;
inline constexpr const char* SkyVertex = R"(#version 300 es
uniform vec3 forward, right, above, sun, haze;
uniform float time;
out vec3 color;
out vec2 drift;
out float cloudy;
void main() {
  int cell = gl_VertexID / 6, corner = gl_VertexID % 6;
  bool isRight = corner == 1 || corner == 2 || corner == 4, isUpper = corner == 2 || corner == 4 || corner == 5;
  vec2 at = vec2(float(cell % 8 + int(isRight)) / 4.0, float(cell / 8 + int(isUpper)) / 16.0) - 1.0;
  vec3 look = normalize(forward + right * at.x + above * at.y);
  float height = max(look.y, 0.0);
  color = mix(vec3(0.20, 0.52, 0.90), haze, pow(1.0 - height, 3.5));
  color += vec3(0.25, 0.225, 0.15) * pow(max(dot(look, sun), 0.0), 24.0);
  if (look.y < 0.0) color = mix(haze, vec3(0.42, 0.66, 0.42), smoothstep(0.0, 0.12, -look.y));
  drift = look.xz / (height + 0.12) * 0.045 + time * 0.0006;
  cloudy = smoothstep(0.02, 0.22, look.y) * 0.85;
  gl_Position = vec4(at, 1.0, 1.0);
})";

inline constexpr const char* SkyFragment = R"(#version 300 es
precision highp float;
in vec3 color;
in vec2 drift;
in float cloudy;
uniform sampler2D clouds;
out vec4 result;
void main() { result = vec4(mix(color, vec3(1.0), texture(clouds, drift).r * cloudy), 1.0); })";

// One colour for each corner: shades, trails.
inline constexpr const char* PlainVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 shade;
uniform mat4 toClip;
out vec4 color;
void main() {
  color = shade;
  gl_Position = toClip * vec4(place, 1.0);
})";

inline constexpr const char* PlainFragment = R"(#version 300 es
precision mediump float;
in vec4 color;
out vec4 result;
void main() { result = color; })";

// Round points; `size` is that of one metre at the distance 1.
inline constexpr const char* PointVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 shade;
layout(location = 2) in float wide;
uniform mat4 toClip;
uniform float size;
out vec4 color;
void main() {
  color = shade;
  gl_Position = toClip * vec4(place, 1.0);
  gl_PointSize = clamp(wide * size / gl_Position.w, 1.5, 64.0);
})";

inline constexpr const char* PointFragment = R"(#version 300 es
precision mediump float;
in vec4 color;
out vec4 result;
void main() {
  float away = length(gl_PointCoord - 0.5) * 2.0;
  result = vec4(color.rgb, color.a * (1.0 - smoothstep(0.7, 1.0, away)));
})";

}  // namespace WorldShaders
