#pragma once

#include "engine/Signal.hpp"

// The state and the commands of a screen, without any part of the screen itself.
class IViewModel {
 public:
  virtual ~IViewModel() = default;
  virtual bool Visible() const = 0;
  virtual void SetVisible(bool visible) = 0;
  virtual const Property<bool>& VisibleProperty() const = 0;
  virtual void Dispose() = 0;
};

// The base of every view model. Its screen opens and closes with SetVisible.
class ViewModel : public IViewModel {
 public:
  ViewModel();
  ~ViewModel() override;

  bool Visible() const override { return visible; }
  void SetVisible(bool value) override;
  const Property<bool>& VisibleProperty() const override { return visible; }
  // Ends what it has subscribed to; called when it is unbound.
  void Dispose() override {}

 protected:
  Property<bool> visible;
};
