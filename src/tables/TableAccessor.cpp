/*
 * Reads a table through the accessor's reader and lets its Reload rule decide whether the result
 * replaces the held one.
 */
#include "tables/TableAccessor.hpp"

bool TableHolder::Load() {
  if (_held && _reload == Reload::Never) return true;
  Any read = _read();
  const bool isRead(read);
  if (isRead && _whenRead) _whenRead(read.get());
  if (isRead ? !_held || _reload != Reload::KeepsFirst : _reload == Reload::Overwrites) _held = std::move(read);
  return isRead;
}
