/*
 * Defines the constructor and destructor once, here, instead of in each source that includes the
 * header.
 */
#include "foundation/config/ProjectSettings.hpp"

namespace Norvik {

ProjectSettings::ProjectSettings() = default;
ProjectSettings::~ProjectSettings() = default;

}  // namespace Norvik
