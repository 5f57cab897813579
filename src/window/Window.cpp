/*
 * Opens a window with OpenGL ES 3 through SDL, or a picture of the same kind off-screen, and
 * passes its events on to the game. TakeEvents empties SDL's queue through take, which turns mouse
 * and fingers into touches and keys into typing or game keys. Begin makes the window or picture
 * the target for drawing, and Show brings the finished frame to the screen. _width and _height are
 * in pixels and are shared by drawing, touches and Save; measure also hands them to DeviceFacts.
 */
#include "window/Window.hpp"

#include <SDL2/SDL.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>

#include <cstdlib>
#include <stdexcept>
#include <vector>

#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Touches.hpp"

namespace {

[[noreturn]] void fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

// This has to run before SDL's video starts and the window is made: the driver is chosen at the
// start, and the window takes over the OpenGL attributes when it is created.
void setHints(bool offScreen) {
  if (offScreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // lets Ctrl+C end the program at once
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // otherwise a finger would count twice
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the world is painted into another picture
}

}  // namespace

bool Window::CopyText(const std::string& text) { return HasDisplay() && SDL_SetClipboardText(text.c_str()) == 0; }

// A display that is named may be gone, as after a remote session. SDL would then draw where nobody looks.
bool Window::HasDisplay() {
  // Found out once, at the first call, and kept. The trial starts and ends SDL's video, which
  // would pull it from under an open window.
  static const bool hasOne = [] {
    const auto answers = [](const char* name, const char* driver) {
      const char* display = std::getenv(name);
      if (display == nullptr || *display == 0 || SDL_VideoInit(driver) != 0) return false;
      SDL_VideoQuit();
      return true;
    };
    return answers("DISPLAY", "x11") || answers("WAYLAND_DISPLAY", "wayland");
  }();
  return hasOne;
}

Window::Window(int width, int height, bool offScreen) : _width(width), _height(height) {
  setHints(offScreen);
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("There are no graphics");
  _window = SDL_CreateWindow("Golf", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (_window == nullptr) fail("A window can't be opened");
  _context = SDL_GL_CreateContext(_window);
  if (_context == nullptr) fail("OpenGL ES 3 is missing");
  SDL_SetWindowMinimumSize(_window, 320, 320);
  // SDL may begin with text input switched on; TakeEvents turns it on once a field has the focus.
  SDL_StopTextInput();
  // Off-screen everything is drawn into a picture: the surface of such a window can't be read everywhere, nor change
  // its size.
  if (offScreen) _target = std::make_unique<DrawTarget>(width, height, 0, false);
  measure();
  describeDevice();
}

Window::~Window() {
  // The target's OpenGL objects need the context, but members are only destroyed after this body,
  // so it has to go by hand first.
  _target.reset();
  SDL_GL_DeleteContext(_context);
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::measure() {
  // On dense screens the drawable size is larger than the window's. Off-screen the size that was
  // asked for stands.
  if (!IsOffScreen()) SDL_GL_GetDrawableSize(_window, &_width, &_height);
  DeviceFacts& device = Host<DeviceFacts>();
  device.ScreenWidth = _width;
  device.ScreenHeight = _height;
}

void Window::describeDevice() const {
  DeviceFacts& device = Host<DeviceFacts>();
  const auto ask = [](GLenum name) {
    const auto* text = reinterpret_cast<const char*>(glGetString(name));
    return std::string(text != nullptr ? text : "");
  };
  device.GraphicsDeviceName = ask(GL_RENDERER);
  device.GraphicsDeviceVersion = ask(GL_VERSION);
  float dots = 0;
  // If the density isn't known, the value in DeviceFacts stays as it was.
  if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), &dots, nullptr, nullptr) == 0 && dots > 0) {
    device.ScreenDotsPerInch = dots;
  }
}

void Window::Turn(int width, int height) {
  // Only asks for the new size; the event for the change then leads to measure. Off-screen no such
  // event is awaited, so the picture is replaced at once.
  if (!IsOffScreen()) return SDL_SetWindowSize(_window, width, height);
  _target = std::make_unique<DrawTarget>(_width = width, _height = height, 0, false);
  measure();
}

bool Window::IsMinimised() const { return (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) != 0; }

// A point of the window in the game's units. The window counts from its upper left corner.
Vector2 Window::pointOf(float x, float y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(_window, &width, &height);
  // Scales from window units to pixels and turns y over. In a window of 800 by 600 with 1600 by
  // 1200 pixels, the point 100, 50 becomes 200, 1100.
  return {x * float(_width) / float(width), float(_height) - y * float(_height) / float(height)};
}

void Window::TakeEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) take(event);
  // This comes after the events, as they may have moved the focus. SDL is called only when its
  // state differs from the wanted one.
  const bool maySleep = !Host<Display>().NeverSleeps;
  if (maySleep != (SDL_IsScreenSaverEnabled() == SDL_TRUE)) {
    maySleep ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
  }
  const bool writes = bool(InputField::Focused());
  if (writes != (SDL_IsTextInputActive() == SDL_TRUE)) writes ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Window::take(const SDL_Event& event) {
  // Finger 0 becomes 1 and finger 1234 becomes 235.
  const auto finger = [&] { return int(event.tfinger.fingerId % 1000) + 1; };  // the mouse is 0
  // SDL gives fingers as shares of the window from the top: at a height of 1200, a y of 0.25
  // becomes 900.
  const auto touched = [&] { return Vector2{event.tfinger.x * float(_width), (1 - event.tfinger.y) * float(_height)}; };
  switch (event.type) {
    case SDL_QUIT:
      _closed = true;
      break;
    case SDL_WINDOWEVENT:
      takeWindowEvent(event.window.event);
      break;
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) {
        Touches::Press(pointOf(float(event.button.x), float(event.button.y)));
      }
      break;
    case SDL_MOUSEMOTION:
      Touches::Move(pointOf(float(event.motion.x), float(event.motion.y)));
      break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) Touches::Release();
      break;
    case SDL_MOUSEWHEEL:
      takeWheel(event.wheel.preciseY);
      break;
    case SDL_FINGERDOWN:
      Touches::Press(touched(), finger());
      break;
    case SDL_FINGERMOTION:
      Touches::Move(touched(), finger());
      break;
    case SDL_FINGERUP:
      Touches::Release(finger());
      break;
    case SDL_TEXTINPUT:
      if (const Ref<InputField> field = InputField::Focused()) field->Write(event.text.text);
      break;
    case SDL_KEYDOWN:
      takeKey(event.key);
      break;
    default:
      break;
  }
}

void Window::takeWheel(float steps) {
  constexpr float pixelsOfStep = 60;
  int x = 0, y = 0;
  SDL_GetMouseState(&x, &y);
  // The sign is turned: a wheel step of 1 scrolls by -60 pixels.
  Touches::Scroll(pointOf(float(x), float(y)), -steps * pixelsOfStep);
}

void Window::takeKey(const SDL_KeyboardEvent& event) {
  const int key = event.keysym.sym;
  // A focused field comes first, so Escape ends the typing instead of going back, and Return
  // doesn't reach the game. Backspace has no check for repeats, so holding it goes on erasing.
  // Letters arrive separately, as text input.
  const Ref<InputField> field = InputField::Focused();
  if (field && key == SDLK_BACKSPACE) return field->EraseLast();
  if (field && (key == SDLK_RETURN || key == SDLK_KP_ENTER || key == SDLK_ESCAPE)) return field->End();
  if (field && key == SDLK_v && (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0) return paste(*field);
  if (key == SDLK_RETURN && event.repeat == 0) return Keys::Press(Key::Return);
  const bool isBack = key == SDLK_ESCAPE || key == SDLK_AC_BACK;
  // A key that is held down would leave one screen after the other.
  if (isBack && event.repeat == 0) Keys::Press(Key::Back);
}

void Window::paste(InputField& field) {
  // SDL allocates this text, so it has to be freed with SDL_free, which the pointer does on
  // leaving.
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  if (text) field.Write(text.get());
}

void Window::takeWindowEvent(int event) {
  switch (event) {
    case SDL_WINDOWEVENT_EXPOSED:
      _isStale = true;
      return;
    // SDL sends this for changes made by the program too, so a call of Turn also gets here.
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return measure();
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return pause(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return pause(false);
    default:
      return;
  }
}

void Window::pause(bool paused) {
  // Minimising can bring both a minimised and a lost focus event; only a real change reaches the
  // game.
  if (std::exchange(_paused, paused) != paused) Runtime::Current().Pause(paused);
}

void Window::Begin() {
  if (_target) return _target->GoOn();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  // Set for each frame, since the size may have changed and other painters move the viewport.
  glViewport(0, 0, _width, _height);
}

void Window::Show() {
  if (!_target) SDL_GL_SwapWindow(_window);
}

// Reads from the frame that is bound. In a window this has to happen before Show, as the back
// buffer's content is undefined after a swap.
void Window::Save(const std::filesystem::path& file) const {
  std::vector<std::uint8_t> pixels(std::size_t(_width) * std::size_t(_height) * 4);
  glReadPixels(0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  // Makes each pixel opaque, since what painting left in the alpha would show as holes in the
  // file.
  for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
  // OpenGL reads rows from the bottom up, while a PNG begins at the top.
  stbi_flip_vertically_on_write(1);
  if (stbi_write_png(file.c_str(), _width, _height, 4, pixels.data(), _width * 4) == 0) {
    throw std::runtime_error(file.string() + " can't be written");
  }
}
