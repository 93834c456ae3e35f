#include "app/home/SidebarContractButton.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/profile/LKCashContract.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "store/purchase/CashContractData.h"

DESCRIBE(SidebarContractButton) { BUTTONS(OnClick) }

void SidebarContractButton::Refresh()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<LKCashContract>& bought = player.CashContract;
    const Ptr<ContractOffer> offer = player.ValidCashContractOffers->FindAnyValidOffer();
    Ptr<CashContractData> contract;
    if (bought && !bought->IsContractFinished()) contract = bought->data;
    else if (offer) contract = offer->contractData;
    if (ButtonParent) ButtonParent->SetActive(bool(contract));
    if (contract) ZQXResourceManager::LoadOnDemandLooseTextureToImage(contract->SideBarAttractIcon, icon);
}

void SidebarContractButton::OnClick()
{
    if (MainMenuController::Instance()) MainMenuController::Instance()->OnClickContractBag();
}
