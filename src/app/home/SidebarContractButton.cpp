#include "app/home/SidebarContractButton.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/profile/LKCashContract.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/ui/Image.h"
#include "store/CashContractData.h"

DESCRIBE(SidebarContractButton) { BUTTONS(OnClick) }

void SidebarContractButton::Refresh()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<LKCashContract>& bought = player.CashContract;
    const Ptr<ContractOffer> offer = player.ValidCashContractOffers->FindAnyValidOffer();
    const Ptr<CashContractData> contract = bought && !bought->IsContractFinished() ? bought->data : offer ? offer->contractData : nullptr;
    if (ButtonParent) ButtonParent->SetActive(bool(contract));
    if (contract) ZQXResourceManager::LoadOnDemandLooseTextureToImage(contract->SideBarAttractIcon, icon);
}

void SidebarContractButton::OnClick()
{
    if (MainMenuController::Instance()) MainMenuController::Instance()->OnClickContractBag();
}
