#pragma once

#include <memory>
#include <string>

#include "engine/Callback.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Vector.hpp"

// A page that is shown inside the game. It closes when this object goes.
class WebPage {
 public:
  virtual ~WebPage() = default;
  virtual void Show() = 0;  // the page is hidden before
  virtual void Load(const std::string& url) = 0;
  virtual void Run(const std::string& script, const Callback<std::string>& result) = 0;
};

// What a page reports, on the main thread.
struct WebPageEvents {
  Callback<> Loaded;
  Callback<std::string> Failed;
  Callback<std::string> Message;
  Callback<Vector2> Clicked;  // the place, from the page's upper left corner, in shares of its size
};

// Shows pages inside the game. Where that isn't possible, use the browser.
class WebViews {
 public:
  virtual ~WebViews() = default;
  virtual bool IsAvailable() const { return false; }
  virtual std::unique_ptr<WebPage> Open(SceneObject&, const WebPageEvents&) { return nullptr; }
};
