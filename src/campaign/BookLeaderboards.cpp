// Book_R46 and Chapter_R46: the leaderboards of chapters, the player's ranks there, and what they earn.
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/BookFields.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/PVERewards.h"
#include "campaign/PVEUtils_R46.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "net/RequestBuilder.h"

using namespace BookFields;

static bool IsOutOfDate(double askedAt) { return Clock::Real() - askedAt > MiscParams::Instance().StipulationLeaderBoardIntervalSeconds; }

// ---- The rows of a chapter

bool Chapter_R46::ShouldGetLeaderboard() const
{
    return RecordsAt(LeaderboardData, "leaderboard_data").empty() || IsOutOfDate(lastTimeRequestLeaderboard);
}

void Chapter_R46::GetLeaderBoardData() const
{
    if (ShouldGetLeaderboard()) Multiplayer::GetLeaderboardData(m_bookId, ChapterID, diff)->Execute();
}

// Whichever stage asks, a grand tour wants to know of its qualification, and the later rounds have standings of their own.
void Chapter_R46::GetGrandTourLeaderBoardData() const
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBookById(m_bookId);
    const Ptr<Chapter_R46> qualification = book ? book->GrandTourQualificationRound : nullptr;
    if (qualification && qualification.get() != this) GetLeaderBoardData();
    if (!qualification || !qualification->ShouldGetLeaderboard()) return;
    Multiplayer::GetLeaderboardData(m_bookId, qualification->ChapterID, int(ChapterType::Normal))->Execute();
    qualification->UpdatetimeRequest();
}

void Chapter_R46::UpdateLeaderboardData(const Value& leaderboard)
{
    LeaderboardData = leaderboard;
    if (!leaderboard.Contains("current_player_data")) return;
    CurrentPlayerLBData = MapAt(leaderboard, "current_player_data");
    Rank = TFUtils::LoadInt(CurrentPlayerLBData, "rank", Rank);
}

void Chapter_R46::UpdateLeaderboardState()
{
    if (!LeaderboardID.empty() && GetCurrentChapterState() == ChapterState::ACTIVE) LeaderboardState = LeaderboardStateR46::ACTIVE;
}

void Chapter_R46::UpdatetimeRequest() { lastTimeRequestLeaderboard = Clock::Real(); }

void Book_R46::UpdateChapterLeaderboardData(std::string_view chapterId, const Value& leaderboard, int difficulty)
{
    const Chapters& chapters = m_chapters[size_t(ChapterTypeOf(difficulty, ChapterType::Hell))];
    if (const Ptr<Chapter_R46> chapter = chapters.Get(chapterId)) chapter->UpdateLeaderboardData(leaderboard);
}

void Book_R46::UpdateChapterLeaderboardData_R505(std::string_view chapterId, const Value& leaderboard)
{
    for (ChapterType type : All<ChapterType>()) UpdateChapterLeaderboardData(chapterId, leaderboard, int(type));
}

// ---- The player's ranks in a book

std::string Book_R46::GetUnlockedChapter() const
{
    ValueMap byDifficulty;
    for (ChapterType type : All<ChapterType>()) {
        const int difficulty = int(type);
        ValueList ids;
        for (const auto& [id, chapter] : GetChapterByType(difficulty))
            if (!chapter->LeaderboardID.empty() && PlayerInfoScript::Progress().IsChapterUnlocked(difficulty, id)) ids.Add(id);
        byDifficulty.Set(std::to_string(difficulty), ids);
    }
    return Json::Write(byDifficulty);
}

void Book_R46::CheckAndGetLeaderboardState()
{
    if (requestedGetLeaderboardEnded) return;
    if (!firstTimeGetLeaderboard && !IsOutOfDate(lastTimeRequestLeaderboard)) return;
    firstTimeGetLeaderboard = false;
    lastTimeRequestLeaderboard = Clock::Real();
    Multiplayer::GetLeaderboardRank(ID, GetUnlockedChapter())->Execute();
}

// Without the final ranks the player could not claim their rewards.
static void AllowAskingAgain(const std::string& bookId)
{
    if (!PlayerInfoScript::HasInstance()) return;
    if (const Ptr<Book_R46> book = PVEUtils_R46::GetBookById(bookId)) book->requestedGetLeaderboardEnded = false;
}

void Book_R46::ForceGetLeaderboardEnded()
{
    if (requestedGetLeaderboardEnded) return;
    requestedGetLeaderboardEnded = true;
    firstTimeGetLeaderboard = false;
    const auto onReply = [id = ID](bool succeeded, const Value&) {
        if (!succeeded) AllowAskingAgain(id);
    };
    Multiplayer::GetLeaderboardRank(ID, GetUnlockedChapter(), onReply)->AlsoIfLost()->Execute();
}

void Book_R46::UpdateAllChapterData(int difficulty, std::string_view chapterId, const Value& rankEntry)
{
    if (rankEntry.IsMap()) UpdateChapterData(m_chapters[size_t(ChapterTypeOf(difficulty, ChapterType::Hell))], rankEntry, chapterId);
}

void Book_R46::UpdateChapterData(const Chapters& chapters, const Value& rankEntry, std::string_view chapterId)
{
    const Ptr<Chapter_R46> chapter = chapters.Get(chapterId);
    if (!chapter) return;

    // Entries that answer the question for rewards do not carry the rank.
    if (!rankEntry.Contains("Rewards")) chapter->Rank = TFUtils::LoadInt(rankEntry, "Rank", -1);
    chapter->CanClaimReward = TFUtils::LoadBool(rankEntry, "CanClaimRewards", false);
    if (chapter->CanClaimReward) chapter->LeaderboardState = LeaderboardStateR46::CLAIMABLE;
    else if (TFUtils::LoadBool(rankEntry, "Claimed", false)) chapter->LeaderboardState = LeaderboardStateR46::CLAIMED;
    chapter->LeaderboardData = MapAt(rankEntry, "Leaderboard");

    const bool isForAll = TFUtils::LoadString(rankEntry, "Segmentation", "") == "All";
    chapter->SetLeaderBoardRewardData(RecordsAt(rankEntry, "Rewards"), TFUtils::LoadInt(rankEntry, "LeagueID", 1),
        isForAll ? LeaderboardSegmentationType::All : LeaderboardSegmentationType::Leagues);
    chapter->UpdatetimeRequest();
}

// ---- Rewards

bool Chapter_R46::ShouldRequestLBRewardData() const
{
    if (listPVELeaderboardReward.empty()) return true;
    return segmentLBType == LeaderboardSegmentationType::Leagues && lbLeagueID != PlayerInfoScript::League().CurrentLeagueLevel();
}

void Chapter_R46::AfterRewards(Callback<> action) const
{
    const Ptr<Book_R46> book = Book();
    if (!book || !ShouldRequestLBRewardData()) return action();
    const Ptr<TFServerOp> request =
        Multiplayer::GetLeaderboardReward(book->ID, book->GetUnlockedChapter(), [action](bool, const Value&) { action(); });
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void Chapter_R46::SetLeaderBoardRewardData(const ValueList& tiers, int league, LeaderboardSegmentationType segmentation)
{
    if (tiers.empty()) return;
    listPVELeaderboardReward.clear();
    for (const Value& tier : tiers) {
        if (!tier.IsMap()) continue;
        listPVELeaderboardReward.Add({.League = TFUtils::LoadInt(tier, "League", 1),
            .Min = TFUtils::LoadInt(tier, "Min", 0),
            .Max = TFUtils::LoadInt(tier, "Max", 0),
            .Reward = TFUtils::LoadString(tier, "Reward", "")});
    }
    lbLeagueID = league;
    segmentLBType = segmentation;
}

List<Ptr<RewardEntry>> Chapter_R46::GetRewardEntriesByCurrentRank() const
{
    for (const PVELeaderboardRewardItem& tier : listPVELeaderboardReward)
        if (tier.Min <= Rank && Rank <= tier.Max && !tier.Reward.empty()) return ParseLeaderboardRewards(tier.Reward);
    return {};
}

bool Book_R46::IsAnyChapterClaimable(bool useOwnId) const
{
    const Ptr<BookProgress_R46> progress = useOwnId ? PVEUtils_R46::GetBookProgressById(ID) : PVEUtils_R46::GetBookProgress();
    if (!progress) return false;
    for (const Chapters& chapters : m_chapters) {
        for (const auto& [id, chapter] : chapters) {
            const bool hasEnded = chapter->GetChapterState(*this) == ChapterState::END;
            if (hasEnded && chapter->CanClaimReward && progress->IsChapterUnlocked(chapter->diff, id)) return true;
        }
    }
    return false;
}

void Book_R46::SetChapterClaimableStateByDiff(int difficulty, std::string_view chapterId, bool canClaim)
{
    if (chapterId.empty() || !IsDefined(ChapterType(difficulty))) return;
    const Ptr<Chapter_R46> chapter = GetChapterByType(difficulty).Get(chapterId);
    if (!chapter) return;
    chapter->CanClaimReward = canClaim;
    chapter->LeaderboardState = LeaderboardStateR46::CLAIMED;
}
