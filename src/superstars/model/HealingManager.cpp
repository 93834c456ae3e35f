/*
 * Prices a full heal in health packs, then in hard currency for the packs that are short, and
 * sends the heal request once the stock covers it. The entry points that accept cash compare the
 * price with the player's balance: enough cash buys the missing packs and then runs the packs-only
 * heal, too little shows an offer whose callback leads back to the same entry point. Each attempt
 * works out its price afresh from the player's resources, so only the superstars and the callback
 * travel through the chain.
 */
#include "superstars/model/HealingManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "items/CurrencyManager.h"
#include "net/RequestBuilder.h"
#include "store/purchase/StoreData.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(HealingManager) { SCENE("FrontEndScene"); }

// ---- What it costs

int HealingManager::GetTotalNumHealthPacksRequiredForFullHP(WrestlerItem& wrestler)
{
    const MiscParams& params = MiscParams::Instance();
    const int current = wrestler.GetCurrentHP();
    int missing = wrestler.HP() - current, injury = 0;
    // Covers health above the maximum too, which would otherwise give a negative count.
    if (missing <= 0) return 0;
    // With 100 HP, none left, packs that heal 30 and an injury cost of 2, missing becomes 101,
    // which takes 4 packs, and the total is 6.
    if (current == 0) { // the first point ends the injury
        ++missing;
        injury = params.HealthPackRemoveInjuryCost;
    }
    // A pack heals at least one point here, so a ratio or heal amount of zero cannot cause a
    // division by zero.
    const float heals = std::max(PlayerInfoScript::Player().healthRatio() * float(params.HealthPackHealAmount), 1.0f);
    return injury + ToInt(double(std::ceil(float(missing) / heals)));
}

int HealingManager::GetNumHealthPacksNeedingToBePurchasedForFullHP(WrestlerItem& wrestler, int knownHealthPackOwned)
{
    // Only -1 means "not given". A stock of 0 is a real value, which the team's loop passes when
    // earlier members have used up the packs.
    const int owned = knownHealthPackOwned == -1 ? PlayerInfoScript::Resources().HealthPack() : knownHealthPackOwned;
    return std::max(0, GetTotalNumHealthPacksRequiredForFullHP(wrestler) - owned);
}

int64_t HealingManager::GetHCAmountRequiredForFullHP(WrestlerItem& wrestler, int knownHealthPacksOwned)
{
    const int packs = GetNumHealthPacksNeedingToBePurchasedForFullHP(wrestler, knownHealthPacksOwned);
    const Ptr<StoreData> offer = StoreDataManager::Instance().GetData(kPackOffer);
    // The offer trades CurrencyCountFrom cash for CurrencyCountTo packs: at 20 for 2, 3 packs cost
    // 30. A result of 0 means that no pack is missing or that the offer has no usable rate.
    if (packs < 1 || !offer || offer->CurrencyCountTo < 1) return 0;
    return Saturate<int64_t>(double(float(packs) * float(offer->CurrencyCountFrom) / float(offer->CurrencyCountTo)));
}

bool HealingManager::CanAffordMaxHeal(WrestlerItem& wrestler)
{
    return PlayerInfoScript::Resources().HardCurrency() >= GetHCAmountRequiredForFullHP(wrestler);
}

void HealingManager::BuyPacks(int count, Callback<> bought)
{
    // A failed conversion ends the chain here, and the callback is dropped without a word to the
    // caller.
    CurrencyManager::ConvertCurrency(
        kPackOffer,
        [bought = std::move(bought)](bool success, const Value&) {
            if (success) bought();
        },
        count);
}

// ---- One superstar

void HealingManager::HealWrestlerWithHealthPacks(const Ptr<WrestlerItem>& wrestler, MessageCallback callback)
{
    // Checked here as well because the purchase callback also ends up in this method, and the
    // stock decides, not the fact that something was bought.
    if (GetNumHealthPacksNeedingToBePurchasedForFullHP(*wrestler) != 0) return;
    Multiplayer::ExecuteWithBlocking(Multiplayer::HealWrestlerMax(std::string(wrestler->Form->ID), std::move(callback)));
}

void HealingManager::HealWrestlerWithHealthPacksAndHardCurrency(Ptr<WrestlerItem> wrestler, MessageCallback callback)
{
    const int packs = GetNumHealthPacksNeedingToBePurchasedForFullHP(*wrestler);
    if (packs < 1) return HealWrestlerWithHealthPacks(wrestler, std::move(callback));
    if (CanAffordMaxHeal(*wrestler))
        return BuyPacks(
            packs, Bind(this, [wrestler, callback](HealingManager& self) { self.HealWrestlerWithHealthPacks(wrestler, callback); }));
    // The retry enters the whole method again, so the new balance is compared with a newly
    // computed price.
    const auto again = [wrestler, callback](HealingManager& self) { self.HealWrestlerWithHealthPacksAndHardCurrency(wrestler, callback); };
    SimplePopupController::Instance()->ShowHardCurrencyPurchasePrompt(
        "", "!!CURRENCY_CASH_HEALTHPACK_PURCHASE", GetHCAmountRequiredForFullHP(*wrestler), Bind(this, again));
}

// ---- A whole team

void HealingManager::HealWrestlerListWithHealthPacks(const List<Ptr<WrestlerItem>>& wrestlers, MessageCallback callback)
{
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& wrestler : wrestlers) {
        // One member with a price stops the request for the whole team, before anything is sent.
        if (GetHCAmountRequiredForFullHP(*wrestler) > 0) return;
        ids.Add(std::string(wrestler->Form->ID));
    }
    Multiplayer::ExecuteWithBlocking(Multiplayer::HealWrestlerListMax(ids, std::move(callback)));
}

void HealingManager::HealWrestlerListWithHealthPacksAndHardCurrency(List<Ptr<WrestlerItem>> wrestlers, MessageCallback callback)
{
    // The members draw on one stock in list order. With 5 packs and needs of 3 and 4, the first
    // leaves 2, the second is short by 2, and cash is asked for those 2 only.
    int stock = PlayerInfoScript::Resources().HealthPack(), packs = 0;
    int64_t cost = 0;
    for (const Ptr<WrestlerItem>& wrestler : wrestlers) {
        const int needed = GetTotalNumHealthPacksRequiredForFullHP(*wrestler);
        if (needed > stock) {
            cost += GetHCAmountRequiredForFullHP(*wrestler, stock);
            packs += needed - stock;
        }
        stock = std::max(0, stock - needed);
    }
    if (cost < 1) return HealWrestlerListWithHealthPacks(wrestlers, std::move(callback));
    if (PlayerInfoScript::Resources().HardCurrency() < cost) return OfferCashFor(wrestlers, callback);
    BuyPacks(packs, Bind(this, [wrestlers, callback](HealingManager& self) { self.HealWrestlerListWithHealthPacks(wrestlers, callback); }));
}

static bool IsOnTop(std::string_view shortName)
{
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    return top && top->m_PrefabShortName == shortName;
}
static constexpr char kOffer[] = "frontEnd_ContextualUpsell_Popup_r45";
static bool IsRewardShown() { return IsOnTop("frontEnd_reward_reveal_r25"); } // of a purchase

void HealingManager::OfferCashFor(const List<Ptr<WrestlerItem>>& wrestlers, const MessageCallback& callback)
{
    if (IsRewardShown()) return GoOnAfterPurchase(wrestlers, callback);
    // While the offer is on top, another call neither queues a second one nor replaces the
    // callback of the first.
    if (IsOnTop(kOffer)) return;
    const Callback<> bought = Bind(this, [wrestlers, callback](HealingManager& self) { self.GoOnAfterPurchase(wrestlers, callback); });
    PlayErrorSound();
    UIManager::Instance()->QueuePush(
        kOffer, New<ScreenInfo>(ScreenInfo{{"Currency", "HardCurrency"}, {"Action", bought}}), /*showOnTop=*/true);
}

void HealingManager::GoOnAfterPurchase(const List<Ptr<WrestlerItem>>& wrestlers, const MessageCallback& callback)
{
    if (!IsRewardShown()) return HealWrestlerListWithHealthPacksAndHardCurrency(wrestlers, callback);
    // Ends an earlier wait, since two routines waiting for the same screen would each start the
    // heal.
    CR_ContinueAfterUpsell.Stop();
    CR_ContinueAfterUpsell = StartRoutine(IE_ContinueAfterUpsell(wrestlers, callback));
}
// The parameters are taken by value because the routine outlives the call that starts it, and
// references could dangle after the first frame.
Routine HealingManager::IE_ContinueAfterUpsell(List<Ptr<WrestlerItem>> wrestlers, MessageCallback callback)
{
    while (IsRewardShown()) co_await NextFrame();
    HealWrestlerListWithHealthPacksAndHardCurrency(wrestlers, callback);
}
