#include "app/home/FrontEndRequestManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRequests.h"
#include "app/profile/SegmentRequests.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "battle/session/BattleRequests.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/CampaignRequests.h"
#include "campaign/PVEManager_R46.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "events/calendar/CalendarRequests.h"
#include "events/contests/EventRequests.h"
#include "events/league/LeagueRequests.h"
#include "events/mail/MailRequests.h"
#include "events/missions/MissionRequests.h"
#include "events/returning/ReturningRequests.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FactionBossRequests.h"
#include "factions/expeditions/FactionMissionState.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/NudgeType.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "gacha/boxes/BoxGachaRequests.h"
#include "gacha/GachaRequests.h"
#include "items/EquipmentRequests.h"
#include "localserver/Answers.h"
#include "net/SQSettings.h"
#include "pvp/VersusRequests.h"
#include "sdk/AnalyticsPackage.h"
#include "social/ChatEntryInfo.h"
#include "store/StoreRequests.h"
#include "store/vip/VipRequests.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/Game.h"
#include "tutorial/NewbieRequests.h"
#include "ui/stack/UIManager.h"

#include <gmock/gmock.h>

using namespace Multiplayer;

namespace {
const Value kMap = ValueMap{{"k", 1}};

// Each row builds a request with made-up arguments and says what the server must receive.
struct RequestsTest : testing::Test {
    enum class Way { Form, FeudForm, Json }; // JSON bodies all go to the feud server

    Game game{"front end"};
    std::string token = AnalyticsPackage::GetDeviceToken();
    std::string star, lineup; // one of the player's superstars, and the field that names it with its trainers
    List<Ptr<TFServerOp>> sent;

    void SetUp() override
    {
        game.comparesPurse = false;                      // requests alone, also those that no screen would send
        DestroyNow(*FrontEndRequestManager::Instance()); // its polls would mix with the rows
        game.Run(10);                                    // the home has asked all that it wants to know
        SQSettings::SetFFServerURL(ReplaceAll(game.server.Url(), "127.0.0.1", "localhost"));
        FactionFeudManager::Instance()->privateIpWithoutPort = "ip";
        PlayerInfoScript::Player().BR_LastedUpdateTime = 77;
        const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().Wrestlers[0];
        star = owned->Form->ID;
        lineup = "wrestler_ids=" + JsonText(ValueMap{{star, JsonList(owned->GetTrainerIDs())}});
    }

    static void JoinFaction()
    {
        const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance = New<AllianceData>();
        faction->ID = "faction";
        faction->Name = "The Faction";
    }

    // "a=1 b=2 | c=3": in their order, without the stamps; behind the bar what follows the signature.
    static std::string Describe(const Value& fields)
    {
        List<std::string> texts;
        for (const auto& [key, value] : fields.Map()) {
            if (key == "signature") texts.Add("|");
            else if (key != "unique_nonce" && key != "ts") texts.Add(key + "=" + (value.IsText() ? value.Text() : Json::Write(value)));
        }
        if (texts.back() == "|") texts.pop_back();
        return JoinTexts(texts, " ");
    }

    void Expect(const Ptr<TFServerOp>& request, const char* path, const std::string& fields = "", Way way = Way::Form)
    {
        SCOPED_TRACE(path);
        EXPECT_TRUE(FindAnswer("POST", TidyPath(path)));
        // What the server would make of made-up arguments is of no interest; it checks the signature all the same.
        if (!dynamic_cast<TFServerOpPostJson&>(*request).UseFlexBuffer) game.server.Answer(path, "");
        const int before = game.server.CountRequests(path);
        request->Execute();
        sent.Add(request);
        const auto hasCome = [&] { return game.server.CountRequests(path) > before; };
        game.Until([&] { return hasCome() && Describe(game.server.LastRequest(path)) == fields; }, 1); // the home may ask there, too
        ASSERT_TRUE(hasCome());
        EXPECT_EQ(Describe(game.server.LastRequest(path)), fields);
        EXPECT_EQ(game.server.LastHeader(path, "Host").starts_with("localhost"), way != Way::Form);
        EXPECT_EQ(game.server.LastHeader(path, "Content-Type") == "application/json", way == Way::Json);
    }

    void Factions();
    void FeudAndBoss();
    void PlayerAndSuperstars();
    void Store();
    void Matches();
    void Battles();
    void Season();
};
}

TEST_F(RequestsTest, AllArriveSignedUnderTheirNames)
{
    Factions();
    FeudAndBoss();
    PlayerAndSuperstars();
    Store();
    Matches();
    Battles();
    Season();
    game.Frames(10);
    for (const Ptr<TFServerOp>& request : sent) EXPECT_EQ(request->Status(), 200) << dynamic_cast<TFServerOpPostJson&>(*request).url;
    EXPECT_THAT(game.server.Complaints(), testing::IsEmpty());
}

void RequestsTest::Matches()
{
    PlayerInfoScript::Books().currentBook = "book";
    MatchStart start{"pve", "a", "b", "c", 1, {star}, {"d"}};
    const std::string consumables = R"( consumable_ids=["d"])";
    const char* startPath = "lk_match/r25/match/start_match/";
    Expect(StartMatch(start), startPath, lineup + " match_type=pve book_id=a difficulty=1 league_id=b quest_id=c" + consumables);
    Expect(StartMatchR46(start), "lk_modular_pve/start_match/",
        "unique_id=book chapter_id=b quest_id=c difficulty=1 " + lineup + " league_id=b" + consumables);
    start.type = "ff";
    Expect(StartMatch(start), startPath, lineup + " match_type=ff" + consumables);
    start.type = "pvp";
    Expect(StartMatch(start), startPath, lineup + " match_type=pvp");

    LKGame_R50& battle = SceneObject::Make("Battle").AddComponent<LKGame_R50>();
    MatchEnd end{"pve", "battle", "a", "b", "c", 1, true, 2, 3, 4, 5, 6, 7, 8, 9, {"d"}, {"e"}, {10}, {0.1f}, 11};
    const std::string damage = R"(wrestler_ids=["d"] damage_list=[10] )";
    const std::string outcome =
        "difficulty=1 stars=2 pins=3 pinned=4 win=1 loot_gems_destroyed=5 total_player_talent=8 total_opponent_talent=9 "
        R"(opponent_damage_list=[0.1] op_wrestler_ids=["e"] four_match=6 five_match=7 battle_id=battle )";
    BoostController::Instance()->p1_boosts.clear();
    Expect(EndMatchR46(end), "lk_modular_pve/end_match/",
        "score=-1 unique_id=book chapter_id=b " + damage + "quest_id=c " + outcome + "sub_type= boost_ff_ids=[] | alt_slot=11");

    battle.isSurvivalMatch = battle.hasAlterGemWeightMode = battle.hasGenModSpawnMode = true;
    end.vipMatch = "1";
    for (const std::string id : {"own", "flag", "damage"}) {
        const auto boost = New<BoostItem>();
        boost->ID = id;
        boost->isFlagBoost = id == "flag";
        if (id != "damage") boost->bonus_type = Boost_Bonus_Types::FFWarscoreIncreasePerc;
        BoostController::Instance()->p1_boosts.Add(boost);
    }
    Expect(EndMatch(end), "lk_match/r25/match/end_match/",
        "match_type=pve " + damage + "book_id=a league_id=b quest_id=c " + outcome +
            R"(sub_type=survival stipulation_team=AlternateGemRate_GemModSpawn_SurvivalMatch vip_match=1 boost_ff_ids=["own"] | alt_slot=11)");
    DestroyNow(battle.GetObject());
}

void RequestsTest::Factions()
{
    Expect(GetPlayerAlliance(), "ic_syndicate/get_player_syndicate/");
    Expect(GetFactionData("a"), "ic_syndicate/get_syndicate/", "syndicate_id=a");
    Expect(GetOtherAlliances({"a"}), "ic_syndicate/get_other_syndicates/", R"(syndicate_ids=["a"])");
    Expect(DoesAllianceExist("a"), "ic_syndicate/does_syndicate_exist/", "syndicate_id=a");
    Expect(GetOpenAlliances(), "ic_syndicate/get_open_syndicates/");
    Expect(GetOpenAlliancesByName("a"), "ic_syndicate/get_open_syndicates_by_name/", "syndicate_name=a");
    Expect(GetAllAlliancesByName("a"), "ic_syndicate/get_all_syndicates_by_name/", "syndicate_name=a");
    Expect(CreateAlliance("a", "b", "c", "d", "e", "f", "g", "h", 1), "ic_syndicate/create_syndicate/",
        "tag=a name=b description=c headline=d symbol=e language=f league_req=1 recruitment_status=g color=h");
    Expect(JoinAlliance("a"), "ic_syndicate/join_syndicate/", "syndicate_id=a");
    Expect(JoinHealthyFaction(), "ic_syndicate/join_healthy_faction/");
    Expect(ApplyToAlliance("a", "b"), "ic_syndicate/apply_to_syndicate/", "syndicate_id=a message=b");
    Expect(RevokeAllianceApplication("a"), "ic_syndicate/revoke_application/", "syndicate_id=a");
    Expect(AcceptInviteToAlliance("a"), "ic_syndicate/accept_invite/", "syndicate_id=a");
    Expect(DeclineInviteToAlliance("a"), "ic_syndicate/decline_invite/", "syndicate_id=a");
    Expect(CheckPlayerStatus(), "ic_syndicate/check_player_status/");
    Expect(CheckFactionStatus("a"), "ic_syndicate/check_faction_status/", "faction_id=a");
    Expect(UpgradeAllianceToR12(), "ic_syndicate/migrate_syndicate_to_r12/");
    Expect(UpdateLastOnline(), "ic_syndicate/update_last_online/");
    Expect(InviteToAlliance("a", "b"), "ic_syndicate/invite_to_syndicate/", "target_user_id=b");
    Expect(RevokeAllianceInvite("a", "b"), "ic_syndicate/revoke_invite/", "target_user_id=b");
    Expect(ApproveAllianceApplication("a", "b"), "ic_syndicate/approve_application/", "target_user_id=b");
    Expect(RejectAllianceApplication("a", "b"), "ic_syndicate/reject_application/", "target_user_id=b");
    Expect(KickAllianceMember("a", "b"), "ic_syndicate/kick_member/", "target_user_id=b");
    Expect(PromoteAllianceMember("a", "b", 1, nullptr, "c"), "ic_syndicate/promote_syndicate_member/", "target_user_id=b new_rank=1");
    Expect(PromoteAllianceMember_V2("a", "b", "c"), "ic_syndicate/r12/promote_syndicate_member/", "target_user_id=b new_rank=c");
    Expect(DemoteAllianceMember("a", "b", 1), "ic_syndicate/demote_syndicate_member/", "target_user_id=b new_rank=1");
    Expect(DemoteAllianceMember_V2("a", "b", "c"), "ic_syndicate/r12/demote_syndicate_member/", "target_user_id=b new_rank=c");
    Expect(TransferLeadership("a", "b"), "ic_syndicate/transfer_leadership/", "new_user_id=b");
    const std::string unlessGated = UIManager::IsGateActive("gate_faction_security") ? "" : "syndicate_id=a";
    Expect(LeaveAlliance("a"), "ic_syndicate/leave_syndicate/", unlessGated);
    Expect(LeaderLeaveAlliance("a", "b"), "ic_syndicate/leave_syndicate/", "new_leader=b");
    Expect(DisbandAlliance("a"), "ic_syndicate/disband_syndicate/", unlessGated);
    Expect(BlockAlliance("a"), "ic_syndicate/block_syndicate/", "syndicate_id=a");
    Expect(UnblockAlliance("a"), "ic_syndicate/unblock_syndicate/", "syndicate_id=a");
    Expect(AllianceBlockUser("a", "b"), "ic_syndicate/block_user/", "target_user_id=b");
    Expect(AllianceUnblockUser("a", "b"), "ic_syndicate/unblock_user/", "target_user_id=b");
    Expect(SetAllianceDescription("a", "b"), "ic_syndicate/set_syndicate_description/", "description=b");
    Expect(SetAllianceHeadline("a", "b"), "ic_syndicate/set_syndicate_headline/", "headline=b");
    Expect(SetAllianceSymbol("a", "b"), "ic_syndicate/set_syndicate_symbol/", "symbol=b");
    Expect(SetAllianceColor("a", "b"), "ic_syndicate/set_syndicate_color/", "color=b");
    Expect(BuyAllianceColor("a", "b"), "ic_syndicate/buy_syndicate_color/", "color=b");
    Expect(SetAllianceLanguage("a", "b"), "ic_syndicate/set_syndicate_language/", "language=b");
    Expect(SetAllianceStatus("a", "b"), "ic_syndicate/set_syndicate_recruitment_status/", "status=b");
    Expect(SetAllianceLeagueRequire(1), "ic_syndicate/set_syndicate_league_req/", "league_req=1");
    Expect(SyndicatePurchaseLogo("a"), "ic_syndicate/purchase_logo/", "logo_id=a");
    Expect(GetDummyFaction("a", 1, 2, "b", 3), "ic_syndicate/create_dummy_faction/",
        "name=a total_member=1 regular_member=2 recruitment_status=b created_days=3");
    Expect(FakePlayerStatus("a"), "ic_syndicate/fake_player_status/", "status=a");
    Expect(AddRegularMenber(1), "ic_syndicate/add_regular_members/", "total_members=1");
    Expect(AddInregularMenber(1), "ic_syndicate/add_inregular_members/", "total_members=1");

    Expect(GetFactionQuests(), "ic_syndicate/get_faction_quests/");
    Expect(ClaimGroupFactionQuestR47("a"), "ic_syndicate/claim_group_points", "quest_id=a");
    Expect(ClaimGroupFactionQuestMilestoneRewardR47("a"), "ic_syndicate/claim_milestone_reward", "milestone_id=a");
    Expect(ClaimSoloQuestReward("a"), "ic_syndicate/claim_solo_quest_reward/", "quest_id=a");
    Expect(ClaimSoloQuestAllReward(), "ic_syndicate/claim_solo_quest_reward_all/");
    Expect(GetFactionShop(), "ic_syndicate/get_faction_shop/");
    Expect(RefreshFactionShop("a"), "ic_syndicate/refresh_faction_shop/", "shop_id=a");
    Expect(BuyItemFactionShop("a", "b", "c"), "ic_syndicate/buy_item_faction_shop/", "shop_id=a pool_id=b item_id=c");
    Expect(GetFactionBossShop(), "ic_syndicate/get_faction_boss_shop/");
    Expect(RefreshFactionBossShop("a"), "ic_syndicate/refresh_faction_boss_shop/", "shop_id=a");
    Expect(BuyItemFactionBossShop("a", "b", "c"), "ic_syndicate/buy_item_faction_boss_shop/", "shop_id=a pool_id=b item_id=c");
    Expect(GetBattleShop("a"), "ic_syndicate/get_battle_shop/", "event_currency_id=a");
    Expect(RefreshBattleShop("a", "b"), "ic_syndicate/refresh_battle_shop/", "shop_id=a event_currency_id=b");
    Expect(
        BuyItemBattleShop("a", "b", "c", "d"), "ic_syndicate/buy_item_battle_shop/", "shop_id=a pool_id=b item_id=c event_currency_id=d");
    Expect(ConvertFactionCoin(), "ic_syndicate/convert_r23_faction_coin/");
    Expect(SyndicateSendMessage("a", "b"), "ic_syndicate/send_mail/", "subject=a body=b");
    Expect(SendFactionNudge({"a"}, "b", "c", NudgeType::mass_nudge_cd), "ic_syndicate/send_nudge",
        R"(receiver_ids=["a"] subject=b body=c type=mass_nudge_cd)");
    Expect(GetHealRequestData(), "ic_syndicate/get_heal_request_data/");
    Expect(GetPlayerTrackedActivities("a"), "ic_syndicate/get_player_tracked_activities/", "user_id=a");
    Expect(GetFactionBadges(), "ic_syndicate/get_faction_badges/");

    Expect(GetPlayerFaction(), "lk_enterprise/get_player_faction/");
    Expect(GetPlayerFactionAndSyndicate(), "lk_enterprise/get_player_faction_and_syndicate/");
    SceneObject::Make("Faction").AddComponent<FactionManager>().PlayerFaction->last_update = 5'000'000'000;
    Expect(GetFactionState(), "lk_enterprise/get_faction_state/", "last_update=5000000000");
    Expect(GetFactionHealCounter(), "lk_enterprise/get_heal_counters/");
    Expect(JoinFactionMission(1, {"a"}), "lk_enterprise/join_mission/", R"(slot_index=1 ss_ids=["a"])");
    Expect(RushFactionMission(1, 2), "lk_enterprise/rush_mission/", "slot_index=1 rush_type=2");
    Expect(ClaimFactionMissionReward(1), "lk_enterprise/claim_mission_reward/", "slot_index=1");
    Expect(TutorialClaimFactionMissionReward(), "lk_enterprise/claim_mission_tutorial_reward/");
    Expect(GetFactionMissionJoinedMembers(1), "lk_enterprise/get_mission_member_list/", "slot_index=1");
    Expect(BuyLiveOpsMerchItem(1, 2), "lk_enterprise/buy_user_lo_item/", "item_index=1 item_id=2");
    Expect(BuyPersonalMerchItem(1, 2), "lk_enterprise/buy_user_item/", "item_index=1 item_id=2");
    Expect(BuySharedMerchItem(1, 2), "lk_enterprise/buy_shared_item/", "item_index=1 item_id=2");
    Expect(UpdateLastViewStoreTime(), "lk_enterprise/update_last_view_store/");
    Expect(GetLockboxDetails("a"), "lk_enterprise/details_lockbox/", "id=a");
    Expect(OpenLockBoxReward(), "lk_enterprise/open_lockbox/");
    Expect(SendLockboxTrigger(), "lk_enterprise/update_lockbox/");
    Expect(CheatFactionExp(1), "lk_enterprise/cheat_faction_exp/", "added_exp=1");
    Expect(CheatFactionLevelAndExp(1, 2), "lk_enterprise/cheat_faction_level/", "level=1 exp=2");
    Expect(CheatFactionMissionState(1, FactionMissionState::Journey, 2), "lk_enterprise/cheat_mission_state/",
        "slot_index=1 state=4 time_left=2");
    Expect(CheatJoinMission(1), "lk_enterprise/cheat_join_mission/", "slot_index=1");
    Expect(CheatFactionLegendaryMission(), "lk_enterprise/cheat_legendary_mission/", "slot_index=0");
    Expect(CheatResetMissionTutorial(), "lk_enterprise/cheat_reset_mission_tutorial/");
    Expect(CheatFactionRushToken(1), "lk_enterprise/cheat_mission_rush_token/", "amount=1");
    Expect(CheatUserMerchStore(1), "lk_enterprise/cheat_user_merch_item/", "count=1");
    Expect(CheatLockboxAddPoint(1), "lk_enterprise/cheat_lockbox_point/", "point=1");
    Expect(CheatLockboxClearData(), "lk_enterprise/cheat_lockbox_clear/", "reset=1");
    Expect(CheatFactionTierUpItems(), "lk_enterprise/cheat_faction_tier_up_items/", "amounts=[10,15,20]");
}

void RequestsTest::FeudAndBoss()
{
    Expect(GetFactionFeud(), "lk_faction_feud/get_feud/");
    Expect(GetFeudState(), "lk_faction_feud/faction_feud/get_feud_state/");
    Expect(SaveFeudRoster("a", {"b"}, 1, 2), "lk_faction_feud/faction_feud/save_individual_faction_feud_roster/",
        R"(faction_feud_id=a wrestler_ids=["b"] total_talent=1 total_talent_boost=2)");
    Expect(DeleteFeudRoster("a"), "lk_faction_feud/faction_feud/remove_individual_faction_feud_roster/", "faction_feud_id=a");
    Expect(GetFeudRosters("a"), "lk_faction_feud/faction_feud/get_faction_feud_rosters/", "faction_feud_id=a");
    Expect(GetIndividualFeudRosters("a"), "lk_faction_feud/faction_feud/get_individual_faction_feud_roster/", "faction_feud_id=a");
    Expect(GetIndividualFeudRosters("a", "b"), "lk_faction_feud/faction_feud/get_individual_faction_feud_roster/",
        "faction_feud_id=a user_id=b");
    Expect(JoinFeudMatchmaker(), "lk_faction_feud/faction_feud/join_faction_feud_matchmaker/");
    Expect(JoinTeam(nullptr, 1, 2), "lk_faction_feud/faction_feud/join_team/", "force_join=1 fix_team=2");
    Expect(LeaveTeam(), "lk_faction_feud/faction_feud/leave_team/");
    Expect(GetCurrentTeam(), "lk_faction_feud/faction_feud/get_current_team/");
    Expect(GetPendingTeamData(), "lk_faction_feud/faction_feud/get_pending_team_data/");
    Expect(GetTeamData("a"), "lk_faction_feud/faction_feud/get_team_data/", "team_id=a");
    Expect(GetPlayerTeamData(), "lk_faction_feud/faction_feud/get_team_data/");
    Expect(ClaimOpponent("a", "b", "c"), "lk_faction_feud/faction_feud/claim_opponent/", "faction_feud_id=a brawl_id=b opponent_id=c");
    Expect(ReleaseOpponent("a", "b", "c"), "lk_faction_feud/faction_feud/release_opponent/", "faction_feud_id=a brawl_id=b opponent_id=c");
    Expect(GetBrawlProgress("a"), "lk_faction_feud/faction_feud/get_brawl_progress/", "brawl_id=a");
    Expect(GetFactionFeudLeaderboard("a"), "lk_faction_feud/faction_feud/get_leaderboard/", "faction_feud_id=a");
    Expect(GetFactionFeudUserLeaderboard("a"), "lk_faction_feud/faction_feud/get_user_leaderboard/", "faction_feud_id=a");
    Expect(GetPreviousFactionFeudLeaderboard(), "lk_faction_feud/faction_feud/get_previous_leaderboard/");
    Expect(GetPreviousFactionFeudUserLeaderboard(), "lk_faction_feud/faction_feud/get_previous_user_leaderboard/");
    Expect(GetFeudStateR56(), "lk_ff/get_feud_state/", "", Way::FeudForm);
    Expect(GetRoutingFeudHubR56(), "lk_ff/get_routing_feud_hub/", "", Way::FeudForm);
    Expect(GetFeudTeamDataR56(), "lk_ff/get_team_data/", "", Way::FeudForm);
    Expect(GetUpdateLeaderboardR56(), "lk_ff/get_update_leaderboard/", "", Way::FeudForm);
    Expect(JoinTeamR56(nullptr, 1, 2), "lk_ff/join_team/", "force_join=1 fix_team=2 private_ip=ip", Way::Json);
    Expect(LeaveTeamR56(), "lk_ff/leave_team/", "private_ip=ip", Way::Json);
    Expect(FeudClaimOpponentR56("a", "b", "c"), "lk_ff/claim_opponent/", "faction_feud_id=a brawl_id=b opponent_id=c private_ip=ip",
        Way::Json);
    Expect(FeudReleaseOpponentR56("a", "b", "c"), "lk_ff/release_opponent/", "faction_feud_id=a brawl_id=b opponent_id=c private_ip=ip",
        Way::Json);
    Expect(FeudGetCurrentOpponentR56(), "lk_ff/get_current_opponent/", "", Way::FeudForm);
    Expect(FeudEndBrawlR56(false), "lk_ff/end_brawl/", "win=0 private_ip=ip", Way::Json);
    Expect(FeudEndBrawlR56(std::nullopt), "lk_ff/end_brawl/", "win= private_ip=ip", Way::Json);
    Expect(FeudGetEndBrawlR56(true), "lk_ff/get_end_brawl/", "", Way::Json);
    Expect(SaveFeudRosterR56("a", {"b"}, 1, 2), "lk_ff/save_feud_roster/",
        R"(faction_feud_id=a wrestler_ids=["b"] total_talent=1 total_talent_boost=2)", Way::Json);
    Expect(DebugFactionFeudFillTeamWithBotsR56(), "lk_faction_feud/faction_feud/fill_team_with_bots/", "private_ip=ip");
    Expect(DebugFactionFeudGenerateOpponentsR56(), "lk_faction_feud/faction_feud/generate_opponents/", "private_ip=ip");

    Expect(GetActiveFactionBossEvent(), "lk_faction_boss/get_active_boss_event/");
    BossEventManager::Instance()->currentBossEvent = New<BossEventData>();
    BossEventManager::Instance()->currentBossEvent->ID = "boss";
    Expect(GetFactionBossData(), "lk_faction_boss/get_player_faction_boss_data/", "event_id=boss");
    Expect(SetFactionBossLineup({"a"}, "b"), "lk_faction_boss/set_lineup/", R"(wrestler_ids=["a"] event_id=b)");
    Expect(GetScoutMissionData(), "lk_faction_boss/get_event_scout_mission_data/");
    Expect(SetScoutMissionSS("a"), "lk_faction_boss/scout_mission_set_wrestler/", "ss_id=a");
    Expect(GetScoutMissionParticipant(1), "lk_faction_boss/get_scout_mission_participant_data/", "ms_idx=1");
    Expect(GetFactionBossLeaderboard("a"), "/lk_faction_boss/get_leaderboards/", "event_id=a");
    Expect(GetFactionBossBoostReward(), "/lk_faction_boss/get_boosts/");
    Expect(GetFactionBossQoL("a"), "/lk_faction_boss/get_qol_progress/", "event_id=a");
}

void RequestsTest::PlayerAndSuperstars()
{
    Expect(GetAllUserData(), "lk_userdata/get_user_data/");
    Expect(GetPlayerProfile(), "ic_multiplayer/get_player_profile/");
    Expect(GetPerkR43(), "lk_userdata/get_player_state_r43");
    Expect(SetClientData("a"), "ic_multiplayer/set_client_data/", "client_data=a");
    Expect(CheckAndSetUniquePlayerName("a", 1), "ic_multiplayer/check_and_set_player_name/", "name=a");
    Expect(ChangeMultiplayerName("a"), "ic_multiplayer/change_player_name/", "name=a");
    Expect(GetClientSetting(), "/lk_userdata/get_client_setting/");
    Expect(SetClientSetting(kMap), "/lk_userdata/set_client_setting/", R"(data={"k":1})");
    Expect(ClearClientSetting(), "/lk_userdata/clear_client_setting/");
    Expect(SetTutorialDone({"a"}), "lk_userdata/set_tutorial_done/", R"(tutorials_done=["a"])");
    Expect(ResetUserFromTutorial(), "lk_userdata/reset_user_from_tutorial/");
    Expect(SetNotificationConfig(kMap, true), "lk_userdata/set_user_push_config/", R"(config={"k":1} is_optin=1)");
    Expect(GetUserBadges({"a"}), "lk_userdata/get_user_badges/", R"(battle_shop_currency_ids=["a"])");
    Expect(GetWrestlers(), "ic_multiplayer/superstars/get/");
    PlayerInfoScript::Player().MultiplayerPlayerName = "me";
    ChatEntryInfo entry;
    entry.UDID = "b";
    entry.Message = "c";
    entry.TimestampSubmissionMS = 1;
    Expect(ReportChat("a", entry), "ic_multiplayer/report_chat/",
        "chatter_uuid=b chatter_username=Unnamed chatroom=a timestamp=1 chat_content=c reporter_username=me");
    Expect(GetAllCurrency(), "lk_userdata/get_all_user_currency/");
    Expect(GetCurrency({"a"}), "lk_userdata/get_user_currency/", R"(currency_ids=["a"])");
    Expect(ConvertCurrency("a", nullptr, 1), "lk_userdata/convert_user_currency/", "package_id=a override_to_amount=1");
    Expect(ConvertCurrency("a"), "lk_userdata/convert_user_currency/", "package_id=a");
    Expect(GetXP(), "lk_userdata/get_user_xp/");
    Expect(GetAllTokens(), "lk_userdata/get_all_user_tokens/");
    Expect(GetPosters({"a"}), "lk_userdata/get_user_posters/", R"(poster_ids=["a"])");
    Expect(GetAllPosters(), "lk_userdata/get_all_user_posters/");
    Expect(GetAllColorTP(), "lk_userdata/get_all_user_color_tp/");
    Expect(RecycleInventory({"a"}), "lk_userdata/r21/currency/recycle/", R"(c_ids=["a"])");
    Expect(ConvertMomentTokenToCoin(kMap), "lk_userdata/convert_mp_token/", R"(data={"k":1})");
    Expect(GetDailyRewards(), "lk_userdata/get_daily_rewards/");
    Expect(GetDailyGachaToken(), "lk_userdata/get_daily_gacha_token/");
    Expect(GetDailyBagToken(), "lk_userdata/r21/get_daily_bag_token/");
    Expect(GetAutoClaimReward(), "lk_userdata/r52/get_daily_rewards/");
    Expect(ClaimAutoClaimReward(true), "lk_userdata/claim_daily_rewards/", "is_premium=1");
    Expect(GetCachedDailyRewards(), "lk_userdata/get_cached_daily_rewards/");
    Expect(GetMonthlyCalendar(), "lk_userdata/get_monthly_calendar/");
    Expect(ClaimMonthlyCalendarReward(), "lk_userdata/claim_monthly_calendar_reward/");
    Expect(ClaimMonthlyCalendarBonus(), "lk_userdata/claim_monthly_calendar_bonus/");
    Expect(GetReactiationReward(), "lk_userdata/get_reactivation_reward/");
    Expect(OpenFreeBag(), "lk_userdata/open_free_bag/");
    Expect(Cheat_ResetFreeBag(), "lk_userdata/debug_reset_free_bag/");
    Expect(Cheat_ResetFacebookFTR(), "/lk_userdata/debug_reset_fbconnect_reward/");

    Expect(LevelUpWrestler("a", 1), "lk_superstars/superstar/level_up/", "wrestler_id=a max_level=False multi_levels=1");
    Expect(EvoWrestler("a"), "lk_superstars/superstar/evo/", "wrestler_id=a");
    Expect(EvoWrestler("a", nullptr, kMap), "lk_superstars/superstar/evo/", R"(wrestler_id=a shards={"k":1})");
    Expect(RecruitWrestler("a"), "lk_superstars/superstar/recruit/", "poster_id=a");
    Expect(FuseWrestler("a"), "lk_superstars/superstar/fuse/", "poster_id=a");
    Expect(ShardRecruitingSS("a"), "lk_superstars/superstar/shard/recruit/", "ss_group_id=a");
    Expect(ShardFusingUpSS("a"), "lk_superstars/superstar/shard/fuse/", "ss_group_id=a");
    Expect(HSF_FillUp("a", "b"), "lk_superstars/superstar/hollow/fill/", "wrestler_id=a num_hollow_to_fill=b");
    Expect(WrestlerUpgradeMove("a", "b", 1, 2, 3), "lk_superstars/superstar/upgrade_move/",
        "wrestler_id=a move_id=b color_tp_amount=1 ss_tp_amount=2 curr_level=3");
    Expect(WrestlerAssignActiveMoves("a", {"b"}), "lk_superstars/superstar/assign_active_moves/", R"(wrestler_id=a move_ids=["b"])");
    Expect(HealWrestler("a"), "lk_superstars/r9/superstar/heal/", "wrestler_id=a");
    Expect(HealWrestlerMax("a"), "lk_superstars/r9/superstar/heal_max/", "wrestler_id=a");
    Expect(HealWrestlerListMax({"a"}), "lk_superstars/r9/superstar/heal_max_batch/", R"(wrestler_ids=["a"])");
    Expect(GetPIPCount(), "lk_healtask/get_pip_count/");
    Expect(SendHealRequest(1, "a", 2, 3), "lk_healtask/request_heal/", "wrestlerUId=1 wrestlerId=a timeSubmission=2 timeExpire=3");
    Expect(AcceptHealRequest("a", "b"), "lk_healtask/accept_heal_request/", "otherPlayerId=a wrestlerId=b");
    Expect(UpdateTrainers(kMap), "lk_superstars/superstar/update_trainers/", R"(changes={"k":1})");
    Expect(UpdateEntourage(kMap), "lk_superstars/superstar/update_entourage/", R"(changes={"k":1})");
    Expect(UpdateEntourageR45("a", {"b"}), "lk_superstars/superstar/r45/update_entourage/", R"(ss_id=a trainer_ids=["b"])");
    Expect(RemoveTraineeR45("a", {"b"}), "lk_superstars/superstar/remove_trainees/", R"(ss_id=a trainee_ids=["b"])");
    Expect(GetMentorStats(), "lk_superstars/superstar/get_mentor_stats/");
    Expect(EquipBossBreaker("a", "b"), "lk_superstars/superstar/equip_boss_breaker/", "bb_id=a ss_id=b");
    Expect(UpgradeBossBreaker("a", "b"), "lk_superstars/superstar/upgrade_boss_breaker/", "bb_id=a ss_id=b");
    Expect(SetSkin("a", "b"), "lk_skins/set_skin/", "superstar_id=a skin_id=b");
    Expect(UseConsumable("a"), "lk_consumables/use_consumable/", "consumable_id=a");
    Expect(CheatAddShard(1, {"a"}), "lk_superstars/superstar/shard/debug_add_shards/", R"(ss_group_ids=["a"] amount=1)");
    Expect(ResetAllShards(), "lk_superstars/superstar/shard/debug_reset_all_shards/");

    Expect(GetBeltRuneData(), "lk_belt_rune/get_belt_rune_by_user_id/");
    Expect(EquipBelt("a", "b", true), "lk_belt_rune/equip_belt/", "belt_id=a last_updated=77 ss_id=b");
    Expect(EquipBelt("a", "b", false), "lk_belt_rune/unequip_belt/", "belt_id=a last_updated=77");
    Expect(UnlockBeltSlot("a"), "lk_belt_rune/unlock_belt_slot/", "belt_id=a last_updated=77");
    Expect(DustBeltItem({"a"}), "lk_belt_rune/dust_belt/", R"(belt_ids=["a"] last_updated=77)");
    Expect(ExtendBelt(nullptr, true), "lk_belt_rune/extend_belt_inventory/", "last_updated=77 is_mailbox=1");
    Expect(EquipRune("a", "b", "c"), "lk_belt_rune/equip_rune/", "rune_id=a belt_id=b last_updated=77");
    Expect(UnequipRune("a"), "lk_belt_rune/unequip_rune/", "rune_id=a last_updated=77");
    Expect(UpgradeRune("a", "b"), "lk_belt_rune/upgrade_rune/", "rune_id=a belt_id=b last_updated=77");
    Expect(DustRunes("a"), "lk_belt_rune/dust_rune/", "rune_ids=a last_updated=77");
    Expect(ExtendRune(nullptr, true), "lk_belt_rune/extend_rune_inventory/", "last_updated=77 is_mailbox=1");
    Expect(DebugAddBelt("a\"", 1), "lk_belt_rune/debug_add_belt/", R"(ids=["a\":1"])");
    Expect(DebugAddBeltRuneRewardMail("a"), "lk_belt_rune/debug_add_mail_reward/", "generator_id=a");
    Expect(DebugAddRune(), "lk_belt_rune/debug_add_rune_buff/");
    Expect(DebugAddRuneWithGeneratorId("a"), "lk_belt_rune/debug_add_rune_buff/", R"(ids=["a:1"])");
    Expect(DebugAddRuneWithSecondEff("a", "b"), "lk_belt_rune/debug_add_rune_seceff/", "generator_id=a second_eff=b");
    Expect(DebugAddSkillRune("a", 1), "lk_belt_rune/debug_add_rune_skill/", "id=a number=1");
    Expect(DebugAddBeltToSuperStar("a", "b"), "lk_belt_rune/debug_equip_belt/", "rarity=a ss_id=b");
    Expect(DebugExtendInventorySlot(1), "lk_belt_rune/debug_extend_inventory/", "br_type=1");
    Expect(DebugResetInventorySlot(1), "lk_belt_rune/debug_reset_inventory_slot/", "br_type=1");
    Expect(DebugRemoveAllBeltsOrRunes(1), "lk_belt_rune/debug_remove_belt_rune/", "br_type=1");
    Expect(PurchaseFlag("a", 1), "flag/purchase/", "flag_id=a level=1");
    Expect(UpgradeFlag("a", 1), "flag/upgrade/", "flag_id=a to_level=1");
    Expect(EquipFlag("a", "b"), "flag/equip/", "flag_id=a slot_id=b");
    Expect(UnequipFlag("a"), "flag/unequip/", "slot_id=a");
    Expect(UnlockFlagSlot("a"), "flag/purchase_slot/", "slot_id=a");
    Expect(FinishFlagTutorial(), "flag/finish_tutorial/");
    Expect(GetMomentPosters(), "lk_mp/get_moment_posters/", "", Way::FeudForm);
    Expect(UpdateActiveMomentPoster("a"), "lk_mp/update_seen_poster/", "PosterId=a", Way::Json);
    Expect(UnlockMomentPoster("a"), "lk_mp/unlock_poster/", "PosterId=a", Way::Json);
    Expect(LevelUpMomentPoster("a", kMap), "lk_mp/level_up", R"(PosterId=a Shards={"k":1})", Way::Json);
}

void RequestsTest::Store()
{
    Expect(GetOffers(), "offers/r37/get_offers/");
    Expect(StoreOffersState({"a"}, {true, false}), "offers/store_offer_state/", R"(offer_ids=["a"] is_clicked=[true,false])");
    Expect(ResetOffersState({"a"}), "offers/reset_offer_state/", R"(offer_ids=["a"])");
    Expect(UpdatePlayerSeenOffers({"a"}), "offers/update_player_seentime/", R"(offer_ids=["a"])");
    Expect(AddOfferCoolDown("a", 1), "offers/offer_sbl_seen/", "offer_id=a end_time=1");
    Expect(GetOfferSBL(), "offers/get_offer_sbl/");
    Expect(CheckIAPOffer("a"), "offers/check_stock/", "offer_id=a");
    Expect(AltCurrencyOfferPusrchase("a", "b"), "offers/purchase/", "offer_id=a offer_popup=b");
    Expect(GetGachaDetails(), "lk_gacha/r7/get_gacha_details/");
    const Ptr<TFServerOp> pull = OpenGacha("a", true, 1, 2);
    const std::string requestId = dynamic_cast<TFServerOpPostJson&>(*pull).payload["request_id"].Text();
    Expect(pull, "lk_gacha/r7/open_gacha/", "event_type_id=a use_token=1 amount=1 amount_guaranteed=2 | request_id=" + requestId);
    Expect(AllGrabBagPurchasable(), "lk_grabbag/r37/get_purchasable_bags/");
    Expect(GrabBagPurchasable(true, false), "lk_grabbag/get_purchasable_bags/", "use_token=1 is_store=0");
    Expect(GrabBagOpen("a", true, 5'000'000'000, false), "lk_grabbag/open_bag/", "bag_id=a use_token=1 amount=5000000000 is_buy=0");
    Expect(Cheat_AddGrabBag({"a"}, 1), "lk_grabbag/debug_add_bag/", R"(bag_tokens=["a"] amount=1)");
    Expect(GetAllCurrencyRegenerationTimers(), "lk_inventory/get_all_currency_regen_timers/");
    Expect(GetCurrencyRegenerationTimers({"a"}), "lk_inventory/get_currency_regen_timers/", R"(currency_ids=["a"])");
    Expect(RegenSkillRuneCurrency(), "lk_inventory/get_src_regen_timer/");
    Expect(PurchaseItem("a", "b", "c"), "lk_inventory/purchase_item/", "currency_id=a cost=b item_id=c");
    Expect(GetPlayerCashContracts(), "lk_cashcontract/get_player_contract_info/");
    Expect(StartCashContract("a"), "lk_cashcontract/start_contract/", "currency_id=a");
    Expect(ClaimCashContractRewards("a"), "lk_cashcontract/claim_contract_rewards/", "contract_id=a");
    Expect(RedeemPromoCode("a"), "lk_promo_code/redeem/", "code=a");

    Expect(GetVipRoomInfo(), "lk_vip/get_vip_room_info/");
    Expect(ClaimAutoClearTicket(), "lk_vip/claim_auto_clear_ticket/");
    Expect(InitVipPoint(), "lk_vip/init_vip/");
    Expect(ClaimInitVipPoint(), "lk_vip/claim_vip_point/");
    Expect(ClaimInitVipPoint(nullptr, true), "lk_vip/claim_vip_point/", "| retry=1");
    Expect(DeactiveJQVSFeatures(), "lk_vip/deactive_jqvs_features");
    Expect(AddVIPPoint(1, nullptr, 2), "lk_vip/cheat_update_point/", "point=1 pure=2");
    Expect(ActivateVIP(1), "lk_vip/cheat_activate_vip/", "end_time=1");
    Expect(DeactivateVIP(1), "lk_vip/cheat_deactivate_vip/", "end_time=1");
    Expect(AddUptime(1), "lk_vip/cheat_update_uptime/", "uptime=1");
    Expect(GetSubscriptionInfo("a"), "ic_billing/r32/get_subscription_info/", "group_id=a");
    Expect(SubsClaimScheduleReward("a", "b", true), "ic_billing/r32/claim_scheduled_rewards/", "group_id=a schedule_id=b claim_mode=2");
    Expect(CheckSubsription({"a"}), "ic_billing/r32/check_subscription/", R"(group_ids=["a"])");
    Expect(GetPriceInUSDPackage("a"), "ic_billing/get_price_in_usd_package/", "package_id=a");
    Expect(GetGrossRevenue(), "ic_billing/get_gross_revenue/", "user_id=" + PlayerInfoScript::Player().ID + " device_id=" + token);
    Expect(CheatRemoveSubs({"a"}), "ic_billing/r32/cheat_remove_subscriptions/", R"(group_ids=["a"])");
    Expect(CheatExpireSubs({"a"}), "ic_billing/r32/cheat_expire_subscriptions/", R"(group_ids=["a"])");

    Expect(SBGGetActiveEvents(), "lk_sbg/get_active_events/");
    Expect(SBGGetBoxDetails("a", nullptr, true), "lk_sbg/view_box_r38/", "event_id=a for_badge_only=True device_token=" + token);
    Expect(SBGGetBoxUpdate("a", "b"), "lk_sbg/get_box_update/", "event_id=a last_get_ts=b");
    Expect(SBGPullBox("a", 2, SBGCurrencyUsed::HardCurrency, 3), "lk_sbg/pull_box/", "event_id=a version=2 is_hc_used=1 pull_count=3");
    Expect(SBGPullBoxFree("a", 1), "lk_sbg/pull_free/", "event_id=a version=1");
    Expect(SBGClaimLevelUpBonuses("a", 1), "lk_sbg/claim_levelup_bonus/", "event_id=a version=1");
    Expect(SBGGetJoinBoxPubnub(), "lk_sbg/get_joined_box_pubnub_channels/");
    Expect(SBGResetBox("a", "b"), "lk_sbg/reset_box/", "event_id=a is_reset_progress=b");
    Expect(DebugSBGLevelUp("a", 1), "lk_sbg/add_point/", "event_id=a added_point=1");

    Expect(GetSCSData(), "lk_scs/get_segment/", "device_token=" + token);
    Expect(GetSCSData(nullptr, true), "lk_scs/get_segment/", "is_realtime=1 device_token=" + token);
    Expect(SetSCSAttributes(kMap), "lk_scs/set_scs_attributes/", R"(params={"k":1})");
    Expect(GetAdsLimitData(), "ads_norvnae/get_ads_limit_data/");
}

void RequestsTest::Battles()
{
    Expect(GetMatchResults("a"), "lk_battle/get_match_results/", "battle_id=a");
    Expect(GetBossMatchResult("a"), "lk_battle/get_boss_battle_match_result", "battle_id=a");
    Expect(Resurrect("a", 1, "b", "c"), "lk_match/r21/match/resurrect/", "wrestler_id=a resurrect_count=1 battle_id=b stage_id=c");
    Expect(ResurrectBossBattle("a", "b", "c"), "lk_battle/boss_battle_resurrect/", "wrestler_id=a battle_id=b stage_id=c");

    Expect(GetVersusTourneyDataAll(), "lk_versus/overall/get_tourney_data_all/");
    Expect(GetVersusTourneyDataSingle("a"), "lk_versus/overall/get_tourney_data_single/", "tourney_id=a");
    Expect(GetPlayerVersusData("a"), "lk_versus/overall/get_player_versus_data/", "player_id=a");
    Expect(GetVersusBattleLogs(), "lk_versus/overall/get_battle_logs/");
    Expect(VersusGetBattleLogs("a", "b"), "lk_versus/overall/get_battle_logs/", "tourney_id=a type=b");
    Expect(
        GetVersusLeaderboard("a", LeaderboardType::Faction), "lk_versus/overall/get_leaderboard/", "tourney_id=a leaderboard_type=faction");
    Expect(GetVersusLeaderboard("a", LeaderboardType::FeudFaction), "lk_versus/overall/get_leaderboard/",
        "tourney_id=a leaderboard_type=global");
    Expect(ReadWeeklyRewards({"a"}), "lk_versus/overall/read_weekly_reward/", R"(ids=["a"])");
    Expect(DeleteWeeklyRewards({"a"}), "lk_versus/overall/delete_weekly_reward/", R"(ids=["a"])");
    Expect(ClaimWeeklyRewards({"a"}, nullptr, 1), "lk_versus/overall/claim_weekly_reward/", R"(ids=["a"] allow_delete=1)");
    Expect(GetShopData(), "lk_versus/shop/get_shop_data/");
    Expect(RefreshShop(), "lk_versus/shop/refresh_shop/");
    Expect(BuyVersusItem("a"), "lk_versus/shop/buy_item/", "id=a");
    Expect(VersusSetDefensive("a", {"b"}), "lk_versus/battle/set_defensive/", R"(tourney_id=a ss_ids=["b"])");
    Expect(VersusSetOffensive("a", {"b"}), "lk_versus/battle/set_offensive/", R"(tourney_id=a ss_ids=["b"])");
    Expect(VersusRefreshMatchMaking("a"), "lk_versus/battle/refresh_match_making/", "tourney_id=a");
    Expect(VersusStartBattle("a", "b", {star}, true, "c"), "lk_versus/battle/start_battle/",
        "tourney_id=a opponent_id=b " + lineup + " is_revenge_match=True revenge_match_id=c");
    Expect(VersusEndBattle("a", "b", true, 1, 2, 3, {"c"}, {4}, 5, 6, 7, {8}, {"d"}), "lk_versus/battle/end_battle/",
        R"(tourney_id=a match_id=b win=1 wrestler_ids=["c"] op_wrestler_ids=["d"] damage_list=[4] loot_gems_destroyed=1 stars=5 total_player_talent=6 total_opponent_talent=7)");
    Expect(VersusGetRevenge("a", "b"), "lk_versus/battle/get_revenge/", "tourney_id=a match_id=b");
    Expect(VersusSetFlags("a"), "lk_versus/battle/set_versus_flags/", "flags=a");
    Expect(GetFactionLeaderboard(), "lk_tournament/r6/syndicate_lb/");
    Expect(GetNotifications(1, 2), "lk_tournament/r6/notify/get/", "user_ts=1 broadcast_ts=2");
    Expect(AcknowledgeNotifications({"a"}), "lk_tournament/r6/notify/ack/", R"(mail_ids=["a"])");

    Expect(GetPVEProgress(), "pve/progress/");
    Expect(GetTodaysMapTemplate("a", 1), "pve/get_league_map_template", "league_id=a difficulty=1");
    Expect(UseAmbush("a", "b", 1, "c"), "pve/ambush/", "ticket=a league_id=b quest_id=c difficulty=1");
    Expect(JoinFightCard("a", {"b"}, 1), "pve/join_fight_card/", R"(wrestler_ids=["b"] fight_card_id=a total_talent=1)");
    Expect(ExitFightCard("a"), "pve/exit_fight_card/", "fight_card_id=a");
    Expect(CheatUnlockPve("a", "b", "c", "d", 1), "pve/unlock_pve/", "book=a difficulty=b league=c quest=d stars=1");
    Expect(GetNewPVEProgress({"a"}), "lk_modular_pve/get_new_pve_progress/", R"(unique_ids=["a"])");
    Expect(JoinChapter("a", "b", 1), "lk_modular_pve/join_chapter/", "unique_id=a chapter_id=b difficulty=1");
    Expect(EquipEnforcer("a", "b", 1, ValueList{kMap}), "lk_modular_pve/equip_enforcer/",
        R"(unique_id=a chapter_id=b difficulty=1 enforcers=[{"k":1}])");
    Expect(GetLeaderboardData("a", "b", 1), "lk_modular_pve/get_leaderboard/", "unique_id=a chapter_id=b difficulty=1");
    Expect(GetLeaderboardRank("a", "b"), "lk_modular_pve/get_leaderboard_ranks_in_book/", "unique_id=a chapter_list=b");
    Expect(GetLeaderboardReward("a", "b"), "lk_modular_pve/get_leaderboard_rewards_in_book/", "unique_id=a chapter_list=b");
    Expect(ClaimLeaderboardRewards("a", "b", 1), "lk_modular_pve/claim_rewards/", "unique_id=a chapter_id=b difficulty=1");
    Expect(AutoClearR46("a", 1, "b", "c", "d"), "lk_modular_pve/auto_clear/", "unique_id=a difficulty=1 chapter_id=b quest_id=c ticket=d");
    Expect(StartMatchR46("a", "b", 1), "lk_modular_pve/start_match/");
    Expect(CheckForceQuitOnBattleR46("a", "b", 1), "lk_modular_pve/check_force_quit/", "unique_id=a chapter_id=b difficulty=1");
    Expect(GetNewPVEData(), "lk_modular_pve/get_new_pve_data/"); // last: the game reads it, and asks for a ranking in turn

    JoinFaction();
    Expect(GetInvasionTeamInfo(), "lk_invasion/team/get_teams_info/", "faction_id=faction");
    Expect(GetSingleInvasionTeamInfo("a"), "lk_invasion/team/get_a_team_info/", "team_id=a");
    Expect(JoinInvasionTeam("a", 1), "lk_invasion/team/join_team/", "team_index=1 faction_id=a");
    Expect(LeaveInvasionTeam(), "lk_invasion/team/leave_team/");
    Expect(PromoteInvasionTeamLeader("a"), "lk_invasion/team/promote_leader/", "player_id=a");
    Expect(DemoteInvasionTeamPlayer("a"), "lk_invasion/team/demote_player/", "player_id=a");
    Expect(KickInvasionTeamMember("a"), "lk_invasion/team/leader_kick_player/", "player_id=a");
    Expect(OpenInvasionTeam(), "lk_invasion/team/open_team_outside/");
    Expect(CloseInvasionTeam(), "lk_invasion/team/close_team_outside/");
    Expect(SearchInvasionTeam(1, 2), "lk_invasion/team/player_search_team/", "expected_short_list_size=1 last_talent_noise=2");
    Expect(GetMapData(), "lk_invasion/map/get_map_data/");
    Expect(GetInvasionElementDataDetail(1, 2), "lk_invasion/map/get_element_data_detail/", "team_position=1 element_index=2");
    Expect(SetInvasionDefenseSlot(1, 2, 3, 4, {"a"}), "lk_invasion/map/set_defensive_slot/",
        R"(team_position=1 element_index=2 node_index=3 slot_index=4 wrestlers=["a"])");
    Expect(RemoveInvasionDefenseSlot(1, 2, 3, 4), "lk_invasion/map/remove_defensive_slot/",
        "team_position=1 element_index=2 node_index=3 slot_index=4");
    Expect(InvasionPingSignal(1, 2), "lk_invasion/map/ping_signal/", "team_position=1 element_index=2");
    Expect(InvasionRemovePingSignal(1, 2), "lk_invasion/map/remove_ping_signal/", "team_position=1 element_index=2");
    Expect(GetInvasionBattleLogs("a"), "lk_invasion/map/get_battle_logs/", "team_id=a");
    Expect(GetInvasionData(), "lk_invasion/overall/get_invasion_data/");
    Expect(GetInvasionStateData(), "lk_invasion/overall/get_invasion_state/");
    Expect(GetInvasionResultData(), "lk_invasion/overall/get_invasion_result/");
    Expect(ClaimInvasionRewardData(), "lk_invasion/overall/claim_invasion_reward/");
    Expect(ResetInvasionEnergy("a"), "lk_invasion/overall/reset_energy/", "invasion_id=a");
    Expect(GetSyndicateSymbols({"a"}), "lk_invasion/overall/get_syndicates_symbol/", R"(syndicate_ids=["a"])");
    Expect(WriteInvasionLog("a", "b"), "lk_invasion/overall/write_invasion_debug_log/", "file_name=a data=b");
    Expect(GetLeaderboardTopLeagueData(), "lk_invasion/leaderboard/get_top_100_highest_league/");
    Expect(GetLeaderboardMyLeagueData(), "lk_invasion/leaderboard/get_top_100_my_league/");
    Expect(TakeOverEmptyCity("a"), "lk_invasion/match/takeover_empty_city/", "element_id=a");
    Expect(InvasionStartMatch("a", "b", "c", {PlayerInfoScript::Resources().GetWrestler(star)}), "lk_invasion/match/start_match/",
        "element_id=a node_id=b slot_id=c wrestlers=[\"" + star + "\"]");
    Expect(InvasionEndMatch("a", "b", "c", {"d"}, {"e"}, {1}, {}, 2, true), "lk_invasion/match/end_match/",
        R"(element_id=a node_id=b slot_id=c damage_list=[1] wrestler_ids=["d"] opponent_wrestler_ids=["e"] opponents=[0] )"
        "loot_gems_destroyed=2 win=1");
    Expect(InvasionDisruptMatch("a", "b", "c", "d", "e"), "lk_invasion/match/disrupt_match/",
        "element_id=a node_id=b slot_id=c match_id=d reason=e");
}

void RequestsTest::Season()
{
    Expect(GetRulesBasedEvents(), "lk_rules_events/get_active_events/");
    Expect(GetRulesBasedEventsProgress(nullptr, true), "lk_rules_events/get_progress/", "include_coming=1");
    Expect(GetRulesBasedEventProgress("a"), "lk_rules_events/get_event_progress/", "event_id=a");
    Expect(GetRulesBasedEventPointMethodProgress("a"), "lk_rules_events/get_point_method_progress/", "event_id=a");
    Expect(GetRulesBasedEventPointMethodProgress("a", List<std::string>()), "lk_rules_events/get_point_method_progress/",
        "pm_ids=[] event_id=a");
    Expect(GetRulesBasedEventLeaderboard("a"), "lk_rules_events/get_leaderboard/", "event_id=a");
    Expect(GetRulesBasedEventLeaderboardFaction("a"), "lk_rules_events/get_faction_leaderboard/", "event_id=a");
    Expect(UpdateRulesBasedEvent({"a"}, {"b"}), "lk_rules_events/update_events/", R"(join_event_ids=["a"] get_progress_event_ids=["b"])");
    Expect(ClaimRulesBasedEventMilestoneReward("a", true, nullptr, "b"), "lk_rules_events/claim_milestone_reward/",
        "event_id=a single_claim=True milestone_id=b allow_open_bag=1");
    Expect(ClaimAllReward("a"), "lk_rules_events/claim_all_rewards/", "event_id=a");
    Expect(ClaimFreeSS("a"), "lk_rules_events/claim_css/", "event_id=a");
    Expect(GetRcProgress(), "lk_reactivation/get_reactivation_progression/",
        "league_id=" + std::to_string(PlayerInfoScript::League().CurrentLeagueLevel()));
    Expect(ClaimRcReward("a"), "lk_reactivation/claim_reactivation_challenge_rewards/", "challenge_id=a");
    Expect(DebugUnlockNextRcTask("a"), "lk_reactivation/debug_unlock_challenge/", "challenge_id=a");
    Expect(DebugCompleteRcTask("a"), "lk_reactivation/debug_complete_challenge/", "challenge_id=a");

    Expect(GetMissions(true), "daily_mission/get_daily_missions/", "force_renew=True");
    Expect(ClaimMission("a"), "daily_mission/claim_daily_mission/", "daily_mission_id=a");
    Expect(ClaimMissionAll("a"), "daily_mission/claim_daily_mission_all/", "daily_mission_id=a");
    Expect(DumpMission("a"), "mission/dump_mission/", "mission_id=a");
    Expect(RushMission("a"), "mission/rush_mission/", "mission_id=a");
    Expect(ClaimMissionGrabBag(), "mission/claim_grab_bag/");
    Expect(GetPlayerLeague(1), "lk_league/get_player_league_data/", "last_update_time=1");
    Expect(ClaimDailyMissionR42("a"), "lk_league/claim_daily_missions_r42/", "daily_mission_id=a");
    Expect(ClaimDailyMilestone(1), "lk_league/claim_daily_milestones_rewards/", "ms_idx=1");
    Expect(ClaimObjectiveReward("a"), "lk_league/claim_objective_rewards/", "obj_id=a");
    Expect(ClaimLaurelMileStoneReward(2, nullptr, true), "lk_league/claim_laurel_milestones_rewards/", "ms_idx=2 is_premium=1");
    Expect(ClaimLaurelMileStoneReward(2, nullptr, true, true), "lk_league/claim_laurel_milestones_rewards/", "ms_idx=2");
    Expect(ClaimRetroactiveReward(), "lk_league/claim_retroactive_rewards/");
    Expect(GetMailsUnreadCount("a"), "ic_mail/get_mail_unreads/", "list_mailbox=a");
    Expect(GetMail("a"), "ic_mail/get_mail/", "mail_id=a");
    Expect(GetMail("a", "b", 1, 2), "ic_mail/get_mail_range/", "mailbox=a prev_mail_id=b date=1 count=2");
    Expect(GetMailR37("a", 1, 2), "ic_mail/r37/get_mail_range/", "list_mailbox=a date=1 count=2");
    Expect(GetMailbox("a"), "ic_mail/get_mailbox/", "mailbox=a");
    Expect(ReadMail("a"), "ic_mail/read_mail/", "mail_id=a");
    Expect(FlagMail("a", true), "ic_mail/flag_mail/", "mail_id=a value=1");
    Expect(DeleteMail("a"), "ic_mail/delete_mail/", "mail_id=a");
    Expect(DeleteMail(List<std::string>{"a"}), "ic_mail/delete_mail_list/", R"(json_mail_ids=["a"])");
    Expect(ClaimMailRewards({"a"}, nullptr, 1), "ic_mail/claim_mail_rewards/", R"(mail_ids=["a"] allow_delete=1)");
    Expect(SellMailBeltRuneRewards({"a"}), "ic_mail/sell_belt_rune_mails/", R"(mail_ids=["a"])");
    Expect(SendUserMail("a", "b", "c", "d"), "ic_mail/send_user_mail/", "dst_id=a subject=b body=c extra=d");
    Expect(SendUserMailByName("a", "b", "c", "d"), "ic_mail/send_user_mail_by_name/", "dst_name=a subject=b body=c extra=d");

    Expect(ClaimNewbieTorvoQuest("a"), "lk_newbie/quest/claim_quest_reward/", "quest_id=a");
    Expect(GetNewbieTorvoQuestHistory(), "lk_newbie/quest/get_quest_history/");
    Map<std::string, int64_t> wallet;
    wallet.Set("Cash", 250);
    PlayerInfoScript::Resources().SetCurrencyInventory(wallet);
    Expect(ResetUserFromModularTutorial("a"), "lk_newbie/tutorial/reset_user_from_tutorial/", R"(tutorial_id=a currencies={"Cash":"250"})");
    Expect(ResetCurrentQuest("a"), "lk_newbie/debug/reset_quest/", "quest_id=a");
    Expect(SkipCurrentQuest("a"), "lk_newbie/debug/skip_quest/", "quest_id=a");
    Expect(SkipAllQuest(), "lk_newbie/debug/skip_all_quests/");
    Expect(ChangeQuestState("a"), "lk_newbie/debug/change_quest_state/", "quest_id=a");
    Expect(ChangeQuestProgress("a"), "lk_newbie/debug/add_quest_progress/", "quest_id=a");
    Expect(ResetAllQuests(), "lk_newbie/debug/reset_all_quests/");
    Expect(ForceEndNewbieRBE(), "lk_newbie/debug/end_newbie/");
    Expect(ForceEndCurrentNewbieRBE(), "lk_newbie/debug/end_current_newbie_rbe/");
}
