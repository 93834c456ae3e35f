#include "gacha/results/GachaBonusItemsController.h"

#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/GachaSequenceLoader.h"

DESCRIBE(GachaBonusItemsController) { TEMPLATE("Prefabs/frontEnd_gacha_bonus_items"); }

void GachaBonusItemsController::OnClickClaim()
{
    if (IsClosing()) return;
    PromoCodeRewardUIController::OnClickClaim();
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->ShowGachaResultScreen();
}

void GachaBonusItemsController::MenuHideFunc()
{
    if (GachaSequenceLoader::HasInstance()) GachaSequenceLoader::Instance()->GachaMode = GachaModeEnum::None;
    PromoCodeRewardUIController::MenuHideFunc();
}
