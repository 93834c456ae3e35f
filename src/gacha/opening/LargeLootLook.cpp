#include "gacha/opening/LargeLootLook.h"

#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "gacha/opening/GachaSequenceController.h"

DESCRIBE(LargeLootLook) { FIELDS(picture, color) }

void LargeLootLook::OnCreated()
{
    const Ref<GachaSequenceController> room = GachaSequenceController::Instance();
    const Ref<Image> image = GetComponent<Image>();
    if (!room || !room->isLargeLoot || !image) return;
    if (!picture.empty()) image->SetSprite(Resources::Load<Sprite>(picture));
    image->SetColor(color);
}
