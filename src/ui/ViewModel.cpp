/*
 * Holds the base view model's few members that are not inline.
 */
#include "ui/ViewModel.hpp"

ViewModel::ViewModel() = default;
ViewModel::~ViewModel() = default;

void ViewModel::SetVisible(bool value) { visible = value; }
