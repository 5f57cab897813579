#pragma once

// The programs of the painter of the world.
namespace WorldShaders {

// A surface under the sun, through the haze.
inline constexpr const char* SurfaceVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
uniform mat4 toWorld, toClip, toShadow;
uniform float time, sway;
out vec3 at, up, inShadow;
void main() {
  vec4 world = toWorld * vec4(place, 1.0);
  float gust = sin(time * 1.7 + world.x * 0.15 + world.z * 0.1 + place.x * 3.0) + 0.5 * sin(time * 3.1 + world.z * 0.3);
  world.xz += sway * gust * vec2(0.06, 0.03) * max(place.y, 0.0);
  at = world.xyz;
  up = mat3(toWorld) * normal;
  inShadow = (toShadow * world).xyz * 0.5 + 0.5;
  gl_Position = toClip * world;
})";

inline constexpr const char* SurfaceFragment = R"(#version 300 es
precision highp float;
precision mediump sampler2DShadow;
in vec3 at, up, inShadow;
uniform vec3 eye, sun, haze;
uniform vec4 color, second;
uniform float stripes, grain, time, relief, fogEnd;
uniform int crossed, water;
uniform sampler2D noise;
uniform sampler2DShadow shadow;
out vec4 result;

float stripe(float along) {
  float wide = fwidth(along) + 0.04;
  float wave = abs(fract(along) - 0.5) * 2.0;
  return mix(smoothstep(0.5 - wide, 0.5 + wide, wave), 0.5, smoothstep(0.3, 0.9, wide));
}

vec3 lake(vec3 look, float away) {
  vec2 wave = texture(noise, at.xz * 0.05 + time * 0.010).rg + texture(noise, at.xz * 0.13 - time * 0.017).gr - 1.0;
  vec3 mirror = reflect(look, normalize(vec3(wave.x * 0.25, 1.0, wave.y * 0.25)));
  float shine = pow(max(dot(mirror, sun), 0.0), 180.0);
  float edge = pow(1.0 - max(-look.y, 0.0), 3.0);
  return mix(color.rgb * (0.9 + 0.25 * wave.x), haze, edge * 0.75) + shine;
}

void main() {
  vec3 way = at - eye;
  float away = length(way);
  vec3 shade = color.rgb;
  float lit = texture(shadow, vec3(inShadow.xy, inShadow.z - 0.0012));
  if (water == 1) {
    shade = lake(way / away, away) * (0.8 + 0.2 * lit);
  } else {
    if (stripes > 0.0) {
      float mown = stripe(dot(at.xz, vec2(0.94, 0.34)) / stripes * 0.5);
      if (crossed == 1) mown = 0.5 * (mown + stripe(dot(at.xz, vec2(-0.34, 0.94)) / stripes * 0.5));
      shade = mix(shade, second.rgb, mown);
    }
    float uneven = texture(noise, at.xz * 0.31).r + texture(noise, at.xz * 0.037).g - 1.0;
    shade *= 1.0 + grain * uneven;
    vec3 face = normalize(vec3(up.x * relief, up.y, up.z * relief));
    float sunny = max(dot(face, sun), 0.0) / sun.y * lit;
    shade *= mix(vec3(0.56, 0.62, 0.72), vec3(1.02, 1.0, 0.95), min(sunny, 1.25));
  }
  result = vec4(mix(shade, haze, 1.0 - exp(-3.0 * away * away / (fogEnd * fogEnd))), 1.0);
})";

inline constexpr const char* SkyVertex = R"(#version 300 es
uniform vec3 forward, right, above;
out vec3 way;
void main() {
  vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
  way = forward + right * corner.x + above * corner.y;
  gl_Position = vec4(corner, 1.0, 1.0);
})";

inline constexpr const char* SkyFragment = R"(#version 300 es
precision highp float;
in vec3 way;
uniform vec3 sun, haze;
uniform float time;
uniform sampler2D noise;
out vec4 result;
void main() {
  vec3 look = normalize(way);
  if (look.y < 0.0) {
    vec3 land = mix(haze, vec3(0.42, 0.66, 0.42), smoothstep(0.0, 0.12, -look.y));
    result = vec4(land, 1.0);
    return;
  }
  vec3 blue = mix(haze, vec3(0.20, 0.52, 0.90), 1.0 - pow(1.0 - look.y, 3.5));
  vec2 drift = look.xz / (look.y + 0.12) * 0.045 + time * 0.0006;
  float cloud = texture(noise, drift).r * 0.62 + texture(noise, drift * 2.7).g * 0.38;
  cloud = smoothstep(0.54, 0.80, cloud) * smoothstep(0.02, 0.22, look.y) * 0.85;
  blue += vec3(1.0, 0.9, 0.6) * pow(max(dot(look, sun), 0.0), 24.0) * 0.25;
  result = vec4(mix(blue, vec3(1.0), cloud), 1.0);
})";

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
