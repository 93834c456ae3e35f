#include "app/home/BottomMenuController.h"
#include "core/InputLock.h"
#include "engine/core/Json.h"
#include "engine/ui/Image.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"

static const char* const kFactions = "/BottomMenuController/Bar/Tabs/Factions";

// A player who has belonged to one of the people's factions for a while.
class MemberTest : public HomeFixture {
public:
    MemberTest() : HomeFixture(Json::Parse(R"({"faction": {"syndicate_id": "faction-7", "role": "Recruit"}})")) { WaitForLeague(); }
    static AllianceData& Faction() { return *AllianceManager::Instance()->PlayerAlliance; }
};

TEST_F(MemberTest, CanTryTheWayToHisFactionAgain)
{
    BottomMenuController& menu = *BottomMenuController::Instance();
    menu._showWelcomePromptThisSession = true;
    server.Fail("ic_syndicate/get_faction_quests/", Fault::Closed);
    Press(kFactions);
    Seconds(3);
    EXPECT_GE(server.CountRequests("ic_syndicate/get_faction_quests/"), 1);
    EXPECT_FALSE(menu.lockButtonBottom->CatchesTouches());
    EXPECT_FALSE(InputLock::IsLocked());
    EXPECT_FALSE(SimplePopupController::Instance()->IsActive());
    Press(kFactions);
    EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_faction_member_r47"; }, 10)) << TopScreen();
}
