#pragma once

#include <string>

class SceneObject;

// What is on show, as a person would read it from back to front: one line for each thing to be seen or touched, under
// the objects that hold it. An object that comes and goes, such as a mark, is there by its name.
//
//   ShopPopup
//     title "Shop"
//     buyButton button off
//       price "1,200"
std::string ScreenText();
std::string ScreenText(const SceneObject& object);
