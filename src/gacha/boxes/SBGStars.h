#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class Image;
class InventoryItem;
class Sprite;
class ZQXText;

// The stars of a superstar on the pictures of a social box.
struct SBGStars {
    Ref<SceneObject> row;
    const List<Ref<Image>>& stars;
    Ptr<Sprite> bronze, silver, gold, empty;
    Ref<Image> numbered = nullptr; // for more than five
    Ref<ZQXText> number = nullptr;

    void Show(const InventoryItem& item, bool isHidden) const;
};
