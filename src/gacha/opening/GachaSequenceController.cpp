#include "gacha/opening/GachaSequenceController.h"

#include "engine/core/NotBuilt.h"
#include "engine/render/Camera.h"
#include "gacha/opening/GachaSequenceLoader.h"

DESCRIBE(GachaSequenceController) {}

Ref<GachaSequenceController> GachaSequenceController::Instance()
{
    const Ref<GachaSequenceLoader>& loader = GachaSequenceLoader::Instance();
    return loader ? loader->Controller() : nullptr;
}

void GachaSequenceController::Show(const List<Ptr<RewardEntry>>&, int64_t, const Ptr<GachaEventStatus>&, const Ptr<ButtonSet>&)
{
    NOT_BUILT();
}

void GachaSequenceController::ShowGachaResultScreen() { NOT_BUILT(); }
void GachaSequenceController::ShowGachaBonusItemsScreen(const List<Ptr<RewardEntry>>&) { NOT_BUILT(); }
void GachaSequenceController::BackToLoot() { NOT_BUILT(); }
void GachaSequenceController::ActiveGachaPanels(bool) { NOT_BUILT(); }

Routine GachaSequenceController::RestoreMusicVolume(float)
{
    NOT_BUILT();
    co_return;
}

void GachaSequenceController::UpdateGachaSceneCam() { NOT_BUILT(); }
void GachaSequenceController::SetCardBoxTexture() { NOT_BUILT(); }
bool GachaSequenceController::IsSequenceActive() const { return RayCastTargetCam && RayCastTargetCam->IsComponentEnabled(); }
void GachaSequenceController::OpenBackstage() { NOT_BUILT(); }
void GachaSequenceController::CloseBackstage() { NOT_BUILT(); }

void GachaSequenceController::ShardExplosion(int, const Ptr<RewardEntry>&, Callback<> done)
{
    NOT_BUILT();
    if (done) done();
}

void GachaSequenceController::HandleLoadTextureCallback(const Ptr<Texture>&) { NOT_BUILT(); }
void GachaSequenceController::OnTapBox() { NOT_BUILT(); }
