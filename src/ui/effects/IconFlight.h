#pragma once
#include "engine/core/Ref.h"

class Component;
class Image;

// A few copies of an icon fly in arcs to where they count; without such a place, up and out of the screen. It takes a second.
void FlyIcons(const Ref<Image>& icon, const Ref<Component>& target = nullptr);
