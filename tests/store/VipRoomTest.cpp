#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Transform.h"
#include "engine/system/Preferences.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/room/VipRoomAmbushBubbleController.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "store/vip/room/VipRoomPopupTileController.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// In the back room a member finds all that members have.
class VipRoom : public HomeFixture {
public:
    VipRoom() : HomeFixture(ValueMap{{"vip", ValueMap{{"vip_point", 0}, {"vip_end", TFUtils::EpochTime() + 900000}, {"claimed", 1}}}})
    {
        Become(600);
    }
    void Become(int points) // without the celebration
    {
        server.Change([&](Value& player) { player["vip"].Set("vip_point", points); });
        Preferences::SetInt("lastVipPoint", points);
        PlayerVipInfoManager::Instance()->SetVipInfo("VipPoint", points, true);
    }
    void Open()
    {
        Press("Vip");
        ASSERT_TRUE(Reaches("frontEnd_vip_room"));
        Settle();
        Seconds(2);
    }
};

TEST_F(VipRoom, ShowsAllItsDoorsAtOnce)
{
    Open();
    EXPECT_FALSE(IsShown("Door/Front")); // it has opened
    Picture("VipRoomOpen");
    for (const char* door :
        {"Bags", "Tickets", "Seats", "Tours", "Contests", "Cards", "Chapters", "Gallery", "Offers", "Loot", "Health", "Points", "Presents"})
        EXPECT_TRUE(IsShown(std::string("Inside/") + door)) << door;
    EXPECT_TRUE(IsShown("Inside/Loot/Bubble/New") || !PlayerInfoScript::Player().HasFunction(VIPFunctionType::PremiumLootBoxBonusTier));
    Press("Bubbles/Bags");
    ASSERT_TRUE(Reaches("frontEnd_subs_schedule_reward_details"));
    Settle();
    Tap("Panel/Close");

    Press("Inside/Seats");
    ASSERT_TRUE(Reaches("frontEnd_subs_offer_details_r32"));
    Settle();
    Tap("Panel/Close");
    EXPECT_TRUE(VipRoomBubbleController::IsOpened(VIPFunctionType::Perk));
}

// The first tap asks for the tickets of the day. Then they take their time.
TEST_F(VipRoom, TicketsComeOnceADay)
{
    Open();
    const auto owned = [] { return PlayerInfoScript::Resources().GetAutoClearTicketsAmount(); };
    const auto before = owned();
    Press("Bubbles/Tickets");
    ASSERT_TRUE(Until([&] { return owned()[0] == before[0] + 2; }, 10)); // as level 2 has them
    EXPECT_EQ(owned()[1], before[1] + 1);
    Seconds(4);
    Picture("VipRoomTickets");
    EXPECT_FALSE(VipRoomAmbushBubbleController::CheckCanClaim());
    Press("Bubbles/Tickets"); // tells what they are for
    ASSERT_TRUE(Reaches("frontEnd_vip_object_popup"));
    EXPECT_EQ(owned()[0], before[0] + 2);
}

// A new tier brings another room, the end of VIP shuts the door.
TEST_F(VipRoom, FollowsThePlayersStanding)
{
    const std::string advertised = StoreDataManager::Instance().GetData("Cash_Suitcase")->ProductID();
    EXPECT_FALSE(LKIAPManager::GetProductDetail(advertised));
    Open();
    EXPECT_TRUE(LKIAPManager::GetProductDetail(advertised)) << "its price is known before anybody taps it";
    const Ref<VipRoomPopupTileController> room = FindScreen<VipRoomPopupController>()->GetCurrentRoomTile();
    Become(700);
    Seconds(2);
    EXPECT_TRUE(room); // the same tier
    Become(5000);
    FindScreen<VipRoomPopupController>()->InitVipRoom(); // as the end of the celebration does
    Seconds(2);
    EXPECT_FALSE(room);
    EXPECT_TRUE(FindScreen<VipRoomPopupController>()->GetCurrentRoomTile());

    server.Push(Json::Parse("[25003, 0, {\"vip_end\": 1}]"));
    ASSERT_TRUE(Until([&] { return IsShown("Door/Front"); }));
    Seconds(2);
    Picture("VipRoomShut");
    Press("Body/Bag");
    ASSERT_TRUE(Reaches("frontEnd_subs_schedule_reward_details"));
}

// A ticket wins a mastered quest: it is paid once, and its boxes are opened.
class Ambushes : public HomeFixture {
public:
    Ambushes()
        : HomeFixture(ValueMap{{"quests", ValueMap{{"Q_QXN_001", 3}}},
              {"currencies", ValueMap{{"SoftCurrency", 50000}, {"Autoclear_Ticket1", 1}, {"Autoclear_Ticket2", 1}}}})
    {
    }
};

TEST_F(Ambushes, ATicketWinsAMasteredQuest)
{
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetData("Q_QXN_001");
    ASSERT_TRUE(quest);
    const auto tickets = [] { return PlayerInfoScript::Resources().GetAutoClearTicketsAmount(); };
    const auto before = tickets();
    UIManager::Instance()->QueuePush("frontEnd_ambush_popup", New<ScreenInfo>(ScreenInfo{{"Quest", quest}, {"GameDifficulty", 0}}));
    Settle();
    Picture("Ambush");
    Press("Tickets/3"); // none of them
    EXPECT_TRUE(IsShown("Content/Short"));
    Picture("AmbushShort");
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    server.Fail("pve/ambush/", Fault::NoReply, 1);
    EXPECT_EQ(FindObject("Tickets/2")->GetTag(), "Costs") << "nobody is asked, so a hasty finger must not hit it";
    Press("Tickets/2");
    ASSERT_TRUE(Reaches("frontEnd_ambush_reward_popup_r25", 70));
    Seconds(0.8);
    Picture("AmbushWon");
    EXPECT_EQ(tickets()[1], before[1] - 1);
    EXPECT_GT(PlayerInfoScript::Resources().SoftCurrency(), coins);
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root"));
}
