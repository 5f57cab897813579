/*
 * Opens links and ends or restarts the process. Both ways out save the preferences and flush the
 * output streams by hand, as _Exit and execv run no destructors or exit handlers.
 */
#include "engine/host/Application.hpp"

#include <linux/close_range.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Text.hpp"

bool Application::OpenUrl(std::string_view url) {
  const bool isSafe = EqualIgnoringCase(url.substr(0, 8), "https://") || EqualIgnoringCase(url.substr(0, 7), "mailto:");
  return isSafe && openPage(url);
}

static void leave() {
  Host<Preferences>().Save();
  std::fflush(nullptr);
}

void Application::Quit() {
  leave();
  std::_Exit(0);
}

void Application::Relaunch() {
  leave();
  Bytes line = ReadFile("/proc/self/cmdline");  // the arguments, each with a zero behind it
  // One more zero makes an empty text behind the last argument, and there the loop stops.
  line.push_back(0);
  std::vector<char*> arguments;
  for (char* next = reinterpret_cast<char*>(line.data()); *next != 0; next += std::string_view(next).size() + 1) {
    if (next != SpentArgument) arguments.push_back(next);
  }
  // execv needs a null pointer at the end. The others point into `line`, which mustn't change from
  // here on.
  arguments.push_back(nullptr);
  ::close_range(3, ~0U, CLOSE_RANGE_CLOEXEC);  // sockets that other threads hold
  ::execv("/proc/self/exe", arguments.data());
  // Reached only when execv has failed.
  Log::Error("the program could not be started again");
  std::_Exit(1);
}
