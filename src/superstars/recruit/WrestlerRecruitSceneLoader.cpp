#include "superstars/recruit/WrestlerRecruitSceneLoader.h"

#include "app/startup/ICWaitIndicator.h"
#include "core/OptionalFields.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Canvas.h"
#include "superstars/recruit/WrestlerRecruitSequenceController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"

DESCRIBE(WrestlerRecruitSceneLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(UICameraFromScene)
}

void WrestlerRecruitSceneLoader::Reveal(const Ptr<PosterData>& poster, bool isTriggerFromOpenGacha, Completion<> done)
{
    const Ref<WrestlerRecruitSceneLoader>& loader = Instance();
    if (!loader || !poster || !poster->WrestlerToRecruit()) return; // the dropped completion runs by itself
    // During the first steps a draw does not recruit by itself. Who was celebrated then joins the roster without a second entrance.
    const std::string celebrated = "Celebrated_" + std::string(poster->WrestlerToRecruit()->GroupID());
    if (isTriggerFromOpenGacha && !TutorialController::IsFTUEComplete()) Preferences::SetInt(celebrated, 1);
    if (!isTriggerFromOpenGacha && Preferences::Has(celebrated)) return Preferences::Delete(celebrated);
    loader->StartRoutine(loader->Begin(poster, isTriggerFromOpenGacha, std::move(done)));
}

Routine WrestlerRecruitSceneLoader::Begin(Ptr<PosterData> poster, bool isTriggerFromOpenGacha, Completion<> done)
{
    if (!RecruitStartSound) RecruitStartSound = Resources::Load<AudioClip>("Sounds/Rise");
    PlaySound(RecruitStartSound);
    {
        const ICWaitIndicator::Hold ring;
        const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
        if (const Ptr<SSGroupData>& group = recruit->SSGroup())
            co_await recruit->LoadCharacterAssetBundleRoutine(group->DefaultSkinVisualID());
        co_await recruit->LoadRosterAssetBundleRoutine();
    }
    const Ref<WrestlerRecruitSequenceController> sequence = GetController();
    if (!sequence) co_return;
    sequence->Populate(poster, isTriggerFromOpenGacha, std::move(done));
    sequence->FinishPopulate();
}

Ref<WrestlerRecruitSequenceController> WrestlerRecruitSceneLoader::GetController()
{
    if (theController) return theController;
    const Ref<SceneObject> source = Template::Load(templateName);
    const Ref<SceneObject> stage = source ? Instantiate(source, &GetObject()) : nullptr;
    if (!stage) return nullptr;
    if (const Ref<Canvas> canvas = stage->GetComponentBelow<Canvas>(); canvas && UICameraFromScene) canvas->SetCamera(UICameraFromScene);
    theController = stage->GetComponent<WrestlerRecruitSequenceController>();
    return theController;
}

void WrestlerRecruitSceneLoader::DestroyController()
{
    if (theController) DestroySoon(&theController->GetObject());
    theController = nullptr;
}
