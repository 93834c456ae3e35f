#include "ui/effects/TouchEffectController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "gacha/opening/OpenSingleGachaController.h"

DESCRIBE(TouchEffectController)
{
    FIELDS(GachaCamera, TouchEffect)
    FIELD(GachaWrongTapSound).Optional();
}

DESCRIBE(TouchEffectItem) {}

void TouchEffectController::OnFirstFrame()
{
    if (GachaCamera) distance = Distance(GachaCamera->GetTransform().GetPosition(), GetTransform().GetPosition());
}

void TouchEffectController::OnFrame()
{
    const Ref<GachaSequenceLoader>& sequence = GachaSequenceLoader::Instance();
    if (!sequence || sequence->GachaMode != GachaModeEnum::Gacha || !GachaCamera || !GachaCamera->IsComponentEnabled()) return;
    const Touch* touch = Input::FindTouch(0);
    if (!touch || touch->phase != TouchPhase::Began) return;
    if (TouchEffect) {
        Ref<SceneObject> effect = Instantiate(TouchEffect, {}, GetTransform().GetRotation());
        effect->SetParent(&GetObject(), Keep::World);
        effect->GetTransform().SetLocalPosition(GachaCamera->ScreenToWorld({touch->position.x, touch->position.y, distance}));
    }
    const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance();
    if (opening && !opening->IsGachaTapping && ZQXSoundPlayer::Instance()) ZQXSoundPlayer::Instance()->PlayOneShot(GachaWrongTapSound);
}

void TouchEffectItem::OnFirstFrame() { DestroySoon(&GetObject(), 0.3f); }
