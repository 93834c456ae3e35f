#include "superstars/stage/FrontEndWrestlerController.h"

#include "battle/rules/Enums.h"
#include "engine/core/NotBuilt.h"
#include "engine/render/Camera.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/stage/FrontEndWrestlerLoader.h"

DESCRIBE(FrontEndWrestlerController) {}

Ref<FrontEndWrestlerController> FrontEndWrestlerController::Instance()
{
    const Ref<FrontEndWrestlerLoader> loader = FrontEndWrestlerLoader::Instance();
    return loader ? loader->FrontEndWrestlerController() : nullptr;
}

void FrontEndWrestlerController::OnFirstFrame() {}

Routine FrontEndWrestlerController::SpawnWrestlerModel(Ptr<WrestlerItem> wrestler, int n)
{
    NOT_BUILT();
    mLoadedWrestlers[size_t(n)] = wrestler;
    co_return;
}

void FrontEndWrestlerController::UnloadWrestlerModel(int n)
{
    NOT_BUILT();
    mLoadedWrestlers[size_t(n)] = nullptr;
}

Ref<SceneObject> FrontEndWrestlerController::GetLoadedModel(int) const
{
    NOT_BUILT();
    return nullptr;
}

Ref<SceneObject> FrontEndWrestlerController::GetLoadedModel(PlayerType player) const { return GetLoadedModel(int(player)); }

Ptr<WrestlerItem> FrontEndWrestlerController::GetLoadedWrestlerItem(int index) const
{
    return index >= 0 && index < kSlots ? mLoadedWrestlers[size_t(index)] : nullptr;
}

std::string FrontEndWrestlerController::currentClass() const
{
    NOT_BUILT();
    return {};
}

void FrontEndWrestlerController::SwitchWrestlerCam(WrestlerCamMode mode)
{
    NOT_BUILT();
    rosterCamEnabled = mode == WrestlerCamMode::FaceSide;
}

Color FrontEndWrestlerController::ClassColorAssign(std::string_view) const
{
    NOT_BUILT();
    return {0, 0, 0, 0};
}

Ref<SceneObject> FrontEndWrestlerController::GetBurningPoster(int)
{
    NOT_BUILT();
    return nullptr;
}

Routine FrontEndWrestlerController::WrestlerRotationReset(int)
{
    NOT_BUILT();
    co_return;
}

bool FrontEndWrestlerController::LoadRosterEnvironment(const std::string&, bool)
{
    NOT_BUILT();
    return false;
}

void FrontEndWrestlerController::DisplayFrontEndWrestler(bool) { NOT_BUILT(); }
void FrontEndWrestlerController::HideWrestlerInSSHub() { NOT_BUILT(); }
void FrontEndWrestlerController::ShowWrestlerInSSHub() { NOT_BUILT(); }
void FrontEndWrestlerController::CameraShake(const Ref<Camera>&, float, float) { NOT_BUILT(); }
void FrontEndWrestlerController::LoadEraRosterEnvironment(const WrestlerItem&) { NOT_BUILT(); }
void FrontEndWrestlerController::LoadLockerRoom() { NOT_BUILT(); }
void FrontEndWrestlerController::PlayWrestlerAnim(const std::string&, int) { NOT_BUILT(); }
void FrontEndWrestlerController::PlayBattleStartAnimForAll() { NOT_BUILT(); }
void FrontEndWrestlerController::FrontEndLightAnim() { NOT_BUILT(); }
void FrontEndWrestlerController::PlayWrestlerFuseEvoAnim(const std::string&, int) { NOT_BUILT(); }
void FrontEndWrestlerController::StopWrestlerAnimFromEvoEnhanceSequence(EvoSequenceMode, int) { NOT_BUILT(); }
void FrontEndWrestlerController::HideUnhideProp(bool, int) { NOT_BUILT(); }
void FrontEndWrestlerController::TriggerBurning(const Ref<SceneObject>&, int) { NOT_BUILT(); }
void FrontEndWrestlerController::ForceEndBurningPoster(const Ref<SceneObject>&, int) { NOT_BUILT(); }
void FrontEndWrestlerController::FuseEvoVFXLowRes(const Ref<SceneObject>&, std::string_view) { NOT_BUILT(); }
void FrontEndWrestlerController::EnableCloth(bool, const Ref<SceneObject>&) { NOT_BUILT(); }
void FrontEndWrestlerController::ForceStart() { NOT_BUILT(); }
