#pragma once

#include <string>
#include <string_view>

// What the program can ask of the system about itself.
class Application {
 public:
  virtual ~Application() = default;

  // Quit and Relaunch end the process at once and don't return. Relaunch starts it again with the same arguments.
  virtual void Quit();
  virtual void Relaunch();
  std::string SpentArgument;  // has done its work, such as a link that was opened: Relaunch leaves it out

  // Shows a page, a store entry or a mail form outside the program. False where that isn't available, and for any other
  // address than https and mailto: many come from outside, and could start whatever the system knows.
  bool OpenUrl(std::string_view url);
  virtual void Vibrate() {}

 protected:
  virtual bool openPage([[maybe_unused]] std::string_view url) { return false; }
};
