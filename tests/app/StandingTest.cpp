#include "app/profile/GameStateData.h"
#include "app/profile/LKCashContract.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/LRUIBlockedUserItem.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRankupController.h"
#include "app/profile/StackCountManager.h"
#include "app/profile/StaminaManager.h"
#include "app/profile/UserSuspensionManager.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PlayerRankRewardsData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "events/calendar/GameNoticeManager.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/PlayerLeagueData.h"
#include "events/SeasonEvents.h"
#include "items/posters/MomentPosterItem.h"
#include "items/RewardEntry.h"
#include "store/purchase/CashContractData.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/VIPLevelsData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "ui/popups/SimplePopupController.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
// What the player has and is, and how the server's news change it.
struct Standing : HomeSuite {
    static constexpr const char* kLeague = "lk_league/get_player_league_data/";
    LKPlayerData& player = PlayerInfoScript::Player();
    LKResourceData& owned = PlayerInfoScript::Resources();
    PlayerLeagueManager& league = PlayerInfoScript::League();

    Standing()
    {
        game.comparesPurse = false; // what is told here no server holds
        EXPECT_TRUE(Until([&] { return league.LocalLastUpdatedTime() > 0; })) << "The league does not come.";
    }

    // A message that no request has asked for.
    void News(const std::string& message)
    {
        server.Push(Json::Parse(message));
        Seconds(0.5);
    }
    static int64_t Now() { return TFUtils::EpochTimeUint(); }
    static void Skip(int64_t seconds) { Clock::SetDevice(Clock::DeviceMicroseconds() + seconds * 1'000'000); }
};
} // namespace

TEST_F(Standing, WhatTheServerPushesShowsInTheBar)
{
    ExpectError("what the player owns: HardCurrency");
    const StackCountManager& counts = *StackCountManager::Instance();
    const int bags = counts.Get(StackCountType::Stack_Inventory);
    const int cash = owned.HardCurrency();
    News(R"([9000, 0, {"Currency": {"HardCurrency": "much", "SoftCurrency": [1500, -48500], "GymBagToken": 5, "VSC": -4},
        "Token": {"Token_Unknown": 1, "Token_Red": [7, -23]}, "Poster": {"Poster_1241B": 0}, "SS_TP_Pool_Stash": {"x": 3}, "Later": {"a": 1},
        "None": {"RankXP": [425, 5], "TP_Color_Red": 5}, "Vip": {"VipPoint": 120}}])");
    Seconds(4);
    EXPECT_EQ(TextAt("/R34TopMenuManager/Top/Panel/Coins/Amount"), "1.5K");
    EXPECT_EQ(counts.Get(StackCountType::Stack_Inventory), bags + 2);
    EXPECT_EQ(owned.HardCurrency(), cash) << "an amount that cannot be read costs itself alone";
    EXPECT_EQ(owned.VersusCurrency(), 0);
    EXPECT_EQ(owned.GetTokenCount(TokenDataManager::Instance().GetData("Token_Red")), 7);
    EXPECT_FALSE(owned.Posters.Contains(PosterDataManager::Instance().GetData("Poster_1241B")));
    EXPECT_EQ(owned.GetColorTP(GemType::Red), 5);
    EXPECT_EQ(player.RankXP(), 425);
    EXPECT_EQ(player.vipLevel(), 1);
}

TEST_F(Standing, RewardsAndSpendingGoAheadOfTheServer)
{
    const RewardEntry tokens("Token_Gold:3"), coins("SoftCurrency:25");
    const int64_t before = owned.GetItemAmount_r25(coins);
    EXPECT_FALSE(owned.IsInventoryItemAlreadyCollected(tokens));
    for (const RewardEntry* reward : {&tokens, &coins}) owned.AddRewardInventoryItemLocal(*reward, nullptr, true);
    EXPECT_EQ(owned.GetItemAmount_r25(tokens), 5);
    EXPECT_EQ(owned.GetItemAmount_r25(coins), before + 25);
    EXPECT_THAT(PlayerInfoScript::Progress().AlreadyCollectedItems, ElementsAre("Token_Gold"));

    owned.RemoveTokenLocal(tokens.ItemRewarded->Token, 6, nullptr);
    EXPECT_EQ(owned.GetItemAmount_r25(tokens), 5) << "more than there is";
    owned.ConsumeCurrencyFromInventoryLocal("HardCurrency", 801, nullptr);
    EXPECT_EQ(owned.HardCurrency(), 0);
    owned.SetCurrencyToInventoryLocal("Absent", 0, nullptr);
    EXPECT_FALSE(owned.CurrencyInventory().Contains("Absent"));

    for (const auto& [ago, left] : {std::pair(100, 500), {600, -1}}) {
        owned.RegenerationCurrencyTimers.Set("FairTicket", uint32_t(Now() - ago));
        EXPECT_EQ(owned.GetTimeToRefillRegenerationCurrency("FairTicket", 10), left);
    }
}

TEST_F(Standing, TheLineUpHoldsTheRostersOwnSuperstars)
{
    List<Ptr<WrestlerItem>>& lineup = PlayerInfoScript::State().PlayerWrestlers;
    const Ptr<WrestlerItem> star = owned.GetWrestlerBySSGroupID("SS_117");
    owned.SetCurrentWrestler(star, 3);
    owned.SetCurrentWrestler(lineup[3], 0);
    EXPECT_TRUE(lineup[0] == star && !lineup[3]);
    EXPECT_EQ(owned.GetCurrentWrestler(), star);

    const List<Ptr<WrestlerItem>> repaired = PlayerInfoScript::Instance()->ReplaceInvalidWrestlers({star, star, nullptr});
    EXPECT_TRUE(repaired[0] == star && repaired[1] && repaired[1] != star && !repaired[2]);

    owned.SetCurrentWrestler(star, 2);
    const auto fused = New<WrestlerItem>("SS_1172B", 0);
    const int roster = owned.Wrestlers.Count();
    owned.ReplaceWrestler(fused);
    EXPECT_TRUE(lineup[0] == fused && lineup[2] == fused);
    EXPECT_EQ(owned.Wrestlers.Count(), roster);

    ExpectError("A superstar that no table knows");
    ValueList records = server.Player()["superstars"].List();
    records.Insert(0, 5);
    owned.DeserializeWrestlers(records);
    EXPECT_EQ(owned.Wrestlers.Count(), roster) << "a record that is none costs itself alone";
    EXPECT_EQ(lineup[2], owned.GetWrestlerBySSGroupID("SS_117"));
}

TEST_F(Standing, AMomentIsReadyOnceEnoughOfItsSuperstarsAreThere)
{
    owned.ParseMomentPosters(Json::Parse(R"({"Moment_Breakfast": {"Level": 2}})"));
    EXPECT_THAT(owned.GetReadyToActiveMomentPosterIDs(), ElementsAre("Moment_Breakfast"));
    EXPECT_THAT(owned.GetMomentPosterTabTitle(0), testing::EndsWith(" (1/8)"));
    for (const char* group : {"SS_101", "SS_114"})
        owned.ProcessRemoveWrestler(ValueMap{{"ID", owned.GetWrestlerBySSGroupID(group)->Form->ID}}, nullptr);
    EXPECT_TRUE(owned.GetReadyToActiveMomentPosterIDs().empty());
}

TEST_F(Standing, StaminaIsSpentFromTheExtraFirst)
{
    const int before = std::exchange(MiscParams::Instance().SecondsPerStaminaPVE, 60);
    StaminaManager& stamina = StaminaManager::Instance();
    stamina.RestoreFixedStamina(StaminaType::PVE, 4); // it is full
    stamina.ConsumeStamina(StaminaType::PVE, 1);
    EXPECT_EQ(stamina.SecondsUntilFull(StaminaType::PVE), 0u);
    stamina.ConsumeStamina(StaminaType::PVE, 5);
    EXPECT_EQ(player.ExtraPVEStamina, 0u);
    EXPECT_EQ(stamina.SecondsUntilFull(StaminaType::PVE), 119u);
    EXPECT_EQ(stamina.SecondsUntilFull(StaminaType::PVP), 0u);
    stamina.RestoreFixedStamina(StaminaType::PVE, 1);
    EXPECT_EQ(stamina.SecondsUntilFull(StaminaType::PVE), 59u);
    MiscParams::Instance().SecondsPerStaminaPVE = before;
}

TEST_F(Standing, CountersTellTheirSumWhenItChanges)
{
    using enum StackCountType;
    StackCountManager& counts = *StackCountManager::Instance();
    const auto told = New<List<int>>();
    counts.SubscribeToChanged(Stack_ActivityLog | Stack_RecruitmentLog, [told](int sum) { told->Add(sum); });
    counts.Set(Stack_ActivityLog, 2);
    counts.Set(Stack_ActivityLog, 2);
    counts.Set(Stack_Roster, 9);
    counts.Increment(Stack_RecruitmentLog, 3);
    player.ResetAllianceActivityLogStackCounter();
    EXPECT_THAT(*told, ElementsAre(0, 2, 5, 3));
}

TEST_F(Standing, TheLeagueRisesAndAsksAgainAfterAMissedChange)
{
    ASSERT_EQ(league.CurrentLeagueLevel(), 3);
    int& opensAt = PlayerLeagueConfigDataManager::Instance().LeagueLevelToUnlockStipulation;
    const int before = std::exchange(opensAt, 4);
    EXPECT_FALSE(league.IsFeatureUnlocked(FeatureGating::StipulationTour));
    const int requests = server.CountRequests(kLeague);
    News(R"([42050, 0, {"league_id": 4, "previous_update_time": 1, "last_update_time": 2, "league_up_history": {"4": 50},
        "league_trigger_tour": ["Fair:10:20", "Short"]}])");
    EXPECT_TRUE(league.IsFeatureUnlocked(FeatureGating::StipulationTour));
    opensAt = before;
    EXPECT_EQ(league.leagueUpHistoryDict.Count(), 2);
    EXPECT_EQ(league.listTriggerLTT[1].endTime, 0);
    EXPECT_EQ(server.CountRequests(kLeague), requests);

    PlayerLeagueManager nextStart;
    nextStart.ReadCacheOfPlayer();
    EXPECT_EQ(nextStart.CurrentLeagueLevel(), 4);
    EXPECT_EQ(nextStart.LocalLastUpdatedTime(), 2);

    News(R"([42050, 0, {"league_point": 1, "previous_update_time": 7, "last_update_time": 8}])");
    EXPECT_EQ(server.LastRequest(kLeague)["last_update_time"].To<int>(), -1);
    EXPECT_EQ(league.CurrentLeagueLevel(), 3) << "the server's word holds";

    Preferences::SetText("League_Local_Cache" + player.ID, "{\"l\": 4, ");
    PlayerLeagueManager damaged;
    damaged.ReadCacheOfPlayer();
    EXPECT_EQ(damaged.CurrentLeagueLevel(), 1);
    EXPECT_EQ(damaged.LocalLastUpdatedTime(), -1);
}

TEST_F(Standing, AnObjectiveIsReachedAndClaimed)
{
    const LeagueObjective& objective = *league.currentPlayerLeague->ObjectiveList()[0];
    const auto change = [&](const std::string& fields) {
        News(R"([42050, 0, {"league_objective": {")" + objective.Form->ID + "\": {" + fields + "}}}]");
        return objective.state;
    };
    const int needed = objective.Form->ReqAmount;
    EXPECT_EQ(change("\"point\": " + std::to_string(needed - 1)), LeagueObjectiveState::Progress);
    EXPECT_FALSE(objective.completeToastShowed);
    EXPECT_EQ(change("\"point\": " + std::to_string(needed)), LeagueObjectiveState::Completed);
    EXPECT_TRUE(objective.completeToastShowed);
    EXPECT_EQ(change("\"claimed\": true"), LeagueObjectiveState::Claimed);
    EXPECT_EQ(objective.progress, needed);
}

TEST_F(Standing, EachNewRankIsCelebratedOnce)
{
    const int rank = player.GetPlayerRank();
    const TableRows rewards("PlayerRankRewardsDataManager",
        R"([{"Level": )" + std::to_string(rank + 1) +
            R"(, "Reward1": "SoftCurrency:500", "Reward2": "HardCurrency:10", "Token1": "Token_Gold:1", "Description": "!!HOME_ROAD_CALLS"}])");
    ShipSampleTables();
    const int64_t gained = player.GetXpToReachRank(rank + 2) - player.RankXP();
    player.AddPlayerRankXP(gained, nullptr);
    EXPECT_TRUE(player.CheckForLevelUpFromXp(gained, false));
    ASSERT_EQ(player.Notices.Count(), 2);

    GameNoticeManager::Instance()->ShowPlayerRankUpPopup();
    Seconds(1);
    Picture("rank");
    EXPECT_EQ(TextAt("Panel/Emblem/Rank"), std::to_string(rank + 1));
    int reported = 0;
    for (const Value& report : server.Reports("sys.game_transaction")) reported += report["trans_desc"].Text() == "player_profile_level_up";
    EXPECT_EQ(reported, 3) << "each of its rewards once";
    Press("UI_PlayerRankup(Clone)/Panel/Close");
    Seconds(1);
    EXPECT_EQ(Json::Parse(server.Player()["client_data"].Text())["PlayerData"]["Notices"].Count(), 1);

    GameNoticeManager::Instance()->ShowPlayerRankUpPopup(); // this rank brings nothing
    Seconds(1);
    EXPECT_TRUE(player.Notices.empty());
    EXPECT_EQ(WhereLeads("/BottomMenuController/Bar/Tabs/Fight"), "frontEnd_battle") << "the home takes touches again";
}

TEST_F(Standing, DailyThingsComeBackInTime)
{
    player.ResetDailyBagRespawnTime();
    Skip(86400 - Now() % 86400 - 2);
    EXPECT_EQ(player.GetDailyBagTokenAvailableTime(), 1);
    Skip(2);
    EXPECT_TRUE(player.CheckDailyBagTokenAvailability());
    player.DailyBagLastReceivedTime = TFUtils::EpochTimeUint(TFUtils::ServerTimeUtc().AddMonths(-12));
    EXPECT_TRUE(player.CheckDailyBagTokenAvailability()) << "the same day of another year";

    for (const auto& [seconds, watched] : {std::pair(86399, 1), {1, 0}}) {
        player.TrackAdWatch();
        Skip(seconds);
        player.CheckResetAdvertCountToday();
        EXPECT_EQ(player.AdvertCountToday, watched);
    }

    LKCashContract contract(New<CashContractData>(CashContractData{.DropIntervalInHours = 0.5f, .RewardsSchedule = {nullptr, nullptr}}));
    contract.OpenBag();
    EXPECT_EQ(contract.GetNextBagAvailableTime(), 1800);
    Skip(1800);
    EXPECT_TRUE(contract.IsBagReadyToOpen());
    for (int time = 0; time < 2; ++time) contract.OpenBag();
    EXPECT_TRUE(contract.IsContractFinished() && contract.BagCountAlreadyClaimed == 2);

    LKCashContractOffers& offers = *player.ValidCashContractOffers;
    offers.SyncData(ValueMap{{"plain", ValueMap{}}, {"again", ValueMap{{"renewal", true}, {"expires", Now() + 10}}}});
    EXPECT_EQ(offers.validOffers[0]->contractId, "again");
    EXPECT_EQ(offers.GetRenewalTimeLeft(), 10);
    Skip(11);
    EXPECT_TRUE(offers.RemoveExpiredOffers() && offers.GetOffer("plain") && !offers.FindRenewalOffer());
}

TEST_F(Standing, VipAndSubscriptionsAddUpWhileTheyRun)
{
    const TableRows groups("SubscriptionGroupDataManager", "ID,PrivilegeIDs\nclub,\"heal,points,tickets,odd,tour\"\nold,tour\n");
    const TableRows privileges("SubscriptionPrivilegesDataManager",
        "ID,Type,Value\nheal,healthpack_boost_percent,20\npoints,vip_point_bonus_percent,7\ntickets,clear_ticket_bonus_number,\"1,2,3\"\n"
        "odd,clear_ticket_bonus_number,\"x,5,1\"\ntour,pve_access,Fair\n");
    for (const auto& [points, level] : {std::pair(99, 0), {100, 1}, {99999, 8}}) EXPECT_EQ(LKPlayerData::GetVipLevel(points), level);
    player.vipPoint = 500;
    player.Subscriptions->UpdatePlayerSubsData("old", uint32_t(Now() - 1), "", "", {}, 0);
    player.Subscriptions->UpdatePlayerSubsData("club", uint32_t(Now() + 100), "", "", {}, 1);
    EXPECT_FLOAT_EQ(player.healthRatio(), 1.2f);
    EXPECT_EQ(player.vipPointBoost(), 0);
    EXPECT_THAT(player.Subscriptions->GetSubsPrivilegesAutoClearTicket(), ElementsAre(1, 7, 4));
    std::string group;
    EXPECT_TRUE(player.Subscriptions->CanAccessLTTour(group, "Fair"));
    EXPECT_EQ(group, "club");

    player.vipEndTime = uint32_t(Now() + 200);
    EXPECT_FLOAT_EQ(player.healthRatio(), 1.4f);
    EXPECT_EQ(player.vipPointBoost(), 17);
    EXPECT_EQ(player.upTime(), 100);
    Skip(100);
    EXPECT_FLOAT_EQ(player.healthRatio(), 1.2f);
    EXPECT_FALSE(player.Subscriptions->CanAccessLTTour(group, "Fair"));
    EXPECT_TRUE(player.HasFunction(2) && !player.HasFunction(3));
    Skip(100);
    EXPECT_FALSE(player.HasFunction(1));
}

TEST_F(Standing, ABanBlocksWhatItNamesUntilItEnds)
{
    UserSuspensionManager& bans = *UserSuspensionManager::Instance();
    SimplePopupController& popup = *SimplePopupController::Instance();
    News("[3110, 0, [true, 0, 0]]");
    EXPECT_FALSE(player.UserBanned) << "a message that lacks a field";

    News("[3110, 0, [true, 2, " + std::to_string((Now() + 60) * 1000) + ", \"Shouting\"]]");
    EXPECT_TRUE(bans.BlockTournamentAccessIfRequested()) << "which means: go on";
    EXPECT_TRUE(bans.BlockChatAccessIfRequested());
    Seconds(1);
    EXPECT_EQ(popup.Title->GetText(), "No Chat for a While");
    EXPECT_THAT(popup.Body->GetText(), testing::HasSubstr("Shouting"));
    popup.OnClickYes();
    Settle();
    Skip(61);
    EXPECT_FALSE(bans.BlockChatAccessIfRequested());

    News("[3110, 0, [true, 7, 0, \"\"]]"); // an unknown kind, without an end
    EXPECT_TRUE(popup.IsActive());
    EXPECT_EQ(player.UserBanType, LKPlayerData::BanStatus::PermaBan);
}

TEST_F(Standing, ABlockedPlayerIsFreedFromTheList)
{
    player.BlockUser("u1", "Ann");
    LRUIBlockedUserItem& row = SceneObject::Make("Row").AddComponent<LRUIBlockedUserItem>();
    row.Name = &row.GetObject().AddComponent<Text>();
    row.Populate("u1", "Ann");
    row.OnClicked();
    Seconds(1);
    EXPECT_THAT(SimplePopupController::Instance()->Body->GetText(), testing::HasSubstr("Ann"));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(Json::Parse(server.Player()["client_data"].Text())["PlayerData"]["BlockedUsers_uuid"].Count(), 0);
    EXPECT_FALSE(player.IsUserBlocked("u1"));
}

TEST_F(Standing, CountdownsShowTheirTwoLargestUnits)
{
    const std::pair<int, const char*> cases[] = {{0, "00s"}, {61, "01m 01s"}, {3600, "01h"}, {90061, "01d 01h"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(PlayerInfoScript::BuildSeasonDaysString(seconds), text);
    EXPECT_EQ(PlayerInfoScript::BuildTimerString2(90061), "25:01:01");
    EXPECT_EQ(PlayerInfoScript::BuildTimerStringForHealthPack(3660), "1:01");
}

TEST_F(Standing, TheFreeBagOfTheDayIsSomethingToClaim)
{
    GameStateData& state = PlayerInfoScript::State();
    league.currentPlayerLeague->Form = nullptr; // without the missions of a league
    state.CacheEarnedVersusCurrency = 100000;
    player.ResetDailyBagRespawnTime();
    EXPECT_FALSE(state.HasClaimableRewards());
    Skip(86400);
    EXPECT_TRUE(state.HasClaimableRewards());
}

TEST_F(Standing, TheQuestionAboutNotificationsReturnsWhileOneKindIsOff)
{
    GameStateData& state = PlayerInfoScript::State();
    state.SetNotificationConfig(ValueMap{{"General", "2"}, {"Faction", 1}, {"FF", 2}}, true);
    EXPECT_TRUE(state.isActiveGeneral && state.isSchedule && state.isActiveFaction && !state.isActiveFactionFeud);
    EXPECT_EQ(Preferences::GetInt("NOTI_PROMPT_RESURFACE_TIME"), Now() + MiscParams::Instance().NotiResurfaceTime * 60);
}

TEST_F(Standing, AMoveStandsInOneSlot)
{
    const Ptr<WrestlerItem> star = owned.GetCurrentWrestler();
    const Ptr<AbilityItem> move = star->AbilitySet[0];
    owned.UnequipCardOnSlot(1);
    owned.EquipCard(move, 1);
    EXPECT_EQ(owned.GetAvailableSlot(), 1) << "it is equipped already";
    owned.UnequipCard(move, 0);
    owned.EquipCard(move, 1);
    EXPECT_EQ(owned.GetEquipedSlotForCard(move), 1);
}
