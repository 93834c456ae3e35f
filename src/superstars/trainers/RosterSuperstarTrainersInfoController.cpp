#include "superstars/trainers/RosterSuperstarTrainersInfoController.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "superstars/rows/SSGroupData.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialObject.h"

DESCRIBE(RosterSuperstarTrainersInfoController)
{
    TEMPLATE("Prefabs/frontEnd_ss_trainers_info");
    FIELDS(voskarImage, superstarGroup)
    BUTTONS(Back)
}

void RosterSuperstarTrainersInfoController::Setup()
{
    if (const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(superstarGroup))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(std::string(group->PortraitTextureBig()), voskarImage);
}

void RosterSuperstarTrainersInfoController::OnFrame()
{
    if (!Input::WasPressed(Key::Escape)) return;
    const Ref<TutorialObject> target = GetComponentBelow<TutorialObject>();
    if (!target || !target->IsComponentEnabled()) return;
    if (const Ref<AudioSource> sound = GetComponentBelow<AudioSource>()) sound->Play();
    CloseScreen();
    if (TutorialController::HasInstance()) TutorialController::Instance()->OnEventEntered(&target->GetObject());
}
