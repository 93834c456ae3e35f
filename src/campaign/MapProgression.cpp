// MapCylinderController: back from a battle, the map tells what it has brought, and then chooses the next quest.
#include "campaign/MapCylinderController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/FightModeSelectController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "campaign/ChapterData.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/map/MapStarFlight.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Random.h"
#include "engine/render/Particles.h"
#include "engine/scene/Instantiate.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"

using Progress = LKPVEProgressionData;

// ---- A quest was won for the first time

Routine MapCylinderController::FirstTimeClearedPresentation()
{
    std::optional<InputLock::Hold> lock(std::in_place);
    co_await NextFrame();
    const Progress& progress = PlayerInfoScript::Progress();
    const bool opensChapter =
        !progress.GetUnlockFeature(Progress::UNLOCK_BOOK_KEY).empty() || !progress.GetUnlockFeature(Progress::UNLOCK_LEAGUE_KEY).empty();
    if (opensChapter)
        if (const auto boss = MapNodeScripts.Find([](const auto& node) { return node && node->IsBoss(); })) boss->ActivateClearVFX();
    UpdateQuestMapNodeUnlockStatus();

    const auto isWon = [&](const Ref<MapCylinderNodeScript>& node) {
        if (!node || !node->IsComponentRunning() || !node->IsQuestNode()) return false;
        if (!DebugQuestNodeIndex.empty()) return node->MapNodeData->NodeIndex == DebugQuestNodeIndex;
        return node->MapNodeData->Quest && node->MapNodeData->Quest->ID == progress.LastActiveQuest;
    };
    if (const Ref<MapCylinderNodeScript> won = MapNodeScripts.Find(isWon)) {
        FirstTimeClearedPresentationInProgress = true;
        FirstTimeClearedPresentationCoroutine =
            StartRoutine(won->IsBoss() ? FirstTimeClearedPresentationBoss(won) : FirstTimeClearedPresentationPathes(won));
        co_await FirstTimeClearedPresentationCoroutine; // also when an error ends it
        EndWalk();
    }
    DebugFirstClearedFlow = false;
    RefreshMapVisualForAll(false);
    const bool jumps = SceneFlowManager::GetDeepLinkJumpLocation() != SceneFlowManager::ReturnLocation::NotSet;
    if (jumps) co_await Seconds(1);
    lock.reset();
    CheckUnlockSequence();
    if (jumps && DeepLinkManager::Instance()) DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
}

// Stars fly in, the way grows to the next quest, and the map turns there.
Routine MapCylinderController::FirstTimeClearedPresentationPathes(Ref<MapCylinderNodeScript> node)
{
    const InputLock::Hold lock;
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    m_frozen = GetNextNodes(*node);
    for (const Ref<MapCylinderNodeScript>& next : m_frozen) {
        next->MapNodeData->ProgressionStatus = MapProgression::Locked;
        next->RefreshOverlay();
        next->HidePortraitTile();
        next->LockPortraitTileVisibilityUpdate(true);
    }
    node->SetLineColors(Color(0.5f, 0.5f, 0.5f, 1));
    StartCylinderMoveAnimation(node, 0.2f);
    co_await Seconds(0.4);

    const Ptr<QuestData> quest = node->MapNodeData->Quest;
    PlayerInfoScript::Progress().RemoveQuestFromNewList(difficulty, quest, Progress::CLEAR_FIRSTTIME_KEY);
    if (std::exchange(DebugFirstClearedFlow, false)) {
        PlayerInfoScript::Progress().AddQuestToCompList(difficulty, quest, 1 + Random::Below(3));
        UpdateQuestMapNodeUnlockStatus();
    }
    PlaySound(QuestClearSound);
    if (QuestClearVFX) {
        const Ref<SceneObject> effect = Instantiate(QuestClearVFX, &node->GetObject());
        int number = 0;
        for (const Ref<Particles>& particles : effect->GetComponentsBelow<Particles>()) particles->startColor = node->GetVFXColor(number++);
        if (const Ref<MapStarFlight> flight = effect->GetComponent<MapStarFlight>())
            PlayerInfoScript::Progress().GetQuestStarCount(difficulty, quest, flight->count);
        effect->SetLayer(node->GetObject().GetLayer());
    }
    co_await Seconds(1);
    co_await node->UnlockWalkLine();

    if (const Ref<MapCylinderNodeScript> next = node->GetNextPrimalyQuest()) {
        co_await Seconds(1);
        next->OnClickQuestNode(/*isAutoSelecting=*/true, /*shouldRotateCylinder=*/true);
    }
}

Routine MapCylinderController::FirstTimeClearedPresentationBoss(Ref<MapCylinderNodeScript>) { co_await Seconds(2); }

void MapCylinderController::EndWalk()
{
    for (const Ref<MapCylinderNodeScript>& node : m_frozen)
        if (node) node->LockPortraitTileVisibilityUpdate(false);
    if (!m_frozen.empty()) UpdateQuestMapNodeUnlockStatus();
    m_frozen.clear();
    FirstTimeClearedPresentationInProgress = false;
}

// The map goes away in the middle of it.
void MapCylinderController::EndPresentation()
{
    m_presentation.Stop();
    FirstTimeClearedPresentationCoroutine.Stop();
    if (FirstTimeClearedPresentationInProgress) PlayLineLoopSound(false);
    EndWalk();
}

// ---- A chapter, a book or a difficulty has opened

Routine MapCylinderController::UnlockSequenceCheckSequence()
{
    co_await Until([] {
        const MenuType menu = BottomMenuController::Instance() ? BottomMenuController::Instance()->m_CurrentMenu : MenuType::None;
        return menu == MenuType::PVECylinderMap || menu == MenuType::PVECylinderMap_Missions ||
               menu == MenuType::PVECylinderMap_Mission_NoTour;
    });
    CheckUnlockSequence();
}

void MapCylinderController::CheckUnlockSequence()
{
    Progress& progress = PlayerInfoScript::Progress();
    UnlockMarkers markers;
    if (std::exchange(QuestMapDirectJumpInProcess, false)) {
        markers.book = progress.GetUnlockFeature(Progress::UNLOCK_BOOK_KEY);
        markers.chapter = progress.GetUnlockFeature(Progress::UNLOCK_LEAGUE_KEY);
        markers.difficulty = progress.GetUnlockFeature(Progress::UNLOCK_DIFFICULTY_KEY, markers.difficultyValue);
        markers.daily = progress.GetUnlockFeature(Progress::CLEAR_DAILY_LEAGUE_KEY);
        if (!CurrentChapter || markers.daily != CurrentChapter->ID) markers.daily.clear();
    } else progress.ClearAllUnlockFeatures();
    if (!debugUnlockBook.empty()) markers.book = debugUnlockBook;
    else if (!debugUnlockTour.empty()) markers.chapter = debugUnlockTour;

    if (!markers.book.empty() || !markers.chapter.empty() || !markers.difficulty.empty() || !markers.daily.empty()) {
        StartRoutine(UnlockSequence(markers));
        return;
    }
    IsUnlockFinished = true;
    if (!FirstTimeClearedPresentationInProgress && !(DeepLinkManager::Instance() && DeepLinkManager::Instance()->IsDeeplinkOpeningQuest()))
        StartRoutine(AutoClickNode());
}

static std::string TextOr(const char* key, const char* otherwise)
{
    const std::string text = ZQXLocalization::Get(key);
    return text == key ? ZQXLocalization::Get(otherwise) : text;
}

static std::string Lines(const char* first, const char* second)
{
    return ZQXLocalization::Get(first) + "\n" + ZQXLocalization::Get(second);
}

// One at a time; the others wait for the next return.
Routine MapCylinderController::UnlockSequence(UnlockMarkers markers)
{
    co_await Seconds(1);
    const Ref<MainMenuController> home = MainMenuController::Instance();
    Progress& progress = PlayerInfoScript::Progress();
    ChapterDataManager& chapters = ChapterDataManager::Instance();
    if (!markers.book.empty()) {
        co_await UnlockPopupWait(TextOr("!!BOSS_DEFEATED_BOOK", "!!BOSS_DEFEATED"), Lines("!!BOSS_DEFEATED_BODY", "!!UNLOCK_BOOK"));
        const ChapterDataManager::Chapters book = chapters.GetChapterListByBookID(markers.book);
        PVECircuitSelectController::SetBookUnlockSequence(markers.book);
        home->StartUnlockSequenceFromMap(MenuType::PVETourSelect, book.empty() ? nullptr : book[0]);
        progress.RemoveUnlockFeature(Progress::UNLOCK_BOOK_KEY, markers.book);
    } else if (!markers.chapter.empty()) {
        co_await UnlockPopupWait(TextOr("!!BOSS_DEFEATED_CHAPTER", "!!BOSS_DEFEATED"), Lines("!!BOSS_DEFEATED_BODY", "!!UNLOCK_CHAPTER"));
        if (tourSelectController) tourSelectController->SetLeagueUnlockSequence(markers.chapter);
        home->StartUnlockSequenceFromMap(MenuType::PVETourSelect, chapters.GetData(markers.chapter));
        progress.RemoveUnlockFeature(Progress::UNLOCK_LEAGUE_KEY, markers.chapter);
    } else if (!markers.difficulty.empty()) {
        co_await UnlockPopupWait(ZQXLocalization::Get("!!STAR_COMPLETE"), ZQXLocalization::Get("!!R42_CIRCUIT_MASTERED_NEW"));
        if (tourSelectController) tourSelectController->mUnlockLeagueID = markers.difficulty;
        home->StartUnlockSequenceFromMap(MenuType::PVETourSelect, nullptr);
        progress.RemoveUnlockFeature(Progress::UNLOCK_DIFFICULTY_KEY, markers.difficulty);
    } else {
        co_await UnlockPopupWait(ZQXLocalization::Get("!!DAILY_LEAGUE_COMPLETE"), ZQXLocalization::Get("!!DAILY_LEAGUE_COMPLETE_BODY"));
        PVECircuitSelectController::SetBookCompleteSequence(markers.daily);
        home->StartUnlockSequenceFromMap(MenuType::PVECircuitSelect_Missions, chapters.GetData(markers.daily));
        progress.RemoveUnlockFeature(Progress::CLEAR_DAILY_LEAGUE_KEY, markers.daily);
    }
    IsUnlockFinished = true;
}

Routine MapCylinderController::UnlockPopupWait(std::string title, std::string body)
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup) co_return;
    mPopupProgress = true;
    popup->ShowMessage(title, body, Bind(this, &MapCylinderController::SimplePopupClosed));
    const Ref<SceneObject> fanfare = Instantiate(ZQXResourceManager::LoadTemplate("Prefabs/Moments/ChapterDone"), &GetObject());
    co_await Until([this] { return !mPopupProgress; });
    DestroySoon(fanfare);
}

// ---- The next quest

Routine MapCylinderController::AutoClickNode()
{
    Ptr<QuestData> quest = FightModeSelectController::FindNextQuest_R33();
    int difficulty = PlayerInfoScript::Player().SelectedDifficulty;
    bool isChallenge = false;
    if (TutorialController::IsInFirstSteps()) {
        const Ref<FightModeSelectController> fight = FindOnStack<FightModeSelectController>();
        const Ptr<QuestData> next = fight ? fight->QuickNavQuest() : nullptr;
        if (next && next->Chapter())
            if (const Ptr<QuestData> same = next->Chapter()->QuestsWithDifficulty(difficulty).Find([&](const auto& other) {
                    return other && other->ID == next->ID;
                }))
                quest = same;
    } else if (TutorialController::HasInstance() && !TutorialController::Instance()->IsBlockComplete("Reactivation_Challenge") &&
               CurrentChapter && CurrentChapter->isChallengeChapter() && CurrentChapter->Quests().size() == 1) {
        quest = CurrentChapter->Quests()[0];
        difficulty = 0;
        isChallenge = true;
    }
    Ref<MapCylinderNodeScript> node = quest ? GetQuestNode(quest->ID) : nullptr;
    if (!node && !isTicketedEventR46 && !currentFightCard && (node = FirstQuestNode(/*onlyOpen=*/true))) { // a tour's own next match
        quest = node->MapNodeData->Quest;
        difficulty = PlayerInfoScript::Player().GameDifficulty;
    }
    if (!node || !PlayerInfoScript::Progress().IsQuestUnlocked(difficulty, quest, quest->Chapter())) co_return;

    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    if (!node) co_return;
    if (!MapCylinderNodeScript::ClickedTile) node->OnClickQuestNode(/*isAutoSelecting=*/true, /*shouldRotateCylinder=*/true);
    else if (const Ref<PVEQuestInfoTileScript> info = FindOnStack<PVEQuestInfoTileScript>()) {
        if (isTicketedEventR46) {
            info->UpdateButtonsInEnterBattleSection();
            info->UpdateUIRewardSection();
        } else {
            info->UpdateGoButton();
            info->UpdateAmbushButton();
        }
    }
    if (isChallenge) TutorialController::Instance()->StartTutorialIfPrevStateComplete("Tab_Reactivation_Go");
}

// ---- Beside that

bool MapCylinderController::IsFemaleOnlyBook() const
{
    return !MapNodeScripts.Any([](const Ref<MapCylinderNodeScript>& node) {
        return node && node->IsQuestNode() && node->MapNodeData->Quest && node->MapNodeData->Quest->IsMaleOnlyQuest();
    });
}

void MapCylinderController::StartFemaleQuestTutorial() { TutorialController::Instance()->StartTutorialBlock("FemalePVE"); }

void MapCylinderController::ShowFactionXPPresentation()
{
    if (!AllianceManager::IsInFaction()) return;
    const int amount = std::exchange(PlayerInfoScript::Progress().EarnedFactionXP, 0);
    if (amount > 0 && BottomMenuController::Instance()) BottomMenuController::Instance()->CreateMapExpPresentation(amount);
}
