/*
 * Ties the class SceneResult to the state RESULT.
 */
#include "startup/SceneResult.hpp"

SCENE_STATE(SceneResult, RESULT)
