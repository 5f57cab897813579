/*
 * Lets the camera draw into a screen-sized texture that the raw image shows.
 */
#include "ui/UiLockIconViwer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Texture.hpp"

COMPONENT(UiLockIconViwer)

void UiLockIconViwer::OnWake() { rawImage->Texture = camera->Target = Texture::OfScreenSize("lock icon"); }
