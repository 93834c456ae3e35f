// What the game promises, beside what the server gives and takes for it.
#include "app/profile/LKCashContract.h"
#include "app/profile/LKCashContractOffers.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/BattleRequests.h"
#include "campaign/PlayerRankRewardsData.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/system/Services.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/CashContractData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreMain.h"
#include "store/StoreRequests.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"

class Promises : public HomeFixture {
public:
    // As the server keeps them: "HardCurrency", "Token_Gold", "vip_point", "rank_xp".
    int64_t Owned(const std::string& item)
    {
        const Value player = server.Player();
        for (const char* kind : {"currencies", "tokens", "vip"})
            if (const Value* amount = player[kind].Find(item)) return amount->To<int64_t>();
        const Value* amount = player.Find(item);
        return amount ? amount->To<int64_t>() : 0;
    }
    void Send(UnsentRequest request)
    {
        request->Execute();
        Seconds(2);
    }
    void Buy(const char* product, const char* package, const std::string& offer = "")
    {
        LKIAPManager::Instance()->PurchaseProduct(product, package, offer);
        ASSERT_TRUE(Until([] { return !LKIAPManager::Instance()->IsBusy(); }, 70)) << package;
        Seconds(1);
    }
};

TEST_F(Promises, OffersBringWhatTheyShowAndCostWhatTheySay)
{
    ASSERT_TRUE(Until([] { return OffersDataManager::Instance().ContainsKey("Offer_Suitcase"); }, 600));
    server.Change([&](Value& player) {
        player["currencies"].Set("SoftCurrency", 1000000);
        player["currencies"].Set("HardCurrency", 100000);
        player["currencies"].Set("HealthPack", 100);
        for (const auto& [token, amount] : ValueMap(player["tokens"].Map())) player["tokens"].Set(token, 1000);
    });
    int compared = 0;
    for (const Ptr<OffersData>& offer : OffersDataManager::Instance().GetDatabase()) {
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
        const bool isForMoney = package && !package->ProductID().empty();
        if (offer->HoldsOthers() || offer->Stock() <= 0 || (!isForMoney && offer->AlternativeCostID.empty())) continue;
        if (!offer->IsPersistent() && !offer->IsActive()) continue; // some have their weekday
        SCOPED_TRACE(offer->ID);
        Map<std::string, int64_t> promised;
        const auto promise = [&](const std::string& item, int64_t amount) { promised.Set(item, promised.Get(item) + amount); };
        if (offer->OfferType != OfferTypeEnum::CashContract) // its bags come day by day
            for (const List<Ptr<RewardEntry>>& rewards : {offer->bonuses, offer->gifts})
                for (const Ptr<RewardEntry>& reward : rewards)
                    if (reward->GetItemType() != InventoryItemType::Poster) promise(reward->itemID, reward->Amount);
        if (isForMoney) {
            if (offer->OfferType == OfferTypeEnum::CashContract) promise("GymBagToken", 0); // its token begins it at once
            else if (package->CurrencyCountTo > 0) promise(package->CurrencyConvertTo, package->CurrencyCountTo);
        } else promise(offer->AlternativeCostID, -offer->AlternativeCostAmount);

        Map<std::string, int64_t> before;
        for (const auto& [item, amount] : promised) before.Set(item, Owned(item));
        const int64_t prizes = PlayerInfoScript::Player().vipPoint; // new VIP levels bring cash of their own
        if (isForMoney) Buy(package->ProductID().c_str(), package->ID.c_str(), offer->ID);
        else Send(Multiplayer::AltCurrencyOfferPusrchase(offer->ID, ""));
        int64_t ofLevels = 0;
        for (const Ptr<RewardEntry>& prize : VIPLevelsDataManager::Instance().PrizesOfLevels(
                 LKPlayerData::GetVipLevel(int(prizes)), LKPlayerData::GetVipLevel(PlayerInfoScript::Player().vipPoint), true))
            ofLevels += prize->itemID == "HardCurrency" ? prize->Amount : 0;
        for (const auto& [item, amount] : promised)
            EXPECT_EQ(Owned(item) - before.Get(item), amount + (item == "HardCurrency" ? ofLevels : 0)) << item;
        ++compared;
    }
    EXPECT_GE(compared, 10);
}

// As long as the answer is missing, a press on the same button only asks for it. Season tickets bring their gift once all the same.
TEST_F(Promises, NothingIsPaidTwiceBecauseItsAnswerWasLost)
{
    constexpr int kAlways = 1000;
    const PurchaseStore& platform = Services::Get().purchases;
    for (const char* package : {"Subs_Gold_Month", "Subs_Bronze_Year", "Cash_Contract", "Cash_Pocket"}) {
        SCOPED_TRACE(package);
        const std::string product = StoreDataManager::Instance().GetData(package)->ProductID();
        const int credited = server.Player().Contains("credited") ? server.Player()["credited"].Count() : 0;
        server.Fail("ic_billing/credit_purchase/", Fault::Cut, kAlways);
        for (const int press : {1, 2, 3, 4}) {
            if (press == 3) server.Heal();
            Buy(product.c_str(), package);
            EXPECT_EQ(server.Player()["credited"].Count(), credited + (press < 4 ? 1 : 2)) << press;
            EXPECT_EQ(platform.Uncredited().Count(), press < 3 ? 1 : 0) << press;
        }
    }
}

// The payment stays noted, and the player says whether he wants to pay once more.
TEST_F(Promises, WhatTheServerRefusesCanBeBoughtAgain)
{
    server.Answer("ic_billing/credit_purchase/", "[25090, -7]");
    Buy("cash_pocket", "Cash_Pocket");
    const auto payments = [] { return Services::Get().purchases.Uncredited().Count(); };
    const auto buyAgain = [&] {
        LKIAPManager::Instance()->PurchaseProduct("cash_pocket", "Cash_Pocket", "");
        EXPECT_TRUE(Until([] { return IsShown("Panel/Buttons/No"); })) << "the shop was asked again, and refused again";
    };
    buyAgain();
    PressKey(Key::Escape); // decides nothing
    Seconds(1);
    EXPECT_EQ(payments(), 1);
    buyAgain();
    Press("Yes"); // asks once more
    Seconds(2);
    EXPECT_EQ(payments(), 1);
    Press("No");
    ASSERT_TRUE(Until([&] { return payments() == 2; }));
}

TEST_F(Promises, MembersGetTheirPointsAndTickets)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    Buy("subs_gold_month", "Subs_Gold_Month");
    ASSERT_TRUE(PlayerInfoScript::Subscriptions().IsSubscriber("Gold"));
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData("Cash_Suitcase");
    const int64_t points = Owned("vip_point"), promised = package->VipPoint + package->VipPoint * player.vipPointBoost() / 100;
    EXPECT_GT(promised, package->VipPoint);
    Buy("cash_suitcase", "Cash_Suitcase", "Offer_Suitcase");
    EXPECT_EQ(Owned("vip_point") - points, promised);

    const std::array<int, 3> tickets = player.currentVipLevel()->TicketsADay();
    EXPECT_GT(tickets[1], 0);
    int64_t before[3];
    for (int kind = 0; kind < 3; ++kind) before[kind] = Owned("Autoclear_Ticket" + std::to_string(kind + 1));
    Send(Multiplayer::ClaimAutoClearTicket());
    for (int kind = 0; kind < 3; ++kind)
        EXPECT_EQ(Owned("Autoclear_Ticket" + std::to_string(kind + 1)) - before[kind], tickets[size_t(kind)]) << kind;
}

TEST_F(Promises, GettingUpCostsWhatTheGameSays)
{
    server.Change({{"battle", ValueMap{{"kind", "ff"}}}});
    std::string seen;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers) {
        const std::string stars = std::to_string(superstar->Form->Rarity());
        if (seen.find(stars) != std::string::npos) continue;
        seen += stars;
        for (const int used : {0, 2}) {
            const int64_t before = Owned("HardCurrency");
            Send(Multiplayer::Resurrect(std::string(superstar->Form->ID), used, "battle", std::nullopt));
            EXPECT_EQ(before - Owned("HardCurrency"), MiscParams::Instance().GetResurrectionCost(superstar->Form->Rarity(), used))
                << superstar->Form->Name() << " " << used;
        }
    }
    EXPECT_GE(seen.size(), 2);
}

TEST_F(Promises, QuestsBringTheExperienceThatTheyShow)
{
    const Ptr<PlayerRankRewardsData> rank = PlayerRankRewardsDataManager::Instance().GetRewardData(5);
    ASSERT_TRUE(rank && rank->Rewards().Count() == 2);
    server.Change({{"rank_xp", PlayerInfoScript::Player().GetXpToReachRank(5) - 1}});
    const int64_t cash = Owned("HardCurrency");
    for (const char* id : {"Q_QXN_001", "Q_HRB_004", "Q_EVE_001"}) {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(id);
        ASSERT_TRUE(quest) << id;
        server.Change([&](Value& player) {
            player.Set(
                "battle", ValueMap{{"id", "b"}, {"quest", id}, {"difficulty", 0}, {"kind", "pve"}, {"battle_data", ""}, {"boss", ""}});
            player.Set("battle_result", ValueMap{{"victory", true}, {"stars", 3}, {"loot_gems", 7}, {"superstars", ValueList{}}});
        });
        const int64_t before = Owned("rank_xp");
        Send(Multiplayer::GetMatchResults("b"));
        EXPECT_EQ(Owned("rank_xp") - before, quest->XPReward()) << id;
    }
    EXPECT_EQ(Owned("HardCurrency") - cash, rank->Rewards()[0]->Amount) << "what the new rank shows, once";
}

// The results show boxes with "2 %", "3 %" and "5 %" of health.
TEST_F(Promises, TheBoxesOfAFeudHealWhoHasWonThem)
{
    const Ptr<WrestlerItem> fighter = PlayerInfoScript::Resources().Wrestlers[0];
    const struct {
        int gems;
        bool isVictory;
        int64_t health;
    } cases[] = {{0, true, 500}, {3, true, 520}, {10, true, 600}, {10, false, 500}};
    for (const auto& c : cases) {
        server.Change([&](Value& player) {
            player.Set("battle", ValueMap{{"id", "b"}, {"quest", ""}, {"difficulty", 0}, {"kind", "ff"}, {"battle_data", ""}});
            const Value left = ValueMap{{"ID", std::string(fighter->Form->ID)}, {"CurrentHP", 500}, {"FullHP", 1000}};
            player.Set(
                "battle_result", ValueMap{{"victory", c.isVictory}, {"stars", 3}, {"loot_gems", c.gems}, {"superstars", ValueList{left}}});
        });
        Send(Multiplayer::GetMatchResults("b"));
        EXPECT_EQ(server.Player()["battle_result"]["superstars"][0]["CurrentHP"].To<int64_t>(), c.health) << c.gems;
    }
}

// What is celebrated is what was credited, not what was pressed last.
TEST_F(Promises, WhatIsPressedDuringASlowPaymentIsNotCelebrated)
{
    ASSERT_TRUE(Until([] { return OffersDataManager::Instance().ContainsKey("Offer_Suitcase"); }, 600));
    server.Fail("ic_billing/credit_purchase/", Fault::After(3000), 1);
    const int64_t coins = Owned("SoftCurrency"), cash = Owned("HardCurrency");
    LKIAPManager::Instance()->PurchaseProduct("cash_purse", "Cash_Purse", "Offer_Purse");
    Seconds(1);
    StoreMain::OfferConfirmModalCallback(true, OffersDataManager::Instance().GetData("Offer_Suitcase"));
    ASSERT_TRUE(Until([] { return !LKIAPManager::Instance()->IsBusy(); }, 70));
    Seconds(3);
    EXPECT_GE(Owned("HardCurrency"), cash + 450);
    EXPECT_EQ(Owned("SoftCurrency"), coins);
    EXPECT_FALSE(IsShown("frontEnd_reward_summary_r25(Clone)"));
    EXPECT_EQ(server.Player()["credited"].Count(), 1);
}

// A contract that was paid for has to be known after each start.
TEST_F(Promises, ContractsAreAskedForAtEachStart)
{
    EXPECT_EQ(server.CountRequests("lk_cashcontract/get_player_contract_info/"), 1);
    Buy("cash_contract", "Cash_Contract", "Offer_Contract");
    ASSERT_TRUE(
        Until([] { return PlayerInfoScript::Player().CashContract && !PlayerInfoScript::Player().CashContract->IsContractFinished(); }));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    SpindleStartUpScene::Instance()->ReloadGame();
    ASSERT_TRUE(ReachesFrontEnd());
    EXPECT_TRUE(Until(
        [] { return PlayerInfoScript::Player().CashContract && !PlayerInfoScript::Player().CashContract->IsContractFinished(); }, 30));
    EXPECT_TRUE(Until([] { return IsShown("Left/Contract"); }, 10)) << "his next bag";
}

// Nobody has to start the game again to buy the next one.
TEST_F(Promises, TheLastBagOfAContractBringsItsOfferBack)
{
    ASSERT_TRUE(Until([] { return OffersDataManager::Instance().ContainsKey("Offer_Contract"); }, 600));
    const auto isSold = [] {
        return PlayerInfoScript::Player().ValidCashContractOffers->IsOfferValid(*OffersDataManager::Instance().GetData("Offer_Contract"));
    };
    EXPECT_TRUE(isSold());
    Buy("cash_contract", "Cash_Contract", "Offer_Contract");
    ASSERT_TRUE(Until([] { return bool(PlayerInfoScript::Player().CashContract); }));
    for (int left = PlayerInfoScript::Player().CashContract->data->RewardsSchedule.Count(); left > 0; --left) {
        EXPECT_FALSE(isSold()) << left;
        server.Change([](Value& player) { player["contract"].Set("time", 0); });
        Send(Multiplayer::ClaimCashContractRewards("Contract_Week"));
    }
    EXPECT_TRUE(isSold());
}

// A ring locks nothing in a battle: two presses at once are one purchase.
TEST_F(Promises, ASecondPressBuysNothing)
{
    server.Change({{"battle", ValueMap{{"kind", "ff"}}}});
    const auto use = [] { Multiplayer::ExecuteWithBlocking(Multiplayer::Resurrect("SS_1021B", 0, "battle", std::nullopt)); };
    const int64_t before = Owned("HardCurrency");
    use();
    use();
    Frames(2);
    use();
    Seconds(3);
    const int64_t price = before - Owned("HardCurrency");
    EXPECT_EQ(server.CountRequests("lk_match/r21/match/resurrect/"), 1);
    use(); // once the first has been answered it is another one
    Seconds(3);
    EXPECT_EQ(before - Owned("HardCurrency"), 2 * price);
    EXPECT_FALSE(SimplePopupController::Instance()->IsActive());
}

TEST_F(Promises, AwakeningTakesNothingAway)
{
    int steps = 0;
    for (const Ptr<WrestlerItem>& wrestler : PlayerInfoScript::Resources().Wrestlers) {
        if (!wrestler->CanAwakening() && !wrestler->CanEvolve()) continue;
        SCOPED_TRACE(wrestler->Form->ID);
        wrestler->SetWrestlerLevel(wrestler->MaxLevel(), 0);
        const Ptr<WrestlerItem> next = wrestler->CreateNextSS(/*maxTalent*/ false);
        EXPECT_GE(next->Talent(), wrestler->Talent());
        EXPECT_GE(next->HP(), wrestler->HP());
        steps++;
    }
    EXPECT_GT(steps, 10);
}
