#pragma once

#include "ui/ViewModelContainer.hpp"

// For a popup that speaks for a screen of home. It may be answered when a match has ended home, and the screen's model
// with it: then, and when the screen has been closed, nothing happens.
template <class Model, class Operation>
auto WhileOpen(Operation operation) {
  return [operation] {
    const ViewModelContainer& models = TheModels();
    if (models.IsVisible<Model>()) operation(*models.Resolve<Model>());
  };
}
