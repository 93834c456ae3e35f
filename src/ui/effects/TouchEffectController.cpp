#include "ui/effects/TouchEffectController.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "gacha/opening/OpenSingleGachaController.h"
#include "ui/PlaySound.h"

DESCRIBE(TouchEffectController)
{
    FIELDS(GachaCamera, TouchEffect)
    OPTIONAL_FIELDS(GachaWrongTapSound)
}

DESCRIBE(TouchEffectItem) {}

void TouchEffectController::OnFirstFrame()
{
    if (GachaCamera) distance = Distance(GachaCamera->GetTransform().GetPosition(), GetTransform().GetPosition());
}

static bool IsOnButton(Vector2 point)
{
    const RayHit hit = EventSystem::Current().RayCast(point);
    return hit && hit.object->GetComponentAbove<Button>();
}

void TouchEffectController::OnFrame()
{
    const Ref<GachaSequenceLoader>& sequence = GachaSequenceLoader::Instance();
    if (!sequence || sequence->GachaMode != GachaModeEnum::Gacha || !GachaCamera || !GachaCamera->IsComponentEnabled()) return;
    const Touch* touch = Input::FindTouch(0);
    if (!touch || touch->phase != TouchPhase::Began) return;
    if (TouchEffect) {
        const Ref<SceneObject> effect = Instantiate(TouchEffect, &GetObject());
        const Vector3 place{touch->position.x, touch->position.y, distance};
        if (GetObject().HasRectTransform()) effect->GetTransform().SetPosition({place.x, place.y, 0}); // on a canvas, which is the screen
        else effect->GetTransform().SetLocalPosition(GachaCamera->ScreenToWorld(place));
    }
    const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance();
    if (!opening || opening->IsGachaTapping || IsOnButton(touch->position)) return;
    PlaySound(GachaWrongTapSound);
}

void TouchEffectItem::OnFirstFrame() { DestroySoon(&GetObject(), 0.3f); }
