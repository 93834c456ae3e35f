#include "battle/board/PZGameCameraUI_R50.h"

#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"

DESCRIBE(PZGameCameraUI_R50)
{
    SCENE("BattleScene_R50");
    FIELDS(copies)
}

void PZGameCameraUI_R50::OnCreated()
{
    Singleton::OnCreated();
    theCamera = GetComponent<Camera>();
}

void PZGameCameraUI_R50::OnFrame()
{
    if (!theCamera) return;
    for (const Ref<Camera>& copy : copies) {
        if (!copy) continue;
        copy->GetTransform().SetLocalPosition(GetTransform().GetLocalPosition());
        copy->GetTransform().SetLocalRotation(GetTransform().GetLocalRotation());
        copy->GetTransform().SetLocalScale(GetTransform().GetLocalScale());
        copy->SetOrthographicSize(theCamera->GetOrthographicSize());
    }
}
