// One player, two phones: he plays on where he has signed in last.
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleMessages.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/net/HubClient.h"
#include "engine/net/WebSocket.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/OtherPhone.h"
#include "tests/support/Purse.h"
#include "ui/popups/SimplePopupController.h"

struct TwoPhonesTest : HomeFixture {
    TwoPhonesTest() : HomeFixture(SystemLanguage::English) { Settle(); }
    // Waits up to three seconds for the popup. Its activity is checked before its data is read,
    // and its title tells it from other popups.
    static bool IsToldOfOther()
    {
        const SimplePopupController& popup = *SimplePopupController::Instance();
        const auto isTold = [&] {
            return popup.IsActive() && popup.currentPopupData()->Title == ZQXLocalization::Get("!!MULTI_DEVICE_TITLE");
        };
        return Until(isTold, 3);
    }
    OtherPhone other{server};
};

TEST_F(TwoPhonesTest, WhatHasBegunOnOneGoesOnOnTheOther)
{
    // The second sign-in makes this phone the old one. Pressing Yes later signs in here again and
    // turns the roles round, which is why the other phone's next request gets an error.
    other.SignIn();
    EXPECT_TRUE(IsToldOfOther());
    EXPECT_TRUE(other.Ask("lk_userdata/claim_daily_rewards/")["success"].Bool()); // and that phone's battery dies
    Press("Panel/Buttons/Yes");
    Seconds(0.5);
    ASSERT_TRUE(ReachesFrontEnd());
    EXPECT_TRUE(other.Ask("lk_userdata/r52/get_daily_rewards/").Contains("error"));

    // Read after the return to this phone and before the button is pressed, so that the gain below
    // comes from the reward the other phone had started to claim.
    const int64_t coins = server.Player()["currencies"]["SoftCurrency"].To<int64_t>();
    Settle();
    Press("Right/DailyRewardRoot/Button");
    Seconds(1);
    EXPECT_GT(server.Player()["currencies"]["SoftCurrency"].To<int64_t>(), coins);
}

TEST_F(TwoPhonesTest, WhoWakesTooLateReadsWhy)
{
    // Paused before the other phone signs in, so that this one is asleep when it happens and has
    // to learn of it after waking.
    App::SetPaused(true);
    other.SignIn();
    server.Fail("v2/subscribe", Fault::NoReply, 100); // the refusals have to tell it
    App::SetPaused(false);
    EXPECT_TRUE(IsToldOfOther());
}

TEST_F(TwoPhonesTest, TheRoomsOfBossesListenToTheNewOneAlone)
{
    const auto hub = New<HubClient>(server.Url("lobby") + "?access_token=" + PlayerInfoScript::Instance()->lobbyAccessToken);
    hub->Connect().Catch([](const std::exception& error) { ADD_FAILURE() << error.what(); });
    Seconds(1);
    std::string heard;
    // The same open connection asks twice, first as the current session and then after the other
    // phone has signed in. The refusal shows that the right to ask is checked for each call and
    // not just on connecting.
    for (const bool isOld : {false, true}) {
        if (isOld) other.SignIn();
        hub->Invoke("GetLobbyData", {""}).Then([&](const Value&) { heard += "answer "; }).Catch([&](const std::exception&) {
            heard += "refusal ";
        });
        Seconds(1);
    }
    EXPECT_EQ(heard, "answer refusal ");
    hub->Close();
}

// It plays by itself there, until somebody puts it away.
TEST_F(TwoPhonesTest, AMatchThatTheOldOneEndsIsPaidOnTheNewOne)
{
    struct Match : Shared {
        Ptr<WebSocket> socket;
        bool isOver = false;
        // Answers each frame with the next index, so frame 4 is followed by action 5, which keeps
        // the match going without a player. Once "Victory" has been seen, isOver stays set and
        // nothing more is sent.
        void PlayOn(const std::string& bytes)
        {
            BattleActionData frame, next;
            frame.ParseFromString(bytes);
            isOver |= frame.data() == "Victory";
            next.set_type(int(UserActions::UseAutoPlay));
            next.set_index(frame.index() + 1);
            if (!isOver) socket->SendBytes(next.SerializeAsString());
        }
    };
    other.SignIn();
    // The fighter has to be one the player owns, because his injury is looked up in the player's
    // own list at the end.
    const std::string own(PlayerInfoScript::Resources().Wrestlers[0]->Form->ID);
    // 500 health at level 50 against 1 at level 1, so that the match ends in a victory and soon.
    const Value strong = ValueMap{{"ID", own}, {"CurrentHP", 500}, {"Level", 50}, {"Loadout", ValueList{"JawJab"}}},
                weak = ValueMap{{"ID", "SS_1021B"}, {"CurrentHP", 1}, {"Level", 1}, {"Loadout", ValueList{"JawJab"}}};
    const Value battle =
        ValueMap{{"randomSeed", 7}, {"playerWrestlersList", ValueList{strong}}, {"opponentWrestlersList", ValueList{weak}}};
    // Messages read [type, code, data], so this takes the first message, its data and the first
    // entry in there.
    const Value place = other.Ask("lk_battle/start_match/",
        {{{"quest_id", "Q_QXN_001"}, {"match_type", "pve"}, {"battle_data", Json::Write(battle)}}})["data"][0][2][0];
    const auto match = New<Match>();
    match->socket = New<WebSocket>(place["battle_domain"].Text() + "battle/play?battleid=" + place["battle_id"].Text());
    match->socket->Open();
    Press("Panel/Buttons/Yes");
    Seconds(0.5);
    ASSERT_TRUE(ReachesFrontEnd());
    Settle();

    // Listening starts after this phone has taken the player back. The first action goes out
    // below, so the match is played and won by a session that is already the old one.
    match->socket->onBytes += Bind(match.get(), &Match::PlayOn);
    BattleActionData first;
    first.set_type(int(UserActions::UseAutoPlay));
    first.set_index(1);
    match->socket->SendBytes(first.SerializeAsString());
    EXPECT_TRUE(Until([&] { return match->isOver; }, 60));
    // Gives the payment time to reach both the server's record and this screen before they are
    // compared.
    Seconds(1);
    EXPECT_EQ(DifferencesInPurse(server.Player()), "") << "on the screen / on the server";
    EXPECT_EQ(server.Player()["mail"].List().back()["body"], Value("!!UNSEEN_MATCH_WON"));
    const Ptr<WrestlerItem> fighter = PlayerInfoScript::Resources().GetWrestler(own);
    EXPECT_LT(fighter->GetCurrentHP(), fighter->HP()) << "he is hurt on both";
    int stars = 0;
    PlayerInfoScript::Progress().GetQuestStarCount(0, QuestDataManager::Instance().GetData("Q_QXN_001"), stars);
    EXPECT_GT(stars, 0);
    match->socket = nullptr; // it holds the match, which holds it
}
