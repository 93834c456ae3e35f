#pragma once
#include "engine/core/Math.h"

class Image;

// Gives an image the shape of its sprite: a wide one the width of the frame, any other its height. Nothing without a sprite.
void FitPicture(Image& image, Vector2 frame);
