#include "app/signin/CheckNewPlayerManager_R49.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "gacha/opening/TopScrollBarController.h"
#include "localserver/SampleContent.h"
#include "tests/app/StartFixture.h"
#include "tutorial/GuidedTargets.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/popups/SimplePopupController.h"

struct FirstSteps : StartTest {
    static void Tell(ModularFTUEAction what, const std::string& parameter = "")
    {
        NewbieModularFTUEController::Instance()->CallModularFTUEAction(what, parameter);
    }
    bool Asks(std::string_view target)
    {
        return Until([&] { return bool(FindGuidedTarget(target)); }, 20);
    }
    void Answer(std::string_view name)
    {
        Press("Input/First");
        Input::Type(name);
        Frames(2);
        Press("Buttons/Ok");
    }
};

TEST_F(FirstSteps, FromTheFirstMatchToAFreeHome)
{
    for (const auto& [key, value] : SampleContent().NewBeginner().Map()) server.player.Set(key, value);
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Press("First");
    ASSERT_TRUE(Until([] { return bool(FindObject("Speech/Panel")); }, 30));
    server.player.Set("battle_result", ValueMap{{"victory", true}, {"stars", 3}, {"loot_gems", 0}});
    Tell(ModularFTUEAction::onSwipeGem);
    Tell(ModularFTUEAction::onScreenLoad, "Victory_Cinematic"); // before all has been said
    Tell(ModularFTUEAction::onButtonTap, "BTN_VICTORY_CONTINUE");

    ASSERT_TRUE(Until([] { return bool(FindObject("Input/First")); }, 30));
    Answer("Gwendolyn"); // who exists
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->GetInputValue() == "Gwendolyn2"; }));
    Press("Buttons/Ok");
    ASSERT_TRUE(Until([] { return !FindObject("Input/First"); }));
    StartUp().ReloadGame(); // somebody comes back later: he has a name, and the rest is still to come

    ASSERT_TRUE(ReachesHome());
    Press("Tabs/Loot");
    ASSERT_TRUE(Asks("BTN_PREMIUM_SS_GACHA"));
    Press(FindGuidedTarget("BTN_PREMIUM_SS_GACHA")->GetName());
    Press("Packs/1");
    ASSERT_TRUE(Until([] { return TopScrollBarController::Instance() && TopScrollBarController::Instance()->isLoadDone; }, 20));
    for (; FindObject("TapArea"); Seconds(0.2)) Press("TapArea");
    ASSERT_TRUE(Asks("Tap/Words")); // of the superstar's entrance
    Press("Root/Tap");
    ASSERT_TRUE(Asks("BTN_GACHA_OKAY"));
    Press("BottomBar/Button_OK");
    Press("Bar/Home");
    Press("Panel/Go");
    ASSERT_TRUE(Until([] { return NewbieModularFTUEController::IsModularFTUECompleted(); }));
    ASSERT_TRUE(ReachesHome());
    EXPECT_EQ(server.player["posters"]["Poster_1411B"].To<int>(), 1);
    EXPECT_EQ(server.player["currencies"]["SoftCurrency"].To<int>(), 840) << "the first match has paid";
}
