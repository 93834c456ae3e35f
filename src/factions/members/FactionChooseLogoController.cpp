#include "factions/members/FactionChooseLogoController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "items/CurrencyData.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionLogoTileController)
{
    FIELDS(logoImage, selected)
    OPTIONAL_FIELDS(lock)
    BUTTONS(OnClickTile)
}
DESCRIBE(FactionChooseLogoController)
{
    TEMPLATE("Prefabs/frontEnd_allianceChooseLogo");
    FIELDS(logoName, logoImage, lockedText, tileParent, tileTemplate, buyButton, useButton, costLabel, currencyIcon)
    OPTIONAL_FIELDS(clickSound)
    BUTTONS(OnClickBuy, OnClickConfirm)
}

// ---- A tile

void FactionLogoTileController::Populate(const Ptr<AllianceLogoData>& logo, const Ref<FactionChooseLogoController>& chooser)
{
    logoData = logo;
    m_chooser = chooser;
    logoImage->SetSprite(AllianceLogoDataManager::GetSprite(logo));
    Switch(lock, !logo->IsUnlocked());
    SetSelected(false);
}
void FactionLogoTileController::SetSelected(bool isSelected) { Switch(selected, isSelected); }
void FactionLogoTileController::OnClickTile()
{
    if (m_chooser) m_chooser->Select(this);
}

// ---- The choice

Routine FactionChooseLogoController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_picked = info->Get<Ptr<AllianceLogoData>>("logoData");
    OnSelectLogo = info->TryGet<Callback<const Ptr<AllianceLogoData>&>>("chooseLogoCallback");
    selectedTile = nullptr;
    Empty(tileParent);
    List<Ptr<AllianceLogoData>> logos = AllianceLogoDataManager::Instance().GetDatabase();
    StableSort(logos, [](const Ptr<AllianceLogoData>& a, const Ptr<AllianceLogoData>& b) { return a->Index < b->Index; });
    for (const Ptr<AllianceLogoData>& logo : logos) {
        const Ref<FactionLogoTileController> tile = Instantiate(tileTemplate, tileParent)->GetComponent<FactionLogoTileController>();
        tile->Populate(logo, this);
        if (m_picked && logo->ID == m_picked->ID) selectedTile = tile;
    }
    if (selectedTile) selectedTile->SetSelected(true);
    ShowPicked();
    AllianceManager::Instance()->ForceNextUpdate();
    co_await UIScreen::PushRoutine(info);
}

void FactionChooseLogoController::Select(const Ref<FactionLogoTileController>& tile)
{
    if (tile == selectedTile) return;
    if (selectedTile) selectedTile->SetSelected(false);
    selectedTile = tile;
    tile->SetSelected(true);
    m_picked = tile->GetLogo();
    ShowPicked();
    PlaySound(clickSound);
}

void FactionChooseLogoController::ShowPicked()
{
    const AllianceData& faction = *AllianceManager::Instance()->PlayerAlliance;
    const bool isUnlocked = m_picked && m_picked->IsUnlocked();
    const bool isForSale = isUnlocked && !faction.IsLogoAvailable(m_picked->ID, m_picked->Filename);
    Write(logoName, m_picked ? ZQXLocalization::Get(m_picked->Name) : "");
    if (m_picked) logoImage->SetSprite(AllianceLogoDataManager::GetSprite(m_picked));
    const std::string why = m_picked && !isUnlocked ? std::string(Trim(m_picked->GetRequirements())) : "";
    Write(lockedText, why);
    Switch(lockedText, !why.empty());
    Switch(useButton, !isForSale);
    Switch(buyButton, isForSale);
    useButton->SetInteractable(isUnlocked);
    if (!isForSale) return;
    Write(costLabel, ZQXLocalization::GetFormattedNumber(m_picked->CostAmount));
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(m_picked->CostCurrency->IconTexture, currencyIcon);
}

void FactionChooseLogoController::OnClickConfirm()
{
    if (!m_picked) return;
    OnSelectLogo(m_picked);
    CloseScreen();
}

// ---- Buying

void FactionChooseLogoController::OnClickBuy()
{
    if (!m_picked || !m_picked->CostCurrency) return;
    const CurrencyData& currency = *m_picked->CostCurrency;
    if (PlayerInfoScript::Resources().GetCurrencyAmount(currency.ID) >= m_picked->CostAmount)
        return void(SimplePopupController::Instance()->ShowPurchasePrompt(ZQXLocalization::Get(m_picked->Name),
            ZQXLocalization::Fill(
                "!!FACTION_LOGO_CONFIRM", ZQXLocalization::GetFormattedNumber(m_picked->CostAmount), currency.CurrencyName()),
            Bind(this, &FactionChooseLogoController::Purchase), ZQXLocalization::Get("!!FACTION_EMBLEM_BUY"),
            ZQXLocalization::Get("!!BUTTON_CANCEL")));
    if (currency.ID == "HardCurrency")
        return LKIAPManager::ShowNotEnoughCurrency(currency.ID, Bind(this, &FactionChooseLogoController::Purchase));
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::FillTag("!!FACTION_LOGO_NOT_ENOUGH_CURRENCY", "<currency>", currency.CurrencyName()), "");
}

void FactionChooseLogoController::Purchase()
{
    const auto bought = Bind(this, [logo = m_picked](FactionChooseLogoController& self, bool succeeded, const Value&) {
        if (!succeeded) return;
        AllianceManager::Instance()->PlayerAlliance->AddLogoAsPurchased(logo->ID);
        if (logo == self.m_picked) self.OnClickConfirm();
    });
    Multiplayer::ExecuteWithBlocking(Multiplayer::SyndicatePurchaseLogo(m_picked->ID, bought));
}
