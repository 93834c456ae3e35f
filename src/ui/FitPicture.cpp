#include "ui/FitPicture.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

void FitPicture(Image& image, Vector2 frame)
{
    if (!image.GetShownSprite()) return;
    const Vector2 picture = image.GetShownSprite()->GetRect().Size();
    if (picture.x > picture.y) image.GetRectTransform().SetSize({frame.x, frame.x * picture.y / picture.x});
    else if (picture.y > 0) image.GetRectTransform().SetSize({frame.y * picture.x / picture.y, frame.y});
}
