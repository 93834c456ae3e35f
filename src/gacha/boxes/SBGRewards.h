#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

class Image;
class InventoryItem;

// What all screens of social boxes do with a reward.
namespace SBGRewards {
// Through the contents list of the open box, which keeps pictures; elsewhere, as in a faction's chat, by itself.
void LoadPicture(const Ptr<InventoryItem>& item, const Ref<Image>& image, bool isHidden, Callback<> done = nullptr);
// A superstar's poster opens its details, a hidden reward says only that it is one.
void Explain(const InventoryItem& item, const Ref<Image>& picture, bool isHidden);
} // namespace SBGRewards
