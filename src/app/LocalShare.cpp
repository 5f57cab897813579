/*
 * Shares by the clipboard and by files in one folder, and tells the player by a toast what was
 * done. The file work runs within Guarded, after the text has been copied.
 */
#include "app/LocalShare.hpp"

#include "app/Show.hpp"
#include "engine/Guard.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Text.hpp"
#include "sdk/Toast.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "window/Window.hpp"

namespace fs = std::filesystem;

static fs::path placeFor(const fs::path& name) {
  const fs::path folder = Host<DataFolders>().Persistent / "shared";
  // Does nothing when the folder is there already.
  fs::create_directories(folder);
  return folder / name;
}

static void tellOf(const fs::path& file) { Toast::ShowToast(FormatText(GameText("SHARE_SAVED"), file.string())); }

void LocalShare::Open(const std::string&, const std::string& text, const Ptr<Texture>& picture) {
  const bool isCopied = Window::CopyText(text);
  Guarded("sharing", [&] {
    // The picture only tells that one is wanted; what is saved comes from the show.
    if (picture) {
      const fs::path file = placeFor("sharedimg.png");
      _show.SaveTo(file);
      return tellOf(file);
    }
    if (isCopied) return Toast::ShowToast(GameText("SHARE_COPIED"));
    // Only a text that couldn't be copied goes into a file.
    const fs::path file = placeFor("text.txt");
    WriteFile(file, AsBytes(text));
    tellOf(file);
  });
}

void LocalShare::OpenFile(const std::string&, const std::string& text, const fs::path& file, const std::string&) {
  Window::CopyText(text);
  Guarded("sharing", [&] {
    const fs::path copy = placeFor(file.filename());
    fs::copy_file(file, copy, fs::copy_options::overwrite_existing);
    tellOf(copy);
  });
}
