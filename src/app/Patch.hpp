#pragma once

class FileServer;

// Puts all bundles of the content folder on a server. False, with a word in the terminal, when something is wrong with
// them.
bool PublishContent(FileServer& server);

// Downloads the sample content from a patch server in this very process, unless it is there already, and tells in the
// terminal how far it is. False when that fails.
bool PatchContent();
