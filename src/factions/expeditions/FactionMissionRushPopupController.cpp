#include "factions/expeditions/FactionMissionRushPopupController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionMissionPopupController.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/expeditions/RushMissionResponeData.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "items/InventoryItem.h"
#include "items/ItemEvents.h"
#include "net/RequestBuilder.h"
#include "store/screen/StorePackOfferPopup.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/text/Grouped.h"

using OutingRush = FactionMissionRushPopupController;

DESCRIBE(FactionMissionRushPopupController)
{
    TEMPLATE("Prefabs/frontEnd_faction_mission_rush_popup");
    FIELDS(MissionTimeLeft, YourRushToken, YourHardCurrency, OneTimeRushTitle, RushTokenButtonTitle, RushTokenAllButtonTitle)
    FIELDS(RushHardCurrencyButtonTitle, RushHardCurrencyAllButtonTitle, rewardIcon, rewardFrame, rewardGlow)
    BUTTONS(DoRushMission, OnClickClose)
}

Routine OutingRush::PushRoutine(Ptr<ScreenInfo> info)
{
    missionRespondData = info->Get<Ptr<FactionMissionResponseData>>("mission_data");
    FactionManager::LoadMissionTypeImageInfo(missionRespondData->missionData(), rewardIcon, rewardGlow, rewardFrame);
    OneTimeRushTitle->SetText(FactionR23Util::BuildSeasonDaysString(RUSH_TIME));
    EverySecond(this, &OutingRush::ShowTimeAndPrices);
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &OutingRush::UpdateCurrecyAndToken);
    Follow(this, ICMultiplayerEvent::onProcessRushFactionMission, &OutingRush::OnRushSuccess);
    Follow(this, missionRespondData->OnMissionComplete, &OutingRush::OnMissionComplete);
    co_await UIScreen::PushRoutine(info);
}

// ---- Prices

int OutingRush::GetPrice(int rushType) const
{
    const MiscParams& settings = MiscParams::Instance();
    const bool isToken = rushType == Token30Min || rushType == TokenAll, isAll = rushType == TokenAll || rushType == HardCurrencyAll;
    const int seconds = isAll ? std::max(missionRespondData->SecondsLeft(), 0) : RUSH_TIME;
    const int each = std::max(isToken ? settings.RushTokenTimeSkipSecs : settings.HardCurrencyTimeSkipSecs, 1);
    return (seconds + each - 1) / each;
}

void OutingRush::ShowTimeAndPrices()
{
    const LKResourceData& own = PlayerInfoScript::Resources();
    MissionTimeLeft->SetText(FactionR23Util::BuildSeasonDaysString(uint32_t(std::max(missionRespondData->SecondsLeft(), 0))));
    YourRushToken->SetText(Grouped(own.FactionRushToken()));
    YourHardCurrency->SetText(Grouped(own.HardCurrency()));
    const bool isFree = FactionPROfficeData::IsToBeTaught() && TutorialController::Instance()->IsBlockActive("FactionR23_PROffice_P2");
    const std::pair<const Ref<Text>&, int> prices[] = {{RushTokenButtonTitle, Token30Min}, {RushHardCurrencyButtonTitle, HardCurrency30Min},
        {RushTokenAllButtonTitle, TokenAll}, {RushHardCurrencyAllButtonTitle, HardCurrencyAll}};
    for (const auto& [label, rushType] : prices)
        label->SetText(isFree ? ZQXLocalization::Get("!!BUTTON_FREE") : Grouped(GetPrice(rushType)));
}

// ---- The rush

void OutingRush::DoRushMission(int rushType)
{
    if (m_isAsked || !UIManager::Instance()->IsIdle() || missionRespondData->SecondsLeft() <= 0) return;
    if (rushType == HardCurrencyAll && FactionPROfficeData::IsToBeTaught()) return missionRespondData->SkipTime();
    const LKResourceData& own = PlayerInfoScript::Resources();
    const int price = GetPrice(rushType);
    if (rushType == Token30Min || rushType == TokenAll) {
        if (own.FactionRushToken() < price) return UIManager::Instance()->QueuePush("frontEnd_faction_mission_rush_message_popup");
    } else if (const int64_t missing = price - own.HardCurrency(); missing > 0)
        return StorePackOfferPopup::ShowCashPackOffer(
            missing, Bind(this, [rushType](OutingRush& self) { self.OnClickBuy(rushType); }), nullptr);
    OnClickBuy(rushType);
}

void OutingRush::OnClickBuy(int rushType)
{
    if (missionRespondData->SecondsLeft() <= 0 || std::exchange(m_isAsked, true)) return;
    const auto answered = Bind(this, [](OutingRush& self, bool, const Value&) { self.m_isAsked = false; });
    Multiplayer::ExecuteWithBlocking(Multiplayer::RushFactionMission(missionRespondData->slot - 1, rushType, answered)->AlsoIfLost());
}

void OutingRush::OnRushSuccess(const RushMissionResponeData& result)
{
    if (!std::exchange(m_isAsked, false)) return;
    missionRespondData->ChangeMissionTimeAndState(result.state, result.time_left);
    ShowTimeAndPrices();
    if (result.state == FactionMissionState::Returned) OnMissionComplete();
}

// The player may stand before an offer of more cash at that moment: then he sees it when he is back.
void OutingRush::OnMissionComplete() { FactionMissionPopupController::LeaveCompleted(); }

// ---- Too few tokens

using RushMessage = FactionMissionRushMessageController;

DESCRIBE(FactionMissionRushMessageController)
{
    TEMPLATE("Prefabs/frontEnd_faction_mission_rush_message_popup");
    FIELDS(bodyText, buttonText)
    BUTTONS(OnClickMerchStore, OnClickClose)
}

// The faction's merchandise does, by themselves or in a bag.
static bool SellsRushTokens()
{
    static constexpr const char* kTokens = "FactionMissionRushToken";
    const auto holdsSome = [](const Ptr<GrabBagData>& row) {
        const auto bag = New<GrabBag>();
        bag->Populate(row->ID, row, 1);
        for (const GrabBagInfo::PoolGroup& group : GrabBagInfo::OfAvailable(bag)->GeneratePool())
            for (const GrabBagInfo::PoolItemData& item : group.items)
                if (item.inventory && item.inventory->GetItemID() == kTokens) return true;
        return false;
    };
    const FactionMerchStoreData& store = FactionManager::Instance()->PlayerFaction->PlayerFactionMerchStoreData;
    return store.listMerchStorePersonalItemData.Any([&](const auto& item) {
        const Ptr<FactionMerchItemData> row = item->Row();
        if (!row || row->MerchItemID == kTokens) return bool(row);
        const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(row->MerchItemID);
        return bag && holdsSome(bag);
    });
}

Routine RushMessage::PushRoutine(Ptr<ScreenInfo> info)
{
    exitsTokenInStore = SellsRushTokens();
    bodyText->SetText(ZQXLocalization::Get(
        exitsTokenInStore ? "!!RUSH_NOT_ENOUGH_TOKEN_AND_EXITS_IN_STORE_BODY" : "!!RUSH_NOT_ENOUGH_TOKEN_AND_NOT_EXITS_IN_STORE_BODY"));
    buttonText->SetText(
        ZQXLocalization::Get(exitsTokenInStore ? "!!RUSH_NOT_ENOUGH_TOKEN_BUTTON_GO" : "!!RUSH_NOT_ENOUGH_TOKEN_BUTTON_OK"));
    co_await UIScreen::PushRoutine(info);
}

void RushMessage::OnClickMerchStore()
{
    if (!exitsTokenInStore) return Back();
    if (!UIManager::Instance()->IsIdle()) return;
    m_wasInStore = true;
    UIManager::Instance()->QueuePush("frontEnd_faction_merch_store_full");
}
void RushMessage::OnFocus()
{
    UIScreen::OnFocus();
    if (std::exchange(m_wasInStore, false)) StartRoutine(CloseWhenOnTop(this));
}
