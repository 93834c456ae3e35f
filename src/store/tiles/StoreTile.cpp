#include "store/tiles/StoreTile.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(StoreTile)
{
    OPTIONAL_FIELDS(BGImage, BGTints)
    BUTTONS(OnClick)
}

void StoreTile::Setup(OnProcess process, int index)
{
    mOnProcess = std::move(process);
    itemIndex = index;
}

void StoreTile::OnClick() { mOnProcess(this); }

void StoreTile::ApplyTint(int index)
{
    if (BGImage && index >= 0 && index < BGTints.Count()) BGImage->SetColor(BGTints[size_t(index)]);
}

void StoreTile::SetSprite(const Ref<Image>& image, const Ptr<Sprite>& sprite) { FitSprite(image, sprite, originalImageSizes); }

void StoreTile::FitSprite(const Ref<Image>& image, const Ptr<Sprite>& sprite, BoxSizes& boxes)
{
    if (!image) return;
    RectTransform& rect = image->GetRectTransform();
    if (!boxes.Contains(image)) boxes.Set(image, rect.GetSize());
    const Vector2 box = *boxes.Find(image);
    image->SetSprite(sprite);
    const Vector2 size = sprite ? sprite->GetRect().Size() : Vector2();
    if (size.x > size.y) rect.SetSize({box.x, box.x * size.y / size.x});
    else if (size.y > 0) rect.SetSize({box.y * size.x / size.y, box.y});
}
