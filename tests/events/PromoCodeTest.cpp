#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/ui/InputField.h"
#include "gacha/results/PromoCodeUIController.h"
#include "social/DeepLinkManager.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"

namespace {
struct PromoCodes : HomeSuite {};
} // namespace

TEST_F(PromoCodes, AreGoodOnce)
{
    const std::string longest(25, 'a');
    const std::pair<std::string, bool> looks[] = {{"abc12", false}, {"abc123", true}, {longest, true}, {longest + "a", false},
        {"abc 123", false}, {"abc-123", false}, {"abcdé1", false}};
    for (const auto& [code, isGood] : looks) EXPECT_EQ(PromoCodeUIController::CheckInputCode(code), isGood) << code;

    const auto coins = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency"); };
    const int64_t before = coins();
    static std::string told; // also by the tests that follow
    ICMultiplayerEvent::onRedeemPromoCodeSuccess += [](const List<PromoCodeRewardResponse>& rewards) {
        for (const PromoCodeRewardResponse& reward : rewards) told += reward.itemID + ":" + std::to_string(reward.quantity);
    };
    Open("frontEnd_promo_code_popup");
    const auto redeem = [&](const char* code) {
        FindObject("Content/Code")->GetComponent<InputField>()->SetText(code);
        Press("Buttons/Redeem");
    };
    redeem("LARKSPUR");
    ASSERT_TRUE(Reaches("frontEnd_promo_code_reward"));
    EXPECT_EQ(coins(), before + 1000);
    EXPECT_EQ(told, "SoftCurrency:1000");
    Settle();
    GoBack(); // turns all cards
    Seconds(1);
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_promo_code_popup");
    for (const char* code : {"LARKSPUR", "SUMMERTOUR", "NOTACODE"}) { // used, over, unknown
        redeem(code);
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); })) << code;
        SimplePopupController::Instance()->OnClickYes();
        Settle();
    }
    EXPECT_EQ(coins(), before + 1000);
    GoBack();
}

TEST_F(PromoCodes, ComeWithLinks)
{
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.promo/FIRSTROW");
    ASSERT_TRUE(Reaches("frontEnd_promo_code_popup"));
    Settle();
    EXPECT_EQ(FindObject("Content/Code")->GetComponent<InputField>()->GetText(), "FIRSTROW");
    Press("Buttons/Redeem");
    EXPECT_TRUE(Reaches("frontEnd_promo_code_reward"));
    Settle();
    GoBack();
    Seconds(1);
    GoBack();
    GoBack();
}
