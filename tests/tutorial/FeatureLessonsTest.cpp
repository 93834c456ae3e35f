#include "app/assets/LKAssetBundleDownloader.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/chat/HealHelp.h"
#include "net/ICMPMessageType.h"
#include "store/purchase/LKIAPManager.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "tutorial/TutorialObject.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

#include <algorithm>

// Lessons of features, on the screens to which they point.
class FeatureLessons : public HomeFixture {
public:
    explicit FeatureLessons(const char* player = R"({"faction": {"syndicate_id": "faction-7", "role": "Recruit"}})")
        : HomeFixture(Json::Parse(player))
    {
        WaitForLeague();
    }
    static TutorialController& The() { return *TutorialController::Instance(); }
    // Does what the lesson wants, to its end. Answers the steps that were shown.
    static void Forget(const char* block)
    {
        TutorialDataManager& table = TutorialDataManager::Instance();
        table.ResetBlockCompletion(table.GetBlock(block));
    }
    static void DeclineNotifications() // some lessons end with a question
    {
        Seconds(1);
        Settle();
        if (TopScreen() == "frontEnd_notification_prompt_r52") GoBack();
    }
    enum class By { Finger, Keys };
    static std::string Follow(const std::string& block, std::string_view upTo = "", By by = By::Finger)
    {
        DeclineNotifications();
        EXPECT_TRUE(The().IsAnyTutorialActive() || The().StartTutorialBlock(block)) << block;
        std::string steps;
        for (Ptr<TutorialState> last;
            Until([&] { return !The().IsAnyTutorialActive() || (The().DisplayedState() && The().DisplayedState() != last); }, 25);) {
            if (!The().IsAnyTutorialActive()) break;
            last = The().DisplayedState();
            steps += last->ID.substr(last->ID.find_last_of('_') + 1) + " ";
            Seconds(0.8);
            if (!The().DisplayedState()) continue;
            Picture(last->ID);
            if (by == By::Keys) PressKey(Key::Return);
            else if (last->UseFullScreenCollider()) Press("Collider");
            else Press(last->ObjectList[0]->GetObject().GetPath());
            if (last->ID == upTo) return steps;
        }
        const Ptr<TutorialState> left = TutorialController::GetActiveState();
        EXPECT_FALSE(left) << "stands at " << (left ? left->ID : "") << " on " << TopScreen();
        EXPECT_TRUE(Until([&] { return The().IsBlockComplete(block); }, 5)) << block;
        The().ReleaseCurrentTutorial();
        DeclineNotifications();
        EXPECT_FALSE(InputLock::IsLocked()) << block;
        return steps;
    }
};

// The tab key finds nothing but what the lesson wants, and the return key presses that without it, too.
TEST_F(FeatureLessons, CanBeFollowedByKeys)
{
    EXPECT_EQ(Follow("R33_Daily_Mission_No_Torvo_Mission", "R33_Daily_Mission_No_Torvo_Mission_Home", By::Keys), "Home ");
    ASSERT_TRUE(Until([] { return The().DisplayedState() && The().DisplayedState()->UseFullScreenCollider(); }, 10));
    EXPECT_EQ(TopScreen(), "frontEnd_daily_mission_main");
    PressKey(Key::Return);
    EXPECT_TRUE(Until([] { return !The().IsAnyTutorialActive(); }, 5));
    Tap("Bar/Home");
    DeclineNotifications();
    ASSERT_TRUE(The().StartTutorialBlock("VipR25_VipInActive"));
    ASSERT_TRUE(Until([] { return bool(The().DisplayedState()); }, 10));
    Seconds(1);
    for (int i = 0; i < 3; ++i) {
        PressKey(Key::Tab);
        EXPECT_EQ(EventSystem::Current().GetSelected(), FindObject("Panel/Vip"));
    }
    EXPECT_EQ(Follow("VipR25_VipInActive", "", By::Keys), "1 2 3 ");
}

TEST_F(FeatureLessons, ShowTheLeague)
{
    EXPECT_FALSE(The().StartTutorialBlock("NewPlayerLeagueR42")) << "the league has nothing to give yet";
    const Value won = ValueMap{{"point", 10}, {"claimed", false}}; // matches
    server.Change([&](Value& player) { player["league"]["objectives"].Set("O3", won); });
    server.Push(ValueList{ICMPMessageType::PLAYER_LEAGUE_CHANGE, 0, ValueMap{{"league_objective", ValueMap{{"O3", won}}}}});
    Seconds(1);
    EXPECT_EQ(Follow("NewPlayerLeagueR42"), "HomeScreen TapLeagueObject ");
    GoBack();
    EXPECT_EQ(Follow("NewPlayerDailyMissionR42"), "HomeScreen LeagueScreen ");
    GoBack();
    EXPECT_EQ(Follow("LaurelTutorialR42"), "HomeScreen Track ");
}

struct FirstLeagueLessons : FeatureLessons {
    FirstLeagueLessons()
        : FeatureLessons(
              R"({"league": {"id": 1, "points": 0, "since": 1, "mission_points": 0, "claimed_missions": [], "claimed_milestones": [],
            "changed": 1, "objectives": {"O1": {"point": 3, "claimed": false}, "O1b": {"point": 1, "claimed": true}}}})")
    {
    }
};
TEST_F(FirstLeagueLessons, AreLeftOutForWhoHasCollectedThere)
{
    Forget("NewPlayerLeagueR42");
    Tap("Tabs/Roster");
    Tap("Bar/Home");
    EXPECT_TRUE(Until([] { return The().IsBlockComplete("NewPlayerLeagueR42"); }, 5));
    EXPECT_FALSE(The().IsAnyTutorialActive());
}

// Leagues and missions for who comes back to them, the odd jobs once a newcomer's own quests are done.
TEST_F(FeatureLessons, ShowWhatIsDoneEachDay)
{
    Forget("R33_Daily_Mission_No_Torvo_Mission");
    Forget("R33_Daily_Mission_Has_Torvo_Mission");
    Tap("Tabs/Roster");
    Tap("Bar/Home");
    EXPECT_TRUE(Until([] { return The().IsAnyTutorialActive(); }, 5)) << "it begins by itself";
    EXPECT_EQ(Follow("R33_Daily_Mission_No_Torvo_Mission"), "Home Page ");
    EXPECT_EQ(TopScreen(), "frontEnd_daily_mission_main");
    Tap("Bar/Home");
    EXPECT_EQ(Follow("R33_Daily_Mission_Has_Torvo_Mission"), "Home Page ");
    Tap("Bar/Home");
    EXPECT_FALSE(The().StartTutorialBlock("OldPlayerR42DailyMission")) << "there is no present yet";
    Forget("OldPlayerR42");
    EXPECT_EQ(Follow("OldPlayerR42"), "HomeMenu LeagueScreen Missions TapOnButtonGo ");
    EXPECT_TRUE(Reaches("frontEnd_grabBag", 20));
    Settle();
    GoBack();
    server.Change([&](Value& player) { player["league"].Set("mission_points", 20); });
    PlayerInfoScript::League().ForceUpdateData();
    Settle();
    Forget("OldPlayerR42DailyMission");
    EXPECT_EQ(Follow("OldPlayerR42DailyMission"), "TapOnDailyMission TapOnClaimableReward ");
    Tap("Bar/Home");
    Forget("NewPlayerLeagueR42");
    Forget("OldPlayerR42");
    Tap("Tabs/Roster");
    Tap("Bar/Home");
    Seconds(3);
    EXPECT_FALSE(The().IsAnyTutorialActive()) << "one lesson is enough until the next match";
}

TEST_F(FeatureLessons, ShowWhatElseThereIs)
{
    EXPECT_EQ(Follow("VipR25_VipInActive"), "1 2 3 ");
    EXPECT_EQ(TopScreen(), "frontEnd_vip_room");
    EXPECT_EQ(Follow("VipR25_Ambush"), "2 ");
    Tap("Bar/Home");
    Tap("Tabs/Roster");
    EXPECT_EQ(Follow("Shard_Introduce"), "1 ");
}

// The first purchase makes a member. Once that has been celebrated, the lesson leads into the room.
TEST_F(FeatureLessons, WelcomeAMember)
{
    for (const char* block : {"VipR25_VipActive", "VipR25_VipInActive"}) Forget(block);
    LKIAPManager::Instance()->PurchaseProduct("cash_suitcase", "Cash_Suitcase", "Offer_Suitcase");
    for (const char* part : {"suitcase", "level", "prize"}) {
        ASSERT_TRUE(Until([] { return IsShown("Continue"); }, 70)) << part;
        Press("Continue");
        ASSERT_TRUE(Until([] { return !IsShown("Continue"); })) << part;
    }
    EXPECT_TRUE(Until([] { return The().IsAnyTutorialActive(); }, 10)) << "it begins by itself on " << TopScreen();
    EXPECT_EQ(Follow("VipR25_VipActive"), "1 2 ");
    EXPECT_EQ(TopScreen(), "frontEnd_vip_room");
    Seconds(2);
    Picture("member");
    Tap("Bar/Home");
    Seconds(3);
    EXPECT_FALSE(The().IsAnyTutorialActive()) << "it comes once";
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

// Who becomes one in front of the shut door hears the rest of it there.
TEST_F(FeatureLessons, WelcomeAMemberAtTheDoor)
{
    Forget("VipR25_VipActive");
    ToastController::Instance()->block = true; // that a boss has come, say, would cover the title bar
    ToastController::Instance()->OnClickSkipAll();
    Seconds(1);
    Press("Panel/Vip");
    ASSERT_TRUE(Reaches("frontEnd_vip_room"));
    Settle();
    Seconds(2);
    Picture("door");
    LKIAPManager::Instance()->PurchaseProduct("subs_gold_month", "Subs_Gold_Month", "");
    for (const char* part : {"seat", "level", "prize"}) {
        ASSERT_TRUE(Until([] { return IsShown("Continue") || The().IsAnyTutorialActive(); }, 70)) << part;
        Picture(part);
        if (!IsShown("Continue")) break;
        Press("Continue");
        ASSERT_TRUE(Until([] { return !IsShown("Continue"); })) << part;
    }
    EXPECT_EQ(Follow("VipR25_VipActive"), "2 ");
    EXPECT_EQ(TopScreen(), "frontEnd_vip_room");
    Picture("door-open");
    Tap("Bar/Home");
    Seconds(3);
    EXPECT_FALSE(The().IsAnyTutorialActive()) << "it comes once";
}

TEST_F(FeatureLessons, ShowTheFaction)
{
    Tap("/BottomMenuController/Bar/Tabs/Factions");
    ASSERT_TRUE(Reaches("frontEnd_allianceMain"));
    Settle();
    EXPECT_EQ(Follow("FactionR47_Home"), "1 2 4 6 ");
    EXPECT_EQ(Follow("FactionHeal"), "1 TapEmptySlot ");
    GoBack();

    // Who finds the chat by himself learns there how the others help.
    Forget("FactionHeal");
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers[0];
    superstar->HPInjuredTime = TFUtils::EpochTimeUint();
    ASSERT_TRUE(HealHelp::CanAskFor(*superstar));
    FactionChatPopupController::Open();
    EXPECT_TRUE(Until([] { return The().IsStateActive("FactionHeal_TapEmptySlot"); }, 10));
    EXPECT_EQ(Follow("FactionHeal"), "TapEmptySlot ");
    superstar->HPInjuredTime = 0;
    GoBack();
    GoBack();
}

TEST_F(FeatureLessons, ShowAContest)
{
    Forget("NewContestR44");
    Tap("/BottomMenuController/Bar/Tabs/Contests");
    EXPECT_TRUE(Until([] { return The().IsAnyTutorialActive(); }, 5)) << "it begins by itself";
    EXPECT_EQ(Follow("NewContestR44"), "Step1 Step2 Step5 Step7 Step9 Step10 Step11 ");
}

TEST_F(FeatureLessons, SendSomebodyOnAnOuting)
{
    for (const char* block : {"FactionR23_PROffice_P1", "FactionR23_PROffice_P2"}) Forget(block);
    Tap("/BottomMenuController/Bar/Tabs/Factions");
    ASSERT_TRUE(Reaches("frontEnd_allianceMain"));
    Settle();
    Press("Outings/Places/Outing(Clone)");
    EXPECT_TRUE(Until([] { return The().IsAnyTutorialActive(); }, 5)) << "the first tap is answered by the referee";
    EXPECT_EQ(Follow("FactionR23_PROffice_P1"), "1 2 3 8 ");
    EXPECT_EQ(Follow("FactionR23_PROffice_P2"), "1 2 5 6 12 ");
    EXPECT_TRUE(Until([] { return IsShown("Buttons/Done"); }, 20)) << TopScreen();
    Press("Buttons/Done");
    ASSERT_TRUE(Until([] { return The().IsStateActive("FactionR23_PROffice_P2_State_14") && The().DisplayedState(); }, 10)) << TopScreen();
    Picture("outing-taught");
    Press("Collider");
    Settle();
    EXPECT_FALSE(The().IsAnyTutorialActive());
    EXPECT_FALSE(InputLock::IsLocked());
    EXPECT_EQ(server.Player()["outing_lesson"].To<int>(), 1);
}

// His first outing is under way, and nobody speaks.
TEST_F(FeatureLessons, SayWhatTrainersAreFor)
{
    Forget("Trainer_Set_New");
    const auto& superstars = PlayerInfoScript::Resources().Wrestlers;
    const auto known = std::ranges::find_if(superstars, [](const Ptr<WrestlerItem>& one) { return one->StartedRarity > 1; });
    UIManager::Instance()->QueuePush("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", *known}}));
    Settle();
    Press("Tabs/Trainers");
    EXPECT_EQ(Follow("Trainer_Set_New"), "Page ");
    EXPECT_EQ(TopScreen(), "frontEnd_roster_ss");
}

TEST_F(FeatureLessons, HoldNobodyBackWhoLeaves)
{
    for (const char* block : {"FactionR23_PROffice_P1", "FactionR23_PROffice_P2"}) Forget(block);
    Tap("/BottomMenuController/Bar/Tabs/Factions");
    ASSERT_TRUE(Reaches("frontEnd_allianceMain"));
    Settle();
    Press("Outings/Places/Outing(Clone)");
    EXPECT_EQ(Follow("FactionR23_PROffice_P1"), "1 2 3 8 ");
    EXPECT_EQ(Follow("FactionR23_PROffice_P2", "FactionR23_PROffice_P2_State_6"), "1 2 5 6 ");
    Seconds(1);
    GoBack();
    ASSERT_EQ(TopScreen(), "frontEnd_main_menu_root") << "the back key works";
    EXPECT_FALSE(The().IsAnyTutorialActive());
    Seconds(60);
    Tap("/BottomMenuController/Bar/Tabs/Factions");
    Settle();
    Picture("outing-back");
    EXPECT_TRUE(Until([] { return The().IsStateActive("FactionR23_PROffice_P2_State_12") && The().DisplayedState(); }, 20))
        << "they have come back";
}

struct FlagLesson : FeatureLessons {
    FlagLesson() : FeatureLessons(R"({"flags": {}, "flag_slots": []})") {}
};
TEST_F(FlagLesson, GivesThePlayerHisFirstFlag)
{
    const int64_t coins = server.Player()["currencies"]["SoftCurrency"].To<int64_t>();
    Forget("PerkR24");
    Tap("Tabs/Roster");
    EXPECT_EQ(Follow("PerkR24"), "Step1 ForceTapUnlockButton Step5 WaitForFlag ForceTapUnlockFlag Step13 ForceTapEquipFlag ");
    EXPECT_EQ(server.Player()["flag_slots"][0]["equip"].Text(), "Flag_Towel");
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency"), coins);
}

// ---- The rest of the game is downloaded behind the first steps

struct DownloadGate : HomeFixture {};

TEST_F(DownloadGate, LeadsHomeOnceAllIsThere)
{
    TutorialController& gate = *TutorialController::Instance();
    Event<>& done = LKAssetBundleDownloader::onDownloadFullAssetBundleDone;
    NewbieModularFTUEController::Instance()->downloadFullAssetBundle = true;
    for (int i = 0; i < 2; ++i) LessonWords::Do(gate, "ErrorCaculateAssetBundleDownloadSize"); // a hasty second try
    ASSERT_TRUE(Until([&] { return done.HasListeners(); }, 20));
    const Ref<TutorialController> before = &gate;
    done();
    EXPECT_FALSE(done.HasListeners()) << "it leads home once";
    EXPECT_FALSE(NewbieModularFTUEController::Instance()->downloadFullAssetBundle);
    EXPECT_TRUE(Until([&] { return !before && TopScreen() == "frontEnd_main_menu_root"; }, 60)) << TopScreen();
}
