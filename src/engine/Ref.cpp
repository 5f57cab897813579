/*
 * The first reference creates the object's flag; later ones share it.
 */
#include "engine/Ref.hpp"

AnyRef::AnyRef(Living* object) {
  if (object == nullptr || object->_destroyed) return;
  if (!object->_alive) object->_alive = std::make_shared<bool>(true);
  _object = object;
  _alive = object->_alive;
}
