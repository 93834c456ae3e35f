#pragma once
#include "engine/core/Ref.h"

class Component;
class Image;

// A few copies of an icon fly in arcs to where they count. It takes a second.
void FlyIcons(const Ref<Image>& icon, const Ref<Component>& target);
