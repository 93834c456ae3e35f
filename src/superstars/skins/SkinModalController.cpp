#include "superstars/skins/SkinModalController.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/RosterSkinSelectTileScript.h"
#include "ui/popups/PopupFrameController.h"
#include "ui/TemplateParts.h"

DESCRIBE(SkinModalController)
{
    TEMPLATE("Prefabs/frontEnd_skin_modal");
    FIELDS(SkinIcon, val_WrestlerName, val_WrestlerTagline, val_SkinDesc)
}

Routine SkinModalController::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto wrestler = info->Get<Ptr<WrestlerItem>>(KEY_WRESTLER);
    const auto visual = info->Get<Ptr<SkinVisualData>>(KEY_SKIN_VISUAL);
    popupFrame->ConfigureStyle(/*isMetal=*/false);
    popupFrame->ChangeTitleText(std::string(visual->SkinNameUnlocalized()));
    skinIconLoadId = ZQXResourceManager::LoadOnDemandLooseTextureToImage(visual->SkinIcon(), SkinIcon);

    val_WrestlerName->SetText(wrestler->Form->Name());
    val_WrestlerTagline->SetText(wrestler->Form->Title());
    if (!wrestler->InnateCards.empty()) val_WrestlerTagline->SetColor(wrestler->InnateCards[0]->Form->GetGemColorForText());
    val_SkinDesc->SetText(ZQXLocalization::Get(info->TryGet<std::string>(KEY_SKIN_DESC)));
    Switch(val_SkinDesc, !val_SkinDesc->GetText().empty());

    const Mode mode = info->TryGet<Mode>(KEY_MODE);
    const auto tile = info->TryGet<Ref<RosterSkinSelectTileScript>>(KEY_SKIN_SELECT_TILE);
    Switch(popupFrame->buttonPurchase, mode == Mode::Purchase);
    Switch(popupFrame->buttonOK, mode == Mode::Loot);
    if (mode == Mode::Purchase) {
        popupFrame->PopulatePurchaseButton(ZQXLocalization::Get("!!BUTTON_UNLOCK"), info->TryGet<std::string>(KEY_SKIN_COST),
            info->TryGet<std::string>(KEY_SKIN_CURRENCY_ICON));
        if (tile) popupFrame->onClickPurchase = Bind(&*tile, &RosterSkinSelectTileScript::OnClickUnlockConfirmed);
    } else if (mode == Mode::Loot) {
        popupFrame->PopulateOkButton(ZQXLocalization::Get("!!BUTTON_FIND_IN_LOOT"));
        if (tile) popupFrame->onClickOK = Bind(&*tile, &RosterSkinSelectTileScript::OnClickLootConfirmed);
    }
    co_await PopupContentScreen::PushRoutine(info);
}

Routine SkinModalController::PopRoutine()
{
    ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(skinIconLoadId, 0));
    ZQXResourceManager::RemoveOdlLoadingIcon(SkinIcon);
    co_await PopupContentScreen::PopRoutine();
}

void SkinModalController::PlayShrinkFrameTween()
{
    PreventTweens = true;
    PlayTween(popupFrame->shrinkHidePopupTween);
}
