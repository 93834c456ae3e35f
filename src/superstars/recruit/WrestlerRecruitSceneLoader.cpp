#include "superstars/recruit/WrestlerRecruitSceneLoader.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/NotBuilt.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "superstars/recruit/WrestlerRecruitSequenceController.h"
#include "superstars/rows/PosterData.h"

DESCRIBE(WrestlerRecruitSceneLoader) { SCENE("FrontEndScene"); }

void WrestlerRecruitSceneLoader::Reveal(const Ptr<PosterData>&, bool, Callback<> done)
{
    NOT_BUILT();
    done();
}

Ref<WrestlerRecruitSequenceController> WrestlerRecruitSceneLoader::GetController()
{
    NOT_BUILT();
    if (!theController) theController = &GetObject().AddComponent<WrestlerRecruitSequenceController>();
    return theController;
}

void WrestlerRecruitSceneLoader::DestroyController()
{
    if (theController) DestroySoon(theController);
    theController = nullptr;
}
