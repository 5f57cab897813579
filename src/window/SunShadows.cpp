/*
 * Draws the things that cast shadows into a depth picture from the sun's side, and only when their
 * list has changed. Cast compares the list with the last one, prepares the picture and calls draw,
 * which fills both the picture and the cells through the same matrix, so that the two agree.
 */
#include "window/SunShadows.hpp"

#include <utility>

#include "engine/SceneObject.hpp"
#include "engine/maths/Box.hpp"
#include "window/Daylight.hpp"

static constexpr int Side = 2048;

SunShadows::SunShadows(const PlainPainter& plain) : _plain(plain) {
  glGenTextures(1, &_picture);
  glBindTexture(GL_TEXTURE_2D, _picture);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, Side, Side);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  // A lookup now gives the result of comparing a depth with the kept one, not the depth itself.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
  glGenFramebuffers(1, &_frame);
}

SunShadows::~SunShadows() {
  glDeleteFramebuffers(1, &_frame);
  glDeleteTextures(1, &_picture);
}

bool SunShadows::Cast(const std::vector<WorldThing>& things) {
  // Starting at 1 makes the first call differ from the 0 in _of, so the picture is cleared even
  // when nothing casts. Only ids and their order count: 5 then 7 gives 1123, 7 then 5 gives 1183.
  // A thing that moves but keeps its id doesn't renew the picture.
  std::size_t all = 1;
  Box around;
  for (const WorldThing& thing : things) {
    if (!thing.Look->casts) continue;
    all = all * 31 + std::size_t(thing.Object->Id());
    for (const Vector3 corner : thing.Corners()) around.Add(corner);
  }
  if (std::exchange(_of, all) == all) return false;
  _cells.Clear();
  // The caller's frame and viewport are kept here and put back at the end.
  GLint frame = 0, view[4];
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
  glGetIntegerv(GL_VIEWPORT, view);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _picture, 0);
  glViewport(0, 0, Side, Side);
  glClear(GL_DEPTH_BUFFER_BIT);
  if (around.IsUsable()) draw(things, Bounds::FromMinMax(around.Low, around.High));
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(frame));
  glViewport(view[0], view[1], view[2], view[3]);
  return true;
}

void SunShadows::draw(const std::vector<WorldThing>& things, const Bounds& around) {
  const float reach = around.Extents.Magnitude() + 1;
  // The reach is the radius of a ball around the things, plus 1. For a Sun of length 1 and a reach
  // of 10, the eye is 20 from the centre and the ball lies at depths from 10 to 30.
  _toPicture = Matrix::Parallel(around.Center + Sun * (2 * reach), Quaternion::LookRotation(-Sun), {reach, reach},
                                reach, 3 * reach);
  _plain.Program().Use();
  for (const WorldThing& thing : things) {
    if (!thing.Look->casts) continue;
    const Matrix toPicture = _toPicture * Matrix::FromPlacement(thing.Place);
    _plain.Program().SetMatrix("toClip", toPicture.Data());
    thing.Shape->Draw(thing.Part);
    const Mesh& mesh = *thing.Shape->Kept;
    const std::vector<int>& corners = mesh.SubMeshes[thing.Part];
    const auto at = [&](std::size_t i) { return toPicture.At(mesh.Vertices[std::size_t(corners[i])]); };
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) _cells.Add({at(i), at(i + 1), at(i + 2)});
  }
}
