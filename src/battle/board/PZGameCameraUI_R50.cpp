#include "battle/board/PZGameCameraUI_R50.h"

#include "battle/fight/WrestlerFightCamera.h"
#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(PZGameCameraUI_R50)
{
    SCENE("BattleScene_R50");
    FIELDS(window)
    OPTIONAL_FIELDS(copies)
}

void PZGameCameraUI_R50::OnCreated()
{
    Singleton::OnCreated();
    theCamera = GetComponent<Camera>();
    if (window) m_height = window->GetSize().y;
}

void PZGameCameraUI_R50::OnFrame()
{
    GiveWayToTheFight();
    if (!theCamera) return;
    for (const Ref<Camera>& copy : copies) {
        if (!copy) continue;
        copy->GetTransform().SetLocalPosition(GetTransform().GetLocalPosition());
        copy->GetTransform().SetLocalRotation(GetTransform().GetLocalRotation());
        copy->GetTransform().SetLocalScale(GetTransform().GetLocalScale());
        copy->SetOrthographicSize(theCamera->GetOrthographicSize());
    }
}

// The picture of the fight grows down over the board when somebody enters or has won.
void PZGameCameraUI_R50::GiveWayToTheFight()
{
    const Ref<WrestlerFightCamera> fight = WrestlerFightCamera::Instance();
    const Ref<SceneObject> canvas = window ? window->GetObject().GetParent() : nullptr;
    if (!fight || !fight->FightCam || !canvas) return;
    const float below = fight->FightCam->GetViewport().y * canvas->GetRectTransform().GetSize().y;
    const float height = std::min(m_height, below);
    if (height != window->GetSize().y) window->SetHeight(height);
}
