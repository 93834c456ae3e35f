// What the lesson about contests does. What a contest doesn't have is passed by.
#include "app/home/ScreenQueries.h"
#include "engine/core/Numbers.h"
#include "events/contests/ContestTurorialPopup_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventInfoController_R44.h"
#include "events/contests/RBEEventListController.h"
#include "events/contests/RBEInfo_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"

using ContestLessons = TutorialController;

static Ref<RBEInfo_R44> OpenContest()
{
    const Ref<RBEEventInfoController_R44> screen = FindOnStack<RBEEventInfoController_R44>();
    return screen && screen->rbeInfoController && screen->rbeInfoController->Event() ? screen->rbeInfoController : nullptr;
}

static void TapTab(ContestLessons& lessons, bool hasTab, const char* tab, const char* otherwise)
{
    if (!hasTab) return lessons.AdvanceToState(otherwise);
    LessonWords::Do(lessons, std::string("ForceTapButton(RBEEventInfoTabButton_") + tab + ", TapEnhancedBottomToTop)");
}

static const LessonActions s_contestActions{
    {"R44ShowFreeSSTut",
        [](ContestLessons& lessons, const std::string&) {
            const Ref<RBEInfo_R44> contest = OpenContest();
            if (!contest) return;
            const std::string& id = contest->Event()->ID;
            const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(id);
            if (!CSSManager_R44::IsRBEHasFreeCSS(id) || !progress || progress->ClaimedSS) lessons.AdvanceToState("NewContestR44_Step4");
            else LessonWords::Do(lessons, "ShowShade(frontEnd_rbe_info_free_ss_row)");
        }},
    {"R44ShowShadeDisable", // a band in the middle stays clear
        [](ContestLessons& lessons, const std::string&) {
            LessonWords::Do(lessons, "ShowShadeDisableRaycast(0,530,3000,900)");
            LessonWords::Do(lessons, "ShowShadeDisableRaycast2(0,-530,3000,900)");
        }},
    {"R44ScrollToTabRow",
        [](ContestLessons& lessons, const std::string&) {
            if (const Ref<RBEEventInfoController_R44> screen = FindOnStack<RBEEventInfoController_R44>()) screen->ScrollToTaskTab();
            TapTab(lessons, true, "0", "");
        }},
    {"R44ShowCompetitionTut",
        [](ContestLessons& lessons, const std::string&) {
            if (const Ref<RBEInfo_R44> contest = OpenContest()) TapTab(lessons, contest->Event()->HasFeeder(), "1", "NewContestR44_Step7");
        }},
    {"R44ShowContestSSTut",
        [](ContestLessons& lessons, const std::string&) {
            if (const Ref<RBEInfo_R44> contest = OpenContest())
                TapTab(lessons, CSSManager_R44::IsRBEHasCSS(contest->Event()->ID), "2", "NewContestR44_Step9");
        }},
    {"R44Step9",
        [](ContestLessons&, const std::string& page) {
            using Popup = ContestTurorialPopup_R44;
            int step = -1;
            TryParseNumber(page, step);
            if (const Ref<Popup> popup = FindOnStack<Popup>()) popup->ShowStep(step);
            else UIManager::Instance()->QueuePush(Popup::templateName, New<ScreenInfo>(ScreenInfo{{"tab", step}}));
        }},
    {"R44EndTutorial",
        [](ContestLessons&, const std::string&) {
            if (const Ref<ContestTurorialPopup_R44> popup = FindOnStack<ContestTurorialPopup_R44>()) popup->CloseScreen();
            if (const Ref<RBEEventListController> list = FindOnStack<RBEEventListController>()) list->SetScrollActive(true);
            if (const Ref<RBEInfo_R44> contest = OpenContest()) contest->SetScrollActive(true);
        }},
};
