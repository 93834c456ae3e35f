#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"

class Image;

enum class FocusGemLook { Plain, ForSubscribers }; // those of superstars for subscribers glow

// The gems of a superstar's first moves, one in each image; images that are left over hide.
void ShowFocusGems(const WrestlerItem& superstar, const List<Ref<Image>>& images, FocusGemLook look = FocusGemLook::Plain);
