#pragma once

#include <string>
#include <vector>

#include "engine/physics/Mesh.hpp"

class SceneObject;

// The meshes of the ball and what belongs to it, for a view where nobody has drawn them.
namespace BallShapes {

// One unit wide.
const Ptr<const Mesh>& Ball();
const Ptr<const Mesh>& GolfBall();  // the same with dimples
// Round about the upright axis. The outline goes down from the top; x is the distance from the axis.
Ptr<const Mesh> Turned(std::string name, const std::vector<Vector2>& outline);
// A quarter of a pole with two points, cut along the upright axis, with flat sides: so wide in the middle, and how high
// its lower point, the middle and the upper point are.
Ptr<const Mesh> Quarter(std::string name, float wide, Vector3 heights);
const Ptr<const Mesh>& Cube();
const Ptr<const Mesh>& Stripe();  // around such a ball
// An object that shows a mesh, with a material of that name.
SceneObject& Show(SceneObject* parent, std::string name, Ptr<const Mesh> mesh);

}  // namespace BallShapes
