#pragma once
#include "engine/core/Ptr.h"

class Sprite;

// The same picture, drawn anew for so many pixels on the screen: those are then only copied, which costs least and looks
// sharpest. What is no drawing is answered as it is.
Ptr<Sprite> DrawnFor(const Ptr<Sprite>& picture, int pixels);
// Its shape in white, of the same size.
Ptr<Sprite> SilhouetteFor(const Ptr<Sprite>& picture, int pixels);
