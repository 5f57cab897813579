#pragma once

// Downloads the sample content from a patch server in this very process, unless it is there already, and tells in the
// terminal how far it is. False when that fails.
bool PatchContent();
