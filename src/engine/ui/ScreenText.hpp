#pragma once

#include <string>

class SceneObject;

// What is on show, as a person would read it from back to front: one line for each thing to be seen or touched, under
// the objects that hold it.
//
//   ShopPopup
//     title "Shop"
//     buyButton button off
//       price "1,200"
std::string ScreenText();
std::string ScreenText(const SceneObject& object);
