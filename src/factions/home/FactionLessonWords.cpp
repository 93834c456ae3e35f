// What lessons about factions do. Shades and arrows name what they are about.
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "factions/chat/FactionRequestHelpController.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "store/shops/FactionShopController_r47.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"

using FactionLessons = TutorialController;
using Words = const std::string&;

static Ref<FactionHomeController_r47> FactionHome() { return FindOnStack<FactionHomeController_r47>(); }

static void LetHomeScroll(bool may)
{
    if (const Ref<FactionHomeController_r47> home = FactionHome()) home->LetScroll(may);
}
static void MoveHome(float to)
{
    if (const Ref<FactionHomeController_r47> home = FactionHome()) home->StartRoutine(home->ScrollTo(to));
}

static void Point(FactionLessons& lessons, const char* what)
{
    LessonWords::Do(lessons, std::string("ForceTapButton(") + what + ", TapEnhancedBottomToTop)");
}
static void Shade(FactionLessons& lessons, const char* what) { LessonWords::Do(lessons, std::string("AttachHandToObject(") + what + ")"); }

// ---- The home

static const LessonActions s_factionHome{
    {"FactionR23_Home_Tut4", [](FactionLessons& lessons, Words) { Shade(lessons, "Top/Doors/Shop"); }},
    {"FactionR23_Home_Tut5", [](FactionLessons& lessons, Words) { Shade(lessons, "Top/Tabs/Arena"); }},
    {"FactionR47_Home_State_1", [](FactionLessons& lessons, Words) { Shade(lessons, "Top/Club"); }},
    {"FactionR47_Home_State_2", [](FactionLessons& lessons, Words) { Shade(lessons, "Top/Tabs"); }},
    {"FactionR47_Home_State_3", [](FactionLessons& lessons, Words) { Shade(lessons, "Content/Missions"); }},
    {"FactionR47_Home_State_4",
        [](FactionLessons& lessons, Words) {
            LetHomeScroll(false);
            Point(lessons, "Top/Tabs/Arena");
        }},
    {"FactionR47_Home_State_6", [](FactionLessons& lessons, Words) { Shade(lessons, "Top/Doors"); }},
    {"MoveFactionHomeToTop", [](FactionLessons&, Words) { MoveHome(1); }},
    {"MoveFactionHomeToBottom", [](FactionLessons&, Words) { MoveHome(0); }},
    {"EnableFactionMainScroll", [](FactionLessons&, Words) { LetHomeScroll(true); }},
    {"DisableFactionMainScroll", [](FactionLessons&, Words) { LetHomeScroll(false); }},
    {"CloseShop",
        [](FactionLessons&, Words) {
            if (const Ref<FactionShopController_r47> shop = FindOnStack<FactionShopController_r47>()) shop->CloseScreen();
            if (const Ref<FactionHomeController_r47> home = FactionHome()) home->StartTutorialHealRequest();
        }},
    {"OnEndMainFactionHubTutorial",
        [](FactionLessons&, Words) {
            LetHomeScroll(true);
            if (const Ref<FactionHomeController_r47> home = FactionHome()) home->ConvertOldCredit();
        }},
};

// ---- First aid

static const LessonConditions s_firstAid{
    {"IsStillSSInjured",
        [](Words) {
            const Ref<FactionRequestHelpController> list = FindOnStack<FactionRequestHelpController>();
            return !list || !list->IsTUT_SS_StillInjured();
        }},
};

// ---- Outings

// Meanwhile whoever was sent leaves.
static Routine GoOnOnceGone(Ref<FactionLessons> lessons)
{
    const Ptr<TutorialState> state = FactionLessons::GetActiveState();
    co_await Seconds(6.9);
    if (lessons && FactionLessons::GetActiveState() == state) lessons->AdvanceToState("FactionR23_PROffice_P2_State_7");
}

static const LessonActions s_outings{
    {"FactionR23_PROffice_Tut2",
        [](FactionLessons& lessons, Words) {
            const Ref<BottomMenuController> menu = BottomMenuController::Instance();
            if (menu && menu->mStatus == BottomMenuStatus::Show) menu->HideBottomMenuButtons();
            Point(lessons, "Outings/Places/Outing(Clone)");
        }},
    {"FactionR23_PROffice_Tut3",
        [](FactionLessons& lessons, Words) {
            LetHomeScroll(true);
            Shade(lessons, "Panel/Content/Rewards");
        }},
    {"FactionR23_PROffice_Tut8", [](FactionLessons& lessons, Words) { Point(lessons, "Buttons/Join"); }},
    {"FactionR23_PROffice_Part2_Tut1", [](FactionLessons& lessons, Words) { Shade(lessons, "Top/Outing"); }},
    {"FactionR23_PROffice_Part2_Tut2", [](FactionLessons& lessons, Words) { Point(lessons, "Foot/Mission/Best"); }},
    {"FactionR23_PROffice_Part2_Tut4", [](FactionLessons& lessons, Words) { Point(lessons, "FactionR23_PROffice_TheVoskar"); }},
    {"FactionR23_PROffice_Part2_Tut5", [](FactionLessons& lessons, Words) { Point(lessons, "Foot/Mission/Join"); }},
    {"FactionR23_PROffice_Part2_Tut6", [](FactionLessons& lessons, Words) { lessons.StartRoutine(GoOnOnceGone(&lessons)); }},
    {"FactionR23_PROffice_Part2_Tut9", [](FactionLessons& lessons, Words) { Point(lessons, "Buttons/Rush"); }},
    {"FactionR23_PROffice_Part2_Tut11", [](FactionLessons& lessons, Words) { Point(lessons, "AllWays/Cash"); }},
    {"FactionR23_PROffice_Part2_Tut12", [](FactionLessons& lessons, Words) { Point(lessons, "Outings/Places/Outing(Clone)"); }},
};

// ---- The arena

static bool IsInvasionShown()
{
    const Ref<FactionInvasionManager_R28>& invasion = FactionInvasionManager_R28::Instance();
    return invasion && invasion->isInvasionActive();
}

static Routine PointAtLineUp(Ref<FactionLessons> lessons)
{
    const Ptr<TutorialState> state = FactionLessons::GetActiveState();
    co_await Until([state] {
        return FactionLessons::GetActiveState() != state || (FindOnStack<FactionFeudController>() && UIManager::Instance()->IsIdle());
    });
    if (lessons && FactionLessons::GetActiveState() == state) Point(*lessons, "Lineup_Tile_Setup_Button");
}

static const LessonActions s_arena{
    {"FactionR23_Arena_ViewFeud",
        [](FactionLessons& lessons, Words) {
            if (IsInvasionShown()) MoveHome(0); // the feud stands below it
            Point(lessons, "Feud/Open/Foot/Go");
        }},
    {"FactionR23_Arena_SelectEmpty",
        [](FactionLessons& lessons, Words) {
            Point(lessons, "Help/Places/Place(Clone)");
            LessonWords::Do(lessons, "SetCenterHighlightTextForDefaultLog");
        }},
    {"R28_SetUpState6_FactionFuedTutorial", [](FactionLessons& lessons, Words) { lessons.StartRoutine(PointAtLineUp(&lessons)); }},
};
static const LessonConditions s_arenaConditions{
    {"R28_SkipState4_FactionFuedTutorial", [](Words) { return !IsInvasionShown(); }},
};
