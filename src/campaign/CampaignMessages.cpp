// What the server says about the campaign: the player's progress, its own books, their matches and their leaderboards.
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterManager.h"
#include "campaign/LeaderboardControllerR46.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVERewards.h"
#include "campaign/PVEUtils_R46.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "core/ZQXUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "factions/FactionReports.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

using Type = ICMPMessageType;

static ValueList ListOrEmpty(const Value& value) { return value.IsList() ? value.List() : ValueList(); }

// Moves on by one value; null behind the last.
static Value Next(MessageCursor& data)
{
    data.MoveNext();
    return data.Current();
}

// ---- Progress in the chapters of the tables

// The first replies come while the game still starts. They name chapters and quests, whose rows have to be there.
static bool CanTakeCampaign()
{
    const bool hasPlayer = !SpindleSessionManager::HasInstance() || SpindleSessionManager::Instance()->IsPlayerDataInitDone;
    return hasPlayer && (!ChapterManager::HasInstance() || ChapterManager::Instance()->initDone);
}

enum class Progress { Arrived, Failed };
static void EndWait(Progress progress)
{
    const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance();
    if (!start) return;
    start->ShouldWaitForPVEData = false;
    start->PVEDataError = progress == Progress::Failed;
}

static Routine ApplyProgress(Value record)
{
    if (!CanTakeCampaign()) co_await Until(&CanTakeCampaign);
    const bool isRead =
        record.IsMap() && Guarded("the campaign's progress", [&] { PlayerInfoScript::Progress().DeserializePVEProgress(record); });
    EndWait(isRead ? Progress::Arrived : Progress::Failed);
    if (!isRead) co_return;
    ZQXUtils::ClearMem();
    ICMultiplayerEvent::onParsePVEProgressDone();
}

static void ProcessGetPVEProgress(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) EndWait(Progress::Failed);
    else ICMultiplayer::Instance()->StartRoutine(ApplyProgress(data.Current()));
}

// The first login of a day forgets what was won in tours that are closed. The server knows it when they open.
static const bool s_followsTheHours = [] {
    ServerHours::onNewHour += [] {
        if (PlayerInfoScript::IsReady()) Multiplayer::GetPVEProgress()->Execute();
    };
    return true;
}();

static void ProcessUseAmbush(MessageCursor data)
{
    ParsePVERewards(ListOrEmpty(data.Current()), PVERewardSource::Ambush);
    if (const Value progress = Next(data); progress.IsMap()) PlayerInfoScript::Progress().UpdatePVEProgress(progress);
}

static void ProcessCheatUnlockPve(MessageCursor data)
{
    for (const Value& progress : ListOrEmpty(data.Current())) PlayerInfoScript::Progress().UpdatePVEProgress(progress);
    ICMultiplayerEvent::onProcessCheatUnlockPve();
}

// ---- The server's books

static Routine ApplyBooks(Value books)
{
    if (!CanTakeCampaign()) co_await Until(&CanTakeCampaign);
    PlayerInfoScript::Books().PopulateData(books);
}

static void GetNewPveDataHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) PlayerInfoScript::Books().IsRequestGetData = false;
    else if (data.Current().IsList()) ICMultiplayer::Instance()->StartRoutine(ApplyBooks(data.Current()));
}

static void GetNewPveProgressHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) == 0 && data.Current().IsList()) PlayerInfoScript::Books().PopulateProgress(data.Current());
}

static void UpdateNewPVEProgressHandle(Type type, MessageCursor data)
{
    const bool isAccepted = ICMultiplayer::CodeOf(type) == 0;
    if (isAccepted && data.Current().IsMap()) {
        const auto book = New<BookProgress_R46>();
        book->ParseData(data.Current());
        PlayerInfoScript::Books().CountFreeTicket(*book);
        PVEUtils_R46::UpdatePVEProgress(book);
        if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->UpdateChapterBestScore();
    }
    ICMultiplayerEvent::OnUpdateNewPveProgress_R46(isAccepted);
}

static void JoinNewChapterHandle(Type type, MessageCursor)
{
    if (ICMultiplayer::CodeOf(type) == 0) ICMultiplayerEvent::OnJoinChapterR46();
}

// The panel that has asked reads the reply itself.
static void EquipEnforcerHandle(Type, MessageCursor) {}

static constexpr RefusalText kAutoClearRefusals[] = {{int(LarkspurErrorCode::NOTFOUND), "!!LEAGUE_END", "!!LEAGUE_END_BODY"}};

static void AutoClearR46Handle(MessageCursor data) { ParsePVERewards(ListOrEmpty(data.Current()), PVERewardSource::AutoClear); }

// ---- Matches in books

static void UpdateSuperstars(const Value& records)
{
    for (const Value& record : ListOrEmpty(records))
        Guarded("a superstar of a match", [&] { PlayerInfoScript::Resources().ProcessUpdateWrestler(record); });
}

static void ProcessStatMatchR46(Type type, MessageCursor data)
{
    constexpr int kSendsHome = -4010;
    ICMultiplayer& hub = *ICMultiplayer::Instance();
    if (ICMultiplayer::CodeOf(type) == kSendsHome) hub.StartRoutine(hub.BackToHomeScreenRoutine());
    if (!ICMultiplayer::IsRefused(type)) UpdateSuperstars(data.Current());
}

static void StoreFactionXP(const Value& earned)
{
    if (!UIManager::HasInstance() || !AllianceManager::IsInFaction()) return;
    if (AllianceManager::Instance()->PlayerAlliance->XPtoNext() > 0) PlayerInfoScript::Progress().EarnedFactionXP = earned.To<int>();
}

// The leaderboard lists only the best ranks, so it is not asked for by a player who stands below them.
static void RefreshLeaderboard()
{
    const Ptr<Chapter_R46>& chapter = PlayerInfoScript::Books().currentChapter;
    if (!chapter || chapter->LeaderboardID.empty() || chapter->Rank > MiscParams::Instance().StipulationLeaderboardRankCap) return;
    Multiplayer::GetLeaderboardData(
        PlayerInfoScript::Books().currentBook, chapter->ChapterID, PlayerInfoScript::Player().SelectedDifficulty)
        ->Execute();
}

// [victory, superstars, rewards, faction experience], then perhaps [contest rewards, progress in events, mentor bonuses]
static void ReadMatchResult(MessageCursor data, const Ref<PostMatchController_r16>& panel)
{
    const Value victory = data.Current();
    LKAnalyticsManager::TrackFactionProgression("faction_xp_earned", "complete_battle");
    UpdateSuperstars(Next(data));
    ParsePVERewardsR46(ListOrEmpty(Next(data)), PVERewardSource::Match);
    if (panel) {
        panel->isVictory = victory.To<bool>();
        panel->pvpReward = nullptr;
    }
    StoreFactionXP(Next(data));

    if (!panel) return;
    if (const Value rewards = Next(data); rewards.IsList()) ParseCSSReward_R44(rewards, *panel);
    if (const Value progress = Next(data); progress.IsMap()) panel->CacheRBEProgressData(progress);
    if (const Value bonuses = Next(data); bonuses.IsMap()) panel->CacheMentorReward(bonuses);
}

static void ProcessEndMatchR46(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) { // asking again has an end; the wait for a result has none
        const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
        if (!hud) return;
        hud->SetMatchResultReceived();
        return hud->CheckGetMatchResult(int(BattleConnectionManager_R50::BattleType::Stipulation));
    }
    PlayerInfoScript::State().isPopulatedEndMatchDataR46 = true;
    const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController();
    Guarded("the result of a match", [&] { ReadMatchResult(data, panel); });
    if (panel) panel->MatchResultReceivedR46(); // also after a damaged result, or it would wait for ever
    RefreshLeaderboard();
}

// ---- Leaderboards

static void GetLeaderboardDataHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) {
        const Ref<UIManager>& screens = UIManager::Instance();
        if (screens && screens->TryGetScreen<LeaderboardControllerR46>()) screens->QueuePop<LeaderboardControllerR46>();
        return;
    }
    if (const Value& leaderboard = data.Current(); leaderboard.IsMap()) {
        const std::string book = TFUtils::LoadString(leaderboard, "unique_id", "");
        const std::string chapter = TFUtils::LoadString(leaderboard, "chapter_id", "");
        if (!book.empty() && !chapter.empty())
            PVEUtils_R46::UpdateChapterLeaderboardData(book, chapter, leaderboard, TFUtils::LoadInt(leaderboard, "difficulty", 0));
    }
    ICMultiplayerEvent::onGetLeaderboardR46Success();
    ICMultiplayerEvent::OnUpdateLeaderboardRank();
}

static void GetLeaderboardRanksHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) return;
    PVEUtils_R46::UpdateChapterData(ListOrEmpty(data.Current()));
    ICMultiplayerEvent::OnGetLeaderboardRank_R46();
}

static void GetLeaderboardRewardsHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) == 0) PVEUtils_R46::UpdateChapterData(ListOrEmpty(data.Current()));
}

// [unused, the chapter, its rewards]
static void ClaimLeaderboardRewardsHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) return;
    if (const Value chapter = Next(data); chapter.IsMap()) {
        PVEUtils_R46::UpdateChapterRewardClaimableState(TFUtils::LoadString(chapter, "unique_id", ""),
            TFUtils::LoadString(chapter, "chapter_id", ""), TFUtils::LoadInt(chapter, "difficulty", 0), /*canClaim=*/false);
    }
    if (const Value rewards = Next(data); rewards.IsText()) {
        const auto info = New<ScreenInfo>();
        info->Add("key_PopupTitle", std::string("!!R46_CLAIMED_REWARD"));
        info->Add("key_ButtonLabel", std::string("!!BUTTON_OK"));
        info->Add("key_ListRewardEntry", ParseLeaderboardRewards(rewards.Text()));
        UIManager::Instance()->QueuePush("frontEnd_reward_popup_r42", info);
    }
    ICMultiplayerEvent::OnClaimLeaderboardReward();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_PVE_PROGRESS, ProcessGetPVEProgress);
    hub.On(Type::GET_MAP_TEMPLATE, ICMultiplayer::ReportRefusal);
    hub.On(Type::USE_AMBUSH, Granted(ProcessUseAmbush));
    hub.On(Type::CHEAT_UNLOCK_PVE, Granted(ProcessCheatUnlockPve));
    hub.On(Type::GET_NEW_PVE_DATA_R46, GetNewPveDataHandle);
    hub.On(Type::GET_NEW_PVE_PROGRESS_R46, GetNewPveProgressHandle);
    hub.On(Type::UPDATE_NEW_PVE_PROGRESS, UpdateNewPVEProgressHandle);
    hub.On(Type::JOIN_CHAPTER_R46, JoinNewChapterHandle);
    hub.On(Type::EQUIP_ENFORCER, EquipEnforcerHandle);
    hub.On(Type::AUTO_CLEAR_R46, Granted(AutoClearR46Handle, kAutoClearRefusals));
    hub.On(Type::START_MATCH_R46, ProcessStatMatchR46);
    hub.On(Type::END_MATCH_R46, ProcessEndMatchR46);
    hub.On(Type::GET_LEADERBOARD_DATA_R46, GetLeaderboardDataHandle);
    hub.On(Type::GET_LEADERBOARD_RANKS, GetLeaderboardRanksHandle);
    hub.On(Type::GET_LEADERBOARD_REWARDS, GetLeaderboardRewardsHandle);
    hub.On(Type::CLAIM_LEADERBOARD_REWARDS, ClaimLeaderboardRewardsHandle);
});
