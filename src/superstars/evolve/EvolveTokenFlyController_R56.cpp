#include "superstars/evolve/EvolveTokenFlyController_R56.h"

#include "app/profile/inventory/InventoryTileScript.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "ui/TemplateParts.h"

DESCRIBE(EvolveTokenFlyController_R56) { FIELDS(animator, tokenRoot, tokenIcon, shardFrame) }
DESCRIBE(EvolveTokenFlyAnimSmb) {}

void EvolveTokenFlyController_R56::Setup(const Ref<InventoryTileScript>& tile)
{
    if (!tile) return;
    if (tokenIcon && tile->ItemImage) tokenIcon->SetSprite(tile->ItemImage->GetSprite());
    const bool isShard = tile->isShardActive();
    Switch(shardFrame, isShard);
    if (isShard && tokenRoot) tokenRoot->SetSize({500, 635});
}

void EvolveTokenFlyController_R56::Fly(bool turnLeft)
{
    if (animator) animator->SetTrigger(turnLeft ? "FlyLeft" : "FlyRight");
}

void EvolveTokenFlyAnimSmb::OnStateExit(Animator& animator, const StateInfo&, int)
{
    const Ref<EvolveTokenFlyController_R56> card = animator.GetComponentAbove<EvolveTokenFlyController_R56>();
    const Ref<EvoSequenceController> sequence = card ? EvoSequenceController::Instance() : nullptr;
    if (!sequence) return;
    card->GetObject().SetActive(false);
    sequence->DestroyFlyFx(&card->GetObject());
}
