// GrabBagModalScript: the closed bag and what stands around it.
#include "gacha/GrabBagModalScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKCashContract.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/rules/Enums.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "factions/headquarters/MerchStoreItemDetails.h"
#include "gacha/BagContents.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagModalScript_r25.h"
#include "gacha/GrabBagModalTileScript.h"
#include "gacha/GrabBagToolTipController_r25.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "pvp/shop/VersusShopBagItem_R36.h"
#include "pvp/shop/VersusShopBagModalTile_R36.h"
#include "store/purchase/CashContractData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/text/ZQXTextMaxWidthSize.h"

using PoolGroup = GrabBagInfo::PoolGroup;
using Type = GrabBagInfo::PoolItemType;

// ---- The bag

void GrabBagModalScript::ShowHead(
    const std::string& name, const std::string& description, const std::string& texture, const std::string& textureOpen)
{
    if (BagImage && !texture.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(texture, BagImage);
    if (BagImageOpen && !textureOpen.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(textureOpen, BagImageOpen);
    Write(OfferName, ZQXLocalization::Get(name));
    Write(DescriptionText, ZQXLocalization::Get(description));
}

void GrabBagModalScript::ShowBag()
{
    const Ptr<GrabBagData> row = Row();
    if (toolTipInfo) toolTipInfo->Populate(row->GetDropRateByLeague(PlayerInfoScript::League().CurrentLeagueLevel()));
    ShowHead(row->DisplayName, row->Description, row->BagTexture, row->BagTextureOpen);
    ShowTagline(*row);

    mGrabBagPools = mGrabBag->GeneratePool();
    const bool showsOdds = MiscParams::Instance().GrabBagOddsTurnOn && grabBagModalScriptR25Controller;
    Switch(TileRootR25, showsOdds);
    Switch(TileRoot, !showsOdds);
    if (showsOdds) grabBagModalScriptR25Controller->Populate(mGrabBag, mGrabBagPools);
    else if (TileRoot && TilePrefab) MakeContentTiles();
}

void GrabBagModalScript::ShowVersusItem()
{
    Switch(Tagline, false);
    const Ptr<VersusBagItemData> row = mShopItemData->ShopItemData();
    if (!row) return;
    ShowHead(row->DisplayName, row->Description, row->BagTexture, row->BagTextureOpen);
    Switch(TileRoot, true);
    if (!rewardTile) return;
    for (const Ptr<RewardEntry>& reward : row->Items)
        Instantiate(rewardTile, TileRoot)->GetComponent<VersusShopBagModalTile_R36>()->Populate(reward);
}

void GrabBagModalScript::ShowTagline(const GrabBagData& row)
{
    const Ptr<LKCashContract>& contract = PlayerInfoScript::Player().CashContract;
    if (mMode == GrabBagMode::CashContractBag && contract && contract->data) {
        const int number = contract->BagCountAlreadyClaimed + 1, total = contract->data->RewardsSchedule.Count();
        return Write(Tagline, ZQXLocalization::Fill("!!CASHCONTRACT_BAG_OPEN_COUNT", number, total));
    }
    std::string text = ZQXLocalization::Fill("!!GRAB_BAG_TAG_LINE_R25", row.PullCountMin, row.PullCountMax);
    if (row.PullCountMin == row.PullCountMax)
        text = ReplaceAll(text, Format("{0} - {0}", row.PullCountMin), std::to_string(row.PullCountMin));
    Write(Tagline, text);
}

// ---- Its contents

void GrabBagModalScript::MakeContentTiles()
{
    ::MakeContentTiles(mGrabBagPools, TilePrefab, TileRoot, Bind(this, &GrabBagModalScript::OnItemClick));
}

void GrabBagModalScript::OnItemClick()
{
    if (mMode == GrabBagMode::Store) hideOnFocusLost = true;
    else if (mMode == GrabBagMode::MissionReward || mMode == GrabBagMode::InfoView) hideOnFocusLost = false;
}

Routine GrabBagModalScript::DisableScrollIfFits()
{
    if (!Scroller || !ScrollArea) co_return;
    Scroller->SetComponentEnabled(true);
    co_await NextFrame(); // until the tiles have their places
    co_await NextFrame();
    RectTransform& list = Scroller->GetObject().GetRectTransform();
    const float room = ScrollArea->GetSize().y;
    if (list.GetSize().y >= room) co_return;
    Scroller->SetComponentEnabled(false);
    list.SetLocalPosition({0, room / 2, 0});
}

// ---- Buttons and counters

void GrabBagModalScript::RefreshDisplay()
{
    Switch(mCurrentCurrencyParent, false);
    switch (mMode) {
    case GrabBagMode::Store: ShowStoreLayout(); break;
    case GrabBagMode::MissionReward: ShowMissionLayout(); break;
    case GrabBagMode::CashContractBag: ShowOpenButton(OpenButton::One); break;
    case GrabBagMode::SubsScheduleReward: ShowSubscriptionLayout(); break;
    // A push begins without buttons and counters, and these modes have none.
    case GrabBagMode::InfoView:
    case GrabBagMode::FactionBonusObjectivePossibleReward:
    case GrabBagMode::VersusBagInfo: break;
    }
    if (IsFreeDailyBag()) {
        m_freeBagTimer.Stop();
        m_freeBagTimer = StartRoutine(IE_UpdateDailyFreeBagUI());
    }
    R23MerchStoreUpdateDisplay();
}

void GrabBagModalScript::ShowStoreLayout()
{
    const bool usesToken = mGrabBag && mGrabBag->useToken();
    Switch(BuyButtonRoot, !usesToken);
    if (usesToken) {
        Switch(TimerObject, false);
        const bool canOpenAll = Balance() > 1 && OpenAllButton && !IsFreeDailyBag(); // free ones are opened one by one
        ShowOpenButton(canOpenAll ? OpenButton::All : OpenButton::One);
        return ShowAvailable(Grouped(Balance()));
    }
    if (!mTimerUpdateRout) mTimerUpdateRout = StartRoutine(DoTimerUpdate());
    ShowOpenButton(OpenButton::None);
    ShowAvailable(Row() ? Format("{0}/{1}", mGrabBag->availableCount(), mGrabBag->maxCount()) : "0");
    if (Row()) ShowPrice(*Row());
}

void GrabBagModalScript::ShowPrice(const GrabBagData& row)
{
    const Ptr<CurrencyData> currency = row.Curency();
    const bool isFree = row.Cost() < 1;
    BuyButtonRoot->SetTag(isFree ? "" : "Costs");
    if (!isFree && currency && mCurrentCurrencyParent) {
        mCurrentCurrencyParent->SetActive(true);
        currency->LoadTextureToImage(mCurrentCurrencyImg);
        Write(mCurrencyPlayerHasLbl, EngineUtils::FormatTruncateLargeNum(double(Balance())));
    }

    const bool isAltCurrency = currency && currency->ID != "HardCurrency";
    Switch(CurrencyIconHard, !isFree && !isAltCurrency);
    Switch(CurrencyIconHardQuick, !isFree && !isAltCurrency);
    Switch(CurrencyIconAlt, !isFree && isAltCurrency);
    Switch(CurrencyIconAltQuick, !isFree && isAltCurrency);
    for (const Ref<Image>& icon : {CurrencyIconAltImage, CurrencyIconAltQuick})
        if (icon && !isFree && isAltCurrency) currency->LoadTextureToImage(icon);
    for (const Ref<ZQXText>& label : {OfferCost, OfferCostQuick}) {
        Write(label, isFree ? ZQXLocalization::Get("!!BUTTON_CLAIM") : Grouped(row.Cost()));
        ZQXTextMaxWidthSize::OnTextChangeUtil(label, 0);
    }
}

void GrabBagModalScript::ShowMissionLayout()
{
    Switch(MissionReward_RootNode, !MissionReward_CanClaim);
    Switch(MissionReward_ClaimButtonRoot, MissionReward_CanClaim);
    int number = 0;
    for (const Ref<SceneObject>& checkmark : MissionReward_ProgressCheckmarks) Switch(checkmark, ++number <= MissionReward_Progress);
}

void GrabBagModalScript::R23MerchStoreUpdateDisplay()
{
    if (mSubMode == GrabBagR23SubMode::None) return Switch(purchaseButton, false);
    if (mSubMode == GrabBagR23SubMode::VersusItemInfo) return ShowVersusPrice();
    mTimerUpdateRout.Stop(); // it would show the timer again
    HideButtons();
    HideCounters();
    if (mSubMode == GrabBagR23SubMode::MerchStoreInfoView) ShowMerchPrice();
    if (mSubMode == GrabBagR23SubMode::MerchStoreAutoOpen) Switch(FindBelow(GetObject(), "Button_Close"), false);
}

// A player who is short of faction credits pays with hard currency.
void GrabBagModalScript::ShowMerchPrice()
{
    const Ref<MerchStoreItemDetails> details = UIManager::Instance()->GetScreen<MerchStoreItemDetails>();
    if (!details || !details->merchItem) return;
    const FactionMerchItemData& item = *details->merchItem;
    const bool isShort = PlayerInfoScript::Player().FactionCredit() < item.PriceInFactionCredits;
    const bool hasNewIcon = MiscParams::Instance().NewExpeditionRewardCurrency;
    Switch(purchaseButton, true);
    Switch(factionCurrencyIcon, !isShort);
    Switch(factionCurrencyIconNew, !isShort && hasNewIcon);
    Switch(factionCurrencyIconOld, !isShort && !hasNewIcon);
    Switch(hardCurrencyIcon, isShort);
    Write(priceValue, Grouped(isShort ? item.AlternateCurrencyPrice : item.PriceInFactionCredits));
}

void GrabBagModalScript::ShowVersusPrice()
{
    for (const Ref<SceneObject>& object : objNeedToHide) Switch(object, false);
    const Ptr<VersusBagItemData> row = mShopItemData ? mShopItemData->ShopItemData() : nullptr;
    if (!row) return;
    const bool canPay = PlayerInfoScript::Resources().VersusCurrency() >= row->Price;
    Write(priceItem, Grouped(row->Price));
    Switch(buyBtn, canPay);
    if (canPay) return;
    Switch(lblCustomDescBottom, true);
    Write(lblCustomDescBottom, ZQXLocalization::Get("!!R36_PVP_VS_SHOP_ITEM_BUY_POPUP_INSUFFICIENT_CURR"));
}

void GrabBagModalScript::ShowAvailable(const std::string& count)
{
    Switch(NumAvailable, true);
    Write(NumAvailable, ZQXLocalization::Fill("!!NUM_AVAILABLE", count));
}

void GrabBagModalScript::ShowOpenButton(OpenButton shown)
{
    Switch(OpenButtonRoot, shown == OpenButton::One);
    Switch(OpenAllButton, shown == OpenButton::All);
}

void GrabBagModalScript::HideButtons()
{
    ShowOpenButton(OpenButton::None);
    Switch(BuyButtonRoot, false);
    Switch(purchaseButton, false);
}

void GrabBagModalScript::HideCounters()
{
    for (const Ref<SceneObject>& object : {MissionReward_RootNode, MissionReward_ClaimButtonRoot, TimerObject}) Switch(object, false);
    Switch(NumAvailable, false);
}

void GrabBagModalScript::OnClickCurrentCurrenyParent()
{
    const Ptr<CurrencyData> currency = Row() ? Row()->Curency() : nullptr;
    if (!currency) return;
    const std::string total =
        ZQXLocalization::Fill("!!TOTAL_CURRENCY", currency->CurrencyName(), ZQXLocalization::GetFormattedNumber(Balance()));
    UIToolTipController::Instance()->Show(mCurrencyPlayerHasLbl->GetTransform().GetPosition(),
        {.tailDirection = UIToolTipController::TailDirection::Up}, total + "\n" + ZQXLocalization::Get(currency->Description));
}
