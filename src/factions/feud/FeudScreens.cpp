// The roads to the feud's screens, and what they are told.
#include "app/home/ScreenQueries.h"
#include "engine/core/HoldFlag.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudController_R28.h"
#include "factions/feud/FactionFeudManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/UIManager.h"

// Lessons keep the player where they are, unless one has led him here.
static bool MayOpenFeud()
{
    if (!TutorialController::HasInstance()) return true;
    TutorialController& lessons = *TutorialController::Instance();
    if (std::exchange(lessons.isClickFaction, false)) return true;
    return lessons.IsBlockActive("FactionR23_Arena") || !lessons.IsAnyTutorialActive();
}

void FactionFeudManager::DisplayFactionFeudScreen(const std::string& routing)
{
    if (m_isShowingFeud || !shouldDisplayScreen || !MayOpenFeud()) return;
    shouldDisplayScreen = false;
    StartRoutine(ShowFeud(routing));
}

Routine FactionFeudManager::ShowFeud(std::string routing)
{
    {
        const HoldFlag showing(m_isShowingFeud);
        co_await Until([] { return UIManager::Instance()->IsIdle(); });
    }
    if (curState() == Inactive) {
        DisplayFactionFeudLeaderboardScreen();
        co_return;
    }
    if (FindOnStack<FactionFeudController>()) { // a second press, or news in between
        RedrawFactionFeudData();
        co_return;
    }
    UpdateLeaderboard(); // the server tells of it only around the player's own brawls
    UIManager::Instance()->QueuePush(
        "frontEnd_factionFeud", routing.empty() ? New<ScreenInfo>() : New<ScreenInfo>(ScreenInfo{{"routing", routing}}));
}

void FactionFeudManager::DisplayFactionFeudLeaderboardScreen()
{
    if (!m_isShowingLeaderboard) StartRoutine(ShowLeaderboard());
}

Routine FactionFeudManager::ShowLeaderboard()
{
    const HoldFlag showing(m_isShowingLeaderboard);
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    if (curState() != Inactive) UpdateLeaderboard();
    UIManager::Instance()->QueuePush("frontEnd_factionfeud_leaderboard");
}

// ---- News for the top screen

static FeudView* TopFeudView()
{
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    return top ? dynamic_cast<FeudView*>(top.get()) : nullptr;
}

void FactionFeudManager::RedrawFactionFeudData()
{
    if (FeudView* view = TopFeudView()) view->RedrawFactionFeudData();
}
void FactionFeudManager::UpdateLeaderboardUI()
{
    if (FeudView* view = TopFeudView()) view->UpdateLeaderboardUI();
}

// The player may have asked in either place, and have gone on since.
static void EndAttempt(bool FeudHub::* attempt)
{
    if (const Ref<FactionFeudController> screen = FindOnStack<FactionFeudController>()) (*screen).*attempt = false;
    if (FactionFeudController_R28::HasInstance()) (*FactionFeudController_R28::Instance()).*attempt = false;
    ReadingPause::Begin(); // "I'm In!" and "Not This Time" take each other's place: a double tap would undo what it has done
}
void FactionFeudManager::JoinAttemptComplete() { EndAttempt(&FeudHub::isJoinRequested); }
void FactionFeudManager::UnjoinAttemptComplete() { EndAttempt(&FeudHub::isUnjoinRequested); }

// ---- Lessons

static bool StartFactionFeudTutorial(const char* block)
{
    if (!TutorialController::HasInstance() || TutorialController::Instance()->IsBlockComplete(block)) return false;
    return TutorialController::Instance()->StartTutorialBlock(block);
}
bool FactionFeudManager::StartFactionFeudPrepLineupTutorial() { return StartFactionFeudTutorial("FactionFeud_Prep_Lineup"); }
bool FactionFeudManager::StartFactionFeudOpenLineupTutorial() { return StartFactionFeudTutorial("FactionFeud_Open_Lineup"); }
