#include "gacha/opening/OpenMultipleGachaController.h"

#include "engine/animation/Animator.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(OpenMultipleGachaController) {}

void OpenMultipleGachaController::Populate(const Ptr<GachaEventStatus>&, const List<Ptr<RewardEntry>>&, OpenGachaMode) { NOT_BUILT(); }
void OpenMultipleGachaController::OnClickSkip() { NOT_BUILT(); }
void OpenMultipleGachaController::OnClickNext() { NOT_BUILT(); }
void OpenMultipleGachaController::OnFinalRevealRewardItem() { NOT_BUILT(); }
void OpenMultipleGachaController::Reset() { NOT_BUILT(); }
