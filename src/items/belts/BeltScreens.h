#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

#include <string>
#include <string_view>

class Button;
class Image;
class RectTransform;
class SceneObject;
class Sprite;

// What the screens of belts and runes share.

// What leads nowhere looks so, and says why when it is tapped.
void SetLook(const Ref<Button>& button, bool looksEnabled);
// Without one the image is hidden.
void ShowPicture(const std::string& path, const Ref<Image>& image);
void ShowPicture(const Ptr<Sprite>& sprite, const Ref<Image>& image);
// Lists keep rows ready beyond their frame: only what stands within it has been before the player's eyes.
bool IsInView(const SceneObject& tile, const RectTransform& frame);
