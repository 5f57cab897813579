/*
 * Holds the shader sources for surfaces, water, distances, the sky and corner-coloured things. A
 * surface's shader is joined from pieces: the vertex main() calls lightCorner(), the fragment
 * main() calls surface(), which asks light(), and the chosen pieces give the bodies. These pieces
 * have no #version line and use Haze and Sun undeclared, so all that must be put in front. The
 * other sources are complete, and GLSL ES wants their #version before anything else.
 */
#pragma once

// The shaders for the world.
namespace WorldShaders {

// A surface under the sun, through the haze. Values that change slowly are worked out for each corner only: without a
// graphics chip every sum at every point costs time.
inline constexpr const char* SurfaceVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
uniform mat4 toWorld, toClip, toShadow;
uniform vec3 eye, sun, lamp, fromLamp;
uniform vec4 color, second;
uniform vec2 across, cloth;
uniform float time, sway, relief, grain, fogEnd, sheer, pixels, stripes;
out vec3 at, inShadow, inSun, inShade, look;
out vec2 along, sharp;
out float uneven, hidden, coarse;
flat out vec3 shade, change;
flat out float rough, now;
void lightCorner();
void main() {
  shade = color.rgb;
  change = second.rgb - color.rgb;
  rough = grain;
  now = time;
  vec4 world = toWorld * vec4(place, 1.0);
  if (sway > 1.0) {
    float fall = cloth.x, wave = sin(place.x * 9.0 - time * cloth.y) * (1.0 - fall);
    world.xyz += mat3(toWorld) * vec3(sqrt(1.0 - fall * fall) - 1.0, -fall, 0.25 * wave) * place.x;
  } else if (sway > 0.0) {
    float gust = sin(time * 1.7 + world.x * 0.15 + world.z * 0.1 + place.x * 3.0) + 0.5 * sin(time * 3.1 + world.z * 0.3);
    world.xz += gust * vec2(0.06, 0.03) * max(place.y, 0.0);
  }
  at = world.xyz;
  inShadow = (toShadow * world).xyz * 0.5 + vec3(0.5, 0.5, 0.4988);
  vec3 up = normalize(mat3(toWorld) * normal), way = at - eye;
  float away = length(way), near = exp(-3.0 * away * away / (fogEnd * fogEnd));
  look = way / away;
  hidden = 1.0 - near;
  float sunny = max(dot(normalize(vec3(up.x * relief, up.y, up.z * relief)), sun), sheer) / sun.y;
  inShade = (vec3(0.56, 0.62, 0.72) + lamp * max(dot(up, fromLamp), 0.0)) * near;
  inSun = inShade + vec3(0.46, 0.38, 0.23) * (near * min(sunny, 1.25));
  lightCorner();
  uneven = 1.0 + grain * (0.3 * sin(at.x * 0.13 + 2.0 * sin(at.z * 0.07)) * sin(at.z * 0.11) - 0.5);
  // How many metres of the surface lie under a pixel, from side to side and from front to back.
  float wide = away / pixels, deep = wide * away / max(abs(dot(up, way)), 0.01 * away);
  coarse = sqrt(deep);
  mat2 turn = mat2(across.x, -across.y, across.y, across.x);
  along = turn * at.xz / stripes * 0.5;
  sharp = max(1.2 / ((wide + abs(turn * way.xz) / away * deep) / stripes * 0.5 + 0.04) - 1.3, 0.0);
  gl_Position = toClip * world;
})";

// The empty body is needed: main() calls lightCorner() in any case, and without a body the shader
// doesn't link. The call comes after inShade and inSun are set, because CornerInTheShade mixes
// them in place.
inline constexpr const char* CornerInTheSun = R"(
void lightCorner() {})";

// Looks up the shadow at each corner. For things that are small and have many corners.
inline constexpr const char* CornerInTheShade = R"(
uniform mediump sampler2DShadow shadow;
void lightCorner() { inSun = mix(inShade, inSun, texture(shadow, inShadow)); })";

// The main part of a surface's shader; one of the kinds of water and one of the kinds of light come with it. Without a
// graphics chip a look into a picture costs as much as a hundred sums, and each uniform as much as ten.
inline constexpr const char* SurfaceFragment = R"(
precision highp float;
precision highp int;
precision mediump sampler2DShadow;
in vec3 at, inShadow, inSun, inShade, look;
in vec2 along, sharp;
in float uneven, hidden, coarse;
flat in vec3 shade, change;
flat in float rough, now;
uniform sampler2D noise;
uniform sampler2DShadow shadow;
out vec4 result;

vec3 light();
vec3 surface();

// In the size that has a point for about each pixel. `points` lie in a metre.
float noiseAt(vec2 place, float points) {
  int size = clamp(floatBitsToInt(coarse * coarse * (1.4 * points)) & 0x7f800000, 0x3f800000, 0x43800000);
  float part = intBitsToFloat(0x7f000000 - size);  // 1, a half, a quarter...
  vec2 at = fract(place * (points / 256.0)) * part;
  return texture(noise, vec2(at.x * 0.5 + 1.0 - part, at.y)).r;
}

vec3 ground(vec3 color) { return color * ((uneven + rough * noiseAt(at.xz, 160.0)) * light()); }

// 1 on every second stripe; from far away they run together.
float mown(float along, float sharp) { return clamp((abs(fract(along) - 0.5) - 0.25) * sharp + 0.5, 0.0, 1.0); }

void main() { result = vec4(surface() + Haze * hidden, 1.0); }
)";

// Needs no look into the shadow picture. A shadow that CornerInTheShade mixed into inSun still
// shows; with InTheShade it would count twice.
inline constexpr const char* InTheSun = R"(
vec3 light() { return inSun; })";

// The lookup compares inShadow.z with the stored depth: 1 is lit, 0 is shaded. SurfaceVertex adds
// 0.4988 to z instead of 0.5, so that a lit surface doesn't shade itself.
inline constexpr const char* InTheShade = R"(
vec3 light() { return mix(inShade, inSun, texture(shadow, inShadow)); })";

// With a grain of 0.4, no waves and a noise of 0.5, ground() multiplies by 0.8 + 0.4 * 0.5 = 1.
// noiseAt() expects ever smaller copies of the noise side by side: at 0.02 metres a pixel, 0.02 *
// 1.4 * 160 = 4.48 is cut to the power of two 4, and the quarter-size copy at x = 0.75 is read.
inline constexpr const char* PlainSurface = R"(
vec3 surface() { return ground(shade); })";

// change is second minus color, so mown() gives color at 0 and second at 1. sharp falls from at
// most 28.7 to 0 far away, where mown() is 0.5 everywhere and the stripes blend into their mean
// instead of flickering.
inline constexpr const char* MownSurface = R"(
vec3 surface() { return ground(shade + mown(along.x, sharp.x) * change); })";

// Where stripes of both directions meet, second shows in full; where only one lies, half of the
// change.
inline constexpr const char* CrossedSurface = R"(
vec3 surface() { return ground(shade + 0.5 * (mown(along.x, sharp.x) + mown(along.y, sharp.y)) * change); })";

// Must stand before WaterSurface, which calls water() without declaring it.
inline constexpr const char* DeepWater = R"(
vec3 water() { return shade; })";

// The colour of clear water: the nearer the bed is, the more of it is seen.
inline constexpr const char* ClearWater = R"(
uniform sampler2D bed;
uniform vec3 eye;
uniform float bedScale;
vec3 water() {
  vec2 seen = texelFetch(bed, ivec2(gl_FragCoord.xy * bedScale), 0).rg;
  float deep = dot(seen, vec2(1020.0, 3.984375)) - distance(at, eye);
  return shade + change * exp(-max(deep, 0.0) * 0.7);
})";

// Two looks at the noise drift in opposite directions, so the waves change shape instead of
// sliding along. Haze covers more at flat angles: looking 30 degrees down, edge is 0.5 and its
// share 0.125 * 0.75, about 9 percent. Half of the light ignores the looked-up shadow, so shaded
// water stays fairly bright.
inline constexpr const char* WaterSurface = R"(
vec3 surface() {
  float swell = noiseAt(at.xz + now * 0.2, 13.0), ripple = noiseAt(at.xz - now * 0.13, 33.0);
  vec2 wave = vec2(swell + ripple - 1.0, swell - ripple);
  vec3 mirror = reflect(look, vec3(wave.x * 0.25, 1.0, wave.y * 0.25));
  float shine = max(1.0 - 45.0 * (1.0 - dot(mirror, Sun)), 0.0), edge = 1.0 - max(-look.y, 0.0);
  shine *= shine;
  return (mix(water() * (0.9 + 0.25 * wave.x), Haze, edge * edge * edge * 0.75) + shine * shine) * (0.5 * (light().y + inSun.y));
})";

// Writes the distance of each point, in two colours.
inline constexpr const char* DepthVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
uniform mat4 toWorld, toClip;
uniform vec3 eye;
out vec3 way;
void main() {
  vec4 world = toWorld * vec4(place, 1.0);
  way = world.xyz - eye;
  gl_Position = toClip * world;
})";

// The length is taken here, as it doesn't change evenly between corners. For 10.5 metres, parts is
// 672: red gets 2 and green 160. ClearWater reads back 2 * 4 + 160 / 64 = 10.5. Beyond about 1024
// metres the value stays at its greatest.
inline constexpr const char* DepthFragment = R"(#version 300 es
precision highp float;
in vec3 way;
out vec4 result;
void main() {
  float parts = min(length(way) * 64.0, 65535.0), high = floor(parts / 256.0);
  result = vec4(high / 255.0, (parts - high * 256.0) / 255.0, 0.0, 1.0);
})";

// The sky: each row of the dome is a strip.
inline constexpr const char* SkyVertex = R"(#version 300 es
uniform mat4 toClip;
uniform vec3 sun, haze;
uniform float heights[41], time, column, eyeHeight, fogEnd;
uniform int firstColumn, firstRow;
uniform sampler2D clouds;
out vec3 color;
void main() {
  float turn = float(firstColumn + gl_VertexID / 2) * column, y = heights[firstRow + gl_InstanceID + gl_VertexID % 2];
  vec3 look = vec3(vec2(sin(turn), cos(turn)) * sqrt(1.0 - y * y), y).xzy;
  float height = max(y, 0.0);
  color = mix(vec3(0.20, 0.52, 0.90), haze, pow(1.0 - height, 3.5));
  color += vec3(0.25, 0.225, 0.15) * pow(max(dot(look, sun), 0.0), 24.0);
  // Rough grass goes on where the ground ends.
  float away = eyeHeight / max(-y, 0.001) / fogEnd;
  if (y < 0.0) color = mix(haze, vec3(0.27, 0.54, 0.22), exp(-3.0 * away * away));
  vec2 drift = look.xz / (height + 0.12) * 0.06 + time * 0.0006;
  // The side away from the sun is darker.
  float thick = texture(clouds, drift).r, shade = texture(clouds, drift + sun.xz * 0.01).r;
  color = mix(color, mix(vec3(1.0), vec3(0.76, 0.85, 0.95), shade * shade * thick), thick * smoothstep(0.02, 0.2, y) * 0.95);
  gl_Position = (toClip * vec4(look, 0.0)).xyww;
})";

// All sums are done at the corners of the dome. SkyVertex writes w as the depth, so the sky lies
// at exactly 1, the far end; a depth test for "less" would reject it on a buffer cleared to 1.
inline constexpr const char* SkyFragment = R"(#version 300 es
precision mediump float;
in vec3 color;
out vec4 result;
void main() { result = vec4(color, 1.0); })";

// Things with one colour for each corner: shades, trails.
inline constexpr const char* PlainVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 shade;
uniform mat4 toClip;
out vec4 color;
void main() {
  color = shade;
  gl_Position = toClip * vec4(place, 1.0);
})";

// Passes on the alpha of the corners, where the other shaders here write 1.
inline constexpr const char* PlainFragment = R"(#version 300 es
precision mediump float;
in vec4 color;
out vec4 result;
void main() { result = color; })";

}  // namespace WorldShaders
