// MapCylinderController: the buttons beside the map, and why a chapter is locked.
#include "campaign/MapCylinderController.h"

#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/EnforcerSlot.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "core/ZQXLocalization.h"
#include "data/LiveOpsSettingsData.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "net/ICMultiplayer.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static int Played() { return PlayerInfoScript::Player().GameDifficulty; }

bool MapCylinderController::IsUnlockedAt(int difficulty) const
{
    return CurrentChapter && PlayerInfoScript::Progress().IsChapterUnlocked(difficulty, CurrentChapter);
}

void MapCylinderController::OnJoinChapter(bool)
{
    PopulateEnforcer();
    PopulateLeaderboard();
    if (isTicketedEventR46) {
        UpdateQuestMapNodeUnlockStatus_R46();
        RefreshMapVisualForAll(false);
    }
    UpdateGrandTourUI();
}

// ---- Enforcers

void MapCylinderController::PopulateEnforcer()
{
    Switch(enforcerButton, false);
    chapterR46 = CurrentChapter && isTicketedEventR46 ? PVEUtils_R46::GetChapterById(CurrentChapter->ID, Played()) : nullptr;
    if (!isTicketedEventR46 || !CurrentChapter) return;
    LeagueLocked = !IsUnlockedAt(Played());
    if (LeagueLocked) return;
    didJoinChapter = false;
    const Ptr<ChapterProgress_R46> progress = PVEUtils_R46::GetChapterProgressById(CurrentChapter->ID, Played());
    if (!progress && !chapterR46) return;
    const List<Ptr<EnforcerSlot>> ofChapter = chapterR46 ? chapterR46->EnforcerSlots : List<Ptr<EnforcerSlot>>();
    enforcerSlots = progress ? progress->GetEnforcerSlots(ofChapter) : ofChapter;
    if (enforcerSlots.empty()) return;
    for (const Ptr<EnforcerSlot>& slot : enforcerSlots) slot->Diff = Played();
    if (progress) didJoinChapter = progress->CheckJoining();
    const auto filled = std::ranges::count_if(enforcerSlots, [](const Ptr<EnforcerSlot>& slot) { return bool(slot->equippedWrestler); });
    Write(enforcerSlotCountValue, Grouped(filled) + "/" + Grouped(enforcerSlots.size()));
    Switch(enforcerButton, true);
}

void MapCylinderController::OnClickEnforcer()
{
    UIManager::Instance()->QueuePush(
        "frontEnd_roster_default", New<ScreenInfo>(ScreenInfo{{"Mode", std::string("EnforcerSelect")}, {"EnforcerSlotsKey", enforcerSlots},
                                       {"EnforcerChapterKey", std::string(CurrentChapter->ID)},
                                       {"EnforcerDidJoinChapterKey", didJoinChapter}, {"EnforcerDidGoFromMapCylinder", true}}));
}

// ---- Leaderboards

void MapCylinderController::PopulateLeaderboard()
{
    Switch(leaderBoardButton, false);
    tourSelectController = FindOnStack<TourSelectController>();
    if (!isTicketedEventR46 || !IsUnlockedAt(Played())) return;
    chapterR46 = PVEUtils_R46::GetChapterById(CurrentChapter->ID, Played());
    const Ptr<Book_R46> book = chapterR46 ? chapterR46->Book() : nullptr;
    if (!chapterR46 || chapterR46->LeaderboardID.empty() || (book && book->IsWebGrandTour && book->DoesNotNeedRank())) return;
    Write(leaderboardRankLbl, chapterR46->Rank == -1 ? ZQXLocalization::Get("!!PVP_UNRANKED") : Grouped(chapterR46->Rank));
    Switch(leaderBoardButton, true);
}

void MapCylinderController::OnClickLeaderboard()
{
    const Ptr<Book_R46> book = chapterR46 ? chapterR46->Book() : nullptr;
    if (!book) return;
    chapterR46->AfterRewards(Bind(
        this, book->IsWebGrandTour ? &MapCylinderController::OnOpenLeaderboardPopup_R505 : &MapCylinderController::OnOpenLeaderboardPopup));
}

void MapCylinderController::OnOpenLeaderboardPopup()
{
    chapterR46 = CurrentChapter ? PVEUtils_R46::GetChapterById(CurrentChapter->ID, Played()) : nullptr;
    if (!chapterR46) return;
    chapterR46->GetLeaderBoardData();
    const Ptr<Book_R46> book = chapterR46->Book();
    UIManager::Instance()->QueuePush("frontEnd_leaderboard_r46",
        New<ScreenInfo>(ScreenInfo{{"currentChapterID", std::string(CurrentChapter->ID)}, {"currentDiff", Played()},
            {"RawExpiredTime", chapterR46->RawExpiredTime}, {"RawEndTime", book ? book->RawEndTime : 0}}));
}

void MapCylinderController::OnOpenLeaderboardPopup_R505()
{
    chapterR46 = CurrentChapter ? PVEUtils_R46::GetChapterById(CurrentChapter->ID, Played()) : nullptr;
    if (!chapterR46) return;
    chapterR46->GetGrandTourLeaderBoardData();
    UIManager::Instance()->QueuePush("frontEnd_leaderboard_r505",
        New<ScreenInfo>(ScreenInfo{{"currentChapterID", chapterR46->ChapterID}, {"currentDiff", chapterR46->diff},
            {"RawEndTime", chapterR46->RawWebGrandTourLeaderBoardExpiredTime}}));
}

void MapCylinderController::UpdateGrandTourUI()
{
    const Ptr<Chapter_R46> chapter =
        CurrentChapter && isTicketedEventR46 ? PVEUtils_R46::GetChapterById(CurrentChapter->ID, Played()) : nullptr;
    const Ptr<Book_R46> book = chapter ? chapter->Book() : nullptr;
    Switch(grandTourIcon, book && book->IsWebGrandTour);
}

// ---- Why a chapter is locked

static std::string TextOfLockedHell(const ChapterData& chapter)
{
    const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(chapter.ID, 0);
    const bool isOpenForAll = LiveOpsSettingsDataManager::IsEnableHellModeAll() && map && !map->IsHellModeLocked();
    return ZQXLocalization::Get(Played() != 2 || isOpenForAll ? "!!QUEST_HELLTIP_UNLOCKED" : "!!QUEST_HELLTIP");
}

void MapCylinderController::UpdateQuestLockTile()
{
    if (!CurrentChapter) return;
    const int difficulty = PlayerInfoScript::Player().SelectedDifficulty;
    LeagueLocked = !IsUnlockedAt(difficulty);
    isQuestLocked = LeagueLocked;
    if (!LeagueLocked) return;
    std::string text;
    if (difficulty == 1)
        text = ZQXLocalization::Get(
            PlayerInfoScript::Player().HaveSubsOrVipActive() ? "!!VIP_OVERLAY_HARDMODEACCESS_BODY" : "!!VIP_UPSELLOVERLAY_HARDMODE_BODY");
    else if (difficulty == 2) text = TextOfLockedHell(*CurrentChapter);
    else {
        const std::string first = QuestDataManager::Instance().GetLeagueNameDictForCircuitToUnlock(CurrentChapter->ID);
        text = first.empty() ? ZQXLocalization::Fill("!!R42_UNLOCK_AT_LEAGUE", CurrentChapter->GetLeagueUnlockChapter(difficulty))
                             : ReplaceAll(ZQXLocalization::Get("!!LEAGUE_LOCKED_BODY"), "<target_circuit>", first);
    }
    if (const Ref<TopMenuTitleBarController> title = TopMenuTitleBarController::Instance()) title->SetQuestLockedTile(true, text);
}
