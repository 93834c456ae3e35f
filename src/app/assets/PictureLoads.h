#pragma once
#include "engine/core/Ref.h"

class Image;

// A picture that is still on its way to this image won't come: it would switch on what its owner has hidden since.
void ForgetPicture(const Ref<Image>& image);
