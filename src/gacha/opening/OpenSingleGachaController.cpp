#include "gacha/opening/OpenSingleGachaController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(OpenSingleGachaController) {}

void OpenSingleGachaController::Populate(const List<Ptr<RewardEntry>>&, const RewardItem&, const Ref<SceneObject>&, Vector3, OpenGachaMode)
{
    NOT_BUILT();
}

void OpenSingleGachaController::OnButtonSkipClick() { NOT_BUILT(); }
void OpenSingleGachaController::OnButtonOKClick() { NOT_BUILT(); }
void OpenSingleGachaController::DisableSingleGacha() { NOT_BUILT(); }
void OpenSingleGachaController::DisableOnlyCardPackageEffect() { NOT_BUILT(); }
void OpenSingleGachaController::HideCamera() { NOT_BUILT(); }
