#include "gacha/loot/GachaPulls.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaManager.h"
#include "gacha/LootReports.h"
#include "gacha/opening/GachaSequenceController.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersManager.h"
#include "store/screen/StorePackOfferPopup.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "superstars/hub/RosterSuperstarTokensRequirementController.h"
#include "superstars/rows/PosterData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static constexpr char kOffers[] = "frontEnd_ContextualUpsell_Popup_r45";

// ---- Pulling

// The first pull of a new player always brings the same.
static void PullByTheBook(const Ptr<GachaEventStatus>& event, const ButtonSet& pack, int64_t amount)
{
    const Ptr<LKAnalyticsTransaction> why = LKAnalyticsManager::SetBasicInfoForGachaGameTransaction(event, amount);
    PlayerInfoScript::Resources().ConsumeCurrencyFromInventoryLocal(event->Event->Currency->ID, pack.Cost, why);
    List<Ptr<RewardEntry>> rewards;
    if (const Ref<NewbieModularFTUEController> lessons = NewbieModularFTUEController::Instance())
        for (const std::string& id : lessons->gachaRewards)
            if (const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id))
                rewards.Add(New<RewardEntry>(poster->ID, 1, 0, -1, PosterUsageType::New));
    const Ref<GachaSequenceController> room = GachaSequenceController::Instance();
    if (room && !rewards.empty()) room->Show(rewards, amount, event, nullptr);
}

static bool IsForSubscribers(const GachaEventData& event)
{
    const Ptr<PlayerLaurelRewardEventManager>& track = PlayerInfoScript::League().LaurelRewardManager();
    const Ptr<GachaEventData> premium = track && !track->isSubscribed() ? track->LeagueGachaPremiumEvent() : nullptr;
    return premium && premium->ID == event.ID;
}

static void OfferSubscription()
{
    LKAnalyticsManager::location = "loot";
    SubscriptionOfferDetailController_r32::Open(MiscParams::Instance().LaurelRewardEventSubsID);
}

GachaPulls::Start GachaPulls::Pull(
    const Ptr<GachaEventStatus>& event, const Ptr<ButtonSet>& pack, MessageCallback pulled, Callback<> again, Callback<> back)
{
    const GachaEventData& row = *event->Event;
    if (!GachaEventDataManager::IsEventActive(event->Event)) { // it has ended in front of the player
        Tell("!!LOOT_OVER", "!!LOOT_OVER_WORDS");
        return Start::Short;
    }
    const int64_t owned = pack->Currency ? PlayerInfoScript::Resources().GetCurrencyAmount(pack->Currency->ID) : 0;
    if (pack->Cost != 0 && owned >= pack->Cost) {
        const int64_t amount = pack->GachaPackCount == -1 ? pack->Cost : pack->GachaPackCount;
        if (TutorialController::IsInFirstSteps()) {
            PullByTheBook(event, *pack, amount);
            return Start::Opened;
        }
        if (const Ref<TopMenuController>& top = TopMenuController::Instance()) top->isLockCurrency = true;
        const bool isGuaranteed = !pack->UseToken && amount == row.GachaPullOption3;
        GachaManager::Instance()->OpenGacha(event, pack->UseToken, amount, isGuaranteed, std::move(pulled));
        return Start::Asked;
    }

    if (IsForSubscribers(row)) {
        OfferSubscription();
        return Start::Subscription;
    }
    if (row.Cost > 0 && pack->Currency) OfferMore(pack->Currency, std::move(back));
    else if (row.Currency && row.Currency->AlternateCurrency())
        StorePackOfferPopup::ShowCashPackOffer(pack->Cost - owned, std::move(again), nullptr);
    else {
        const std::string name = pack->Currency ? pack->Currency->CurrencyName() : "";
        const std::string text = ReplaceAll(ZQXLocalization::Get("!!GACHA_NOT_ENOUGH_CURRENCY"), "<currency>", name);
        SimplePopupController::Instance()->ShowMessage(text, text);
    }
    PlayErrorSound();
    return Start::Short;
}

bool GachaPulls::TakeRewards(const Ptr<ButtonSet>& pack)
{
    GachaManager& manager = *GachaManager::Instance();
    if (!manager.HasRewards()) return false;
    for (const Ptr<RewardEntry>& reward : manager.RewardEntries)
        LKAnalyticsManager::TrackGacha(
            manager.GachaEvent, *reward, manager.Amount, manager.UseToken, manager.LastAnalyticsTransaction, pack && pack->isGuaranteed);
    GachaManager::ArrangeRewardOrder(manager.RewardEntries);
    PlayerInfoScript::Instance()->SaveLK();
    return true;
}

void GachaPulls::OpenRewards(const Ptr<ButtonSet>& pack)
{
    const GachaManager& manager = *GachaManager::Instance();
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance())
        room->Show(manager.RewardEntries, manager.Amount, manager.GachaEvent, pack);
}

// ---- Offers

void GachaPulls::OfferMore(const Ptr<CurrencyData>& currency, Callback<> back)
{
    using Sources = RosterSuperstarTokensRequirementController;
    if (const OffersManager::Upsell offered = OffersManager::GetAvailableUpsellOffer(currency, true); offered.main || offered.alternative) {
        UIManager::Instance()->QueuePush(kOffers,
            New<ScreenInfo>(ScreenInfo{{"Currency", currency->ID}, {"CloseAction", std::move(back)}, {"IncludeAlternative", 1}}), true);
        return;
    }
    const auto kind = currency->CurrencyCategory == CurrencyCategoryEnum::NormalCurrency ? Sources::UpsellType::CurrencyRequirement
                                                                                         : Sources::UpsellType::GachaTokenRequirement;
    UIManager::Instance()->QueuePush(Sources::PREFAB_NAME,
        New<ScreenInfo>(ScreenInfo{{Sources::Info_Upsell_Type, kind}, {Sources::Info_Current_Token, currency}}), true);
    back();
}

Routine GachaPulls::WaitUntilBack(Ref<UIScreen> screen)
{
    const auto isOnTop = [screen] { return UIManager::Instance()->TopScreen() == screen; };
    while (screen && isOnTop()) co_await NextFrame();
    while (screen && !isOnTop()) co_await NextFrame();
}

// ---- Guarantees

bool GachaPulls::WriteGuarantee(const std::string& text, const Ref<Text>& amount, const Ref<Text>& rarity)
{
    const List<std::string> parts = Split(text, ':');
    if (parts.size() < 3) return false;
    Write(amount, parts[0] + " " + ZQXLocalization::Get("!!R54_GUARANTEED_LOWER"));
    Write(rarity, ZQXLocalization::Get(parts[1]));
    Color color{1, 1, 1, 1};
    if (rarity) rarity->SetColor(Color::TryParse("#" + parts[2], color) ? color : Color{1, 1, 1, 1});
    return true;
}
