#include "events/hubs/CareerMenuController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/FightModeSelectController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "core/Follow.h"
#include "core/ServerHours.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "events/contests/ContestNews.h"
#include "events/hubs/BookSelectControllerR42.h"
#include "events/hubs/CareerTheDailyController.h"
#include "events/hubs/CareerTheRoadController.h"
#include "events/hubs/CareerVipController.h"
#include "events/hubs/EventsShowdown_r42.h"
#include "events/SeasonEvents.h"
#include "pvp/VersusRequests.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(CareerMenuController)
{
    TEMPLATE("Prefabs/frontEnd_career_popup");
    FIELDS(theRoadController, dailyController, pvpController, vipController, btnQuick, btnQuickAnimator, BookSelectBadgeIcon)
    BUTTONS(OnClickChangeTour, OnClickBattleNow)
}

static const ScreenFacts s_facts(
    "frontEnd_career_popup", {.menus = {MenuType::Career}, .menusOnTop = {{MenuType::RBEEvent}}, .waitsFor = ScreenData::Campaign});

void CareerMenuController::Setup()
{
    if (NewbieModularFTUEController::IsModularFTUECompleted()) Init();
    else StartRoutine(WaitForTutorialBook());
}

static std::string TutorialBook()
{
    const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance();
    return guide ? guide->pveTutorialBookId : "";
}

Routine CareerMenuController::WaitForTutorialBook()
{
    co_await Until([] { return !TutorialBook().empty() || NewbieModularFTUEController::IsModularFTUECompleted(); });
    Init();
}

// The first match of the beginner's book, then the next one of the road. Challenges lie beside the road.
static Ptr<QuestData> FindQuickQuest()
{
    if (!NewbieModularFTUEController::IsModularFTUECompleted())
        for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetChapterListByBookID(TutorialBook()))
            if (const List<Ptr<QuestData>> quests = chapter->Quests(); !quests.empty()) return quests[0];
    const Ptr<QuestData> next = BottomMenuController::FindNextQuest_R33();
    if (!next || !next->Chapter() || !next->Chapter()->isChallengeChapter()) return next;
    PlayerInfoScript::Progress().LastActiveQuestMain = "Q_QXN_001";
    return BottomMenuController::FindNextQuest_R33();
}

void CareerMenuController::ShowNextMatch()
{
    const FightModeSelectController::AtNextMatch there;
    m_quickDifficulty = there.difficulty;
    quickQuest = FindQuickQuest();
    theRoadController->Populate(quickQuest);
    btnQuickAnimator->SetTrigger("EventButton");
    if (btnQuick) btnQuick->SetInteractable(quickQuest && ChapterDataManager::IsChapterActive(quickQuest->Chapter()));
}

// Again when the player reaches another league: it decides what is open. Who comes here quickly is here before it is known.
void CareerMenuController::Init()
{
    if (const int league = PlayerInfoScript::League().CurrentLeagueLevel(); std::exchange(m_league, league) == league) return;
    List<Ptr<ChapterData>> daily, forVips;
    for (const Ptr<ChapterData>& tour : ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::Career))
        (tour->VipReq() < 1 ? daily : forVips).Add(tour);
    ShowNextMatch();
    dailyController->Populate(daily);
    vipController->Populate(forVips);
    CheckBadgeStateForTheRoad();
    // Nobody waits for other players: their tournaments come when they come.
    pvpController->GetObject().SetActive(false);
    Multiplayer::GetVersusTourneyDataAll(Bind(this, &CareerMenuController::OnVersusData))->AlsoIfLost()->Execute();
}

void CareerMenuController::OnVersusData(bool, const Value&)
{
    if (pvpController) pvpController->Populate(VersusTourneyDataManager_R36::Instance().GetVisibleTournaments(VersusTagType::Daily));
}

void CareerMenuController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onLeagueDataUpdated, &CareerMenuController::OnLeague);
    Follow(this, ServerHours::onNewHour, &CareerMenuController::OnNewHour);
    Follow(this, ContestNews::onOthersRun, &CareerMenuController::OnNewHour);
}
void CareerMenuController::OnNewHour() // another evening class, for one
{
    if (std::exchange(m_league, m_league > 0 ? -1 : m_league) > 0) Init();
}
void CareerMenuController::OnLeague()
{
    if (m_league > 0) Init(); // it has begun
}

void CareerMenuController::OnFocus()
{
    UIScreen::OnFocus();
    if (m_league > 0) ShowNextMatch(); // another difficulty may have been chosen meanwhile
    dailyController->OnFocusScreen();
    pvpController->OnFocusScreen();
    vipController->OnFocusScreen();
    CheckBadgeStateForTheRoad();
}

// What the player has been shown is not new any more.
void CareerMenuController::CheckBadgeStateForTheRoad()
{
    if (!quickQuest || !BadgingSystemManager_R48::HasInstance()) return;
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    Switch(BookSelectBadgeIcon, badges.CheckNewTheRoadBadge(/*addToDict=*/false));
    badges.CheckNewTheRoadBadge(/*addToDict=*/true);
}

void CareerMenuController::OnClickChangeTour()
{
    if (!TourSelectController::OpenOnlyBook(BookSelectControllerR42::Books(), {.hub = HomeHubType::Career}))
        UIManager::Instance()->QueuePush("frontEnd_book_select_r42");
}

void CareerMenuController::OnClickBattleNow()
{
    const Ref<DeepLinkManager> links = DeepLinkManager::Instance();
    if (!quickQuest || !links || DeepLinkManager::IsJumping() || !ChapterDataManager::IsChapterActive(quickQuest->Chapter())) return;
    PlayerInfoScript::Books().currentChapter = nullptr;
    PlayerInfoScript::Progress().ClearAllUnlockFeatures();
    links->JumpToPvEChapter(quickQuest->Chapter(), std::string(quickQuest->ID), m_quickDifficulty, /*openPreparation=*/false);
    links->StartDeepLinkJump(/*shade=*/true);
}
