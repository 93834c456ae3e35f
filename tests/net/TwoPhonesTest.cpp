// One player, two phones: he plays on where he has signed in last.
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/net/HubClient.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/OtherPhone.h"
#include "ui/popups/SimplePopupController.h"

struct TwoPhonesTest : HomeFixture {
    TwoPhonesTest() : HomeFixture(SystemLanguage::English) { Settle(); }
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
    other.SignIn();
    EXPECT_TRUE(IsToldOfOther());
    EXPECT_TRUE(other.Ask("lk_userdata/claim_daily_rewards/")["success"].Bool()); // and that phone's battery dies
    Press("Panel/Buttons/Yes");
    Seconds(0.5);
    ASSERT_TRUE(ReachesFrontEnd());
    EXPECT_TRUE(other.Ask("lk_userdata/r52/get_daily_rewards/").Contains("error"));

    const int64_t coins = server.Player()["currencies"]["SoftCurrency"].To<int64_t>();
    Settle();
    Press("Right/DailyRewardRoot/Button");
    Seconds(1);
    EXPECT_GT(server.Player()["currencies"]["SoftCurrency"].To<int64_t>(), coins);
}

TEST_F(TwoPhonesTest, WhoWakesTooLateReadsWhy)
{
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
