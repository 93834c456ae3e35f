#include "superstars/skins/SkinUpsellController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "superstars/hub/RewardRedirectList.h"
#include "ui/popups/PopupFrameController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(SkinUpsellController)
{
    TEMPLATE("Prefabs/frontEnd_skin_upsell");
    FIELDS(maskIcon, haveAmount, costAmount, descriptionText, redirectList)
}

void SkinUpsellController::ShowUpsell(int cost, bool isPremium)
{
    UIManager::Instance()->QueuePush("frontEnd_skin_upsell", New<ScreenInfo>(ScreenInfo{{"cost", cost}, {"isPremium", isPremium}}));
}

Routine SkinUpsellController::PushRoutine(Ptr<ScreenInfo> info)
{
    popupFrame->ConfigureStyle(/*isMetal=*/false);
    popupFrame->ChangeTitleText("!!SKINS_UPSELL_TITLE");
    const std::string id = info->Get<bool>("isPremium") ? "SkinShardPremium" : "SkinShardToken";
    costAmount->SetText(Format("{0}", info->Get<int>("cost")));
    haveAmount->SetText(Format("{0}", PlayerInfoScript::Resources().GetCurrencyAmount(id)));
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id, true)) {
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, maskIcon);
        descriptionText->SetText(ZQXLocalization::Get(currency->Description));
    }
    const int sources = redirectList->Populate(id, 530, nullptr, false, false, false);
    Switch(popupFrame->EmptyLabel, sources == 0);
    co_await PopupContentScreen::PushRoutine(info);
}
