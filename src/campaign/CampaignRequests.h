/*
 * Declares the calls that make the campaign's server requests: progress, fight cards, chapters,
 * leaderboards, and the start and end of matches. Each call returns an UnsentRequest and takes a
 * callback that may be left out. Ids travel as plain strings, so the compiler does not notice when
 * two of them are swapped.
 */
#pragma once
#include "battle/session/Match.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The campaign: books, chapters, quests.
namespace Multiplayer {
UnsentRequest GetPVEProgress(MessageCallback callback = nullptr);
UnsentRequest GetTodaysMapTemplate(const std::string& leagueId, int difficulty, MessageCallback callback = nullptr);
UnsentRequest UseAmbush(const std::string& ticketName, const std::string& leagueId, int questDifficulty, const std::string& questId,
    MessageCallback callback = nullptr);
UnsentRequest JoinFightCard(
    const std::string& fightCardId, const List<std::string>& wrestlerIds, int totalTalent, MessageCallback callback = nullptr);
UnsentRequest ExitFightCard(const std::string& fightCardId, MessageCallback callback = nullptr);
UnsentRequest GetNewPVEData(MessageCallback callback = nullptr);
UnsentRequest GetNewPVEProgress(const List<std::string>& bookIDs, MessageCallback callback = nullptr);
UnsentRequest JoinChapter(const std::string& uniqueId, const std::string& chapterId, int difficulty, MessageCallback callback = nullptr);
UnsentRequest EquipEnforcer(
    const std::string& uniqueId, const std::string& chapterId, int difficulty, const Value& enforcers, MessageCallback callback = nullptr);
UnsentRequest GetLeaderboardData(
    const std::string& bookId, const std::string& chapterId, int difficulty, MessageCallback callback = nullptr);
// The chapters go in as one string here, while GetNewPVEProgress takes its books as a List.
UnsentRequest GetLeaderboardRank(const std::string& uniqueId, const std::string& unlockedChapterList, MessageCallback callback = nullptr);
UnsentRequest GetLeaderboardReward(const std::string& uniqueId, const std::string& unlockedChapterList, MessageCallback callback = nullptr);
UnsentRequest ClaimLeaderboardRewards(
    const std::string& uniqueId, const std::string& chapterId, int difficulty, MessageCallback callback = nullptr);
// Here the difficulty stands before the chapter id; in JoinChapter and StartMatchR46 it stands
// after it.
UnsentRequest AutoClearR46(const std::string& uniqueId, int difficulty, const std::string& chapterId, const std::string& questId,
    const std::string& ticketName, MessageCallback callback = nullptr);
// This form names the chapter and difficulty itself; the overload below takes them from a
// MatchStart instead.
UnsentRequest StartMatchR46(const std::string& uniqueId, const std::string& chapterId, int difficulty, MessageCallback callback = nullptr);
UnsentRequest StartMatchR46(const MatchStart& match, MessageCallback callback = nullptr); // in the book that the player is in
// The callback is not last here: a caller with a score or boosts must write the callback too,
// nullptr if there is none. The default score of -1 keeps a real score of 0 distinct from no
// score.
UnsentRequest EndMatchR46(const MatchEnd& match, MessageCallback callback = nullptr, int battleScore = -1, const Value& rewardBoosts = {});
UnsentRequest CheckForceQuitOnBattleR46(
    const std::string& uniqueId, const std::string& chapterId, int difficulty, MessageCallback callback = nullptr);

// For developers
UnsentRequest CheatUnlockPve(const std::string& book, const std::string& difficulty, const std::string& chapter, const std::string& quest,
    int stars, MessageCallback callback = nullptr);
}
