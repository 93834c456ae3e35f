#include "gacha/opening/LargeLootLook.h"

#include "engine/ui/Image.h"
#include "gacha/opening/GachaSequenceController.h"

DESCRIBE(LargeLootLook)
{
    FIELDS(color)
    FIELD(sprite).Optional();
}

void LargeLootLook::OnCreated()
{
    const Ref<GachaSequenceController> room = GachaSequenceController::Instance();
    const Ref<Image> image = GetComponent<Image>();
    if (!room || !room->isLargeLoot || !image) return;
    if (sprite) image->SetSprite(sprite);
    image->SetColor(color);
}
