#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/system/Device.h"
#include "items/flags/FlagManager.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Legibility.h"
#include "ui/popups/SimplePopupController.h"

namespace {

// The player's slots for flags, from the roster.
class FlagScreens : public HomeFixture {
public:
    explicit FlagScreens(const Value& player = {}) : HomeFixture(player) { Open(); }
    explicit FlagScreens(SystemLanguage language) : HomeFixture(language) { Open(); }

    void Open()
    {
        WaitForLeague();
        Press("Roster");
        Settle();
        Press("Mine/Flags");
        Settle();
        ASSERT_EQ(TopScreen(), "frontEnd_flag_slot_main");
    }
    static FlagManager& Flags() { return *PlayerInfoScript::Resources().playerFlagManager; }
    static int64_t Coins() { return PlayerInfoScript::Resources().SoftCurrency(); }
    void Tap(const char* path)
    {
        Press(path);
        Settle();
    }
};

class FlagWalk : public FlagScreens, public testing::WithParamInterface<SystemLanguage> {
public:
    FlagWalk() : FlagScreens(GetParam()) {}
};

} // namespace

TEST_P(FlagWalk, EveryPageCanBeRead)
{
    ExpectLegible(*this, "flag-slots");
    Tap("Flag/Flag(Clone)");
    ExpectLegible(*this, "flag-slot-actions");
    Tap("Actions/Info");
    ASSERT_EQ(TopScreen(), "frontEnd_flag_info");
    ExpectLegible(*this, "flag-info");
    Tap("Panel/Close");
    Tap("Flag/Flag(Clone)");
    Tap("Actions/Replace");
    ASSERT_EQ(TopScreen(), "frontEnd_flag_main");
    ExpectLegible(*this, "flags");
    Tap("Flies/Flag(Clone)");
    Tap("Flies/Flag(Clone)/Actions/Upgrade");
    Seconds(5);
    ASSERT_EQ(TopScreen(), "frontEnd_flag_upgraded");
    ExpectLegible(*this, "flag-upgraded");
    Tap("Buttons/Go");
    EXPECT_EQ(TopScreen(), "frontEnd_flag_main");
}
INSTANTIATE_TEST_SUITE_P(Languages, FlagWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });
