/*
 * Declares the calls for the quests of new players: claiming a quest, reading the history, and
 * developer calls that reset, skip or alter progress. Calls on one quest need its id; those on all
 * quests take none.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The quest line of new players.
namespace Multiplayer {
// answered by CLAIM_NEWBIE_TORVO_QUEST
Ptr<TFServerOp> ClaimNewbieTorvoQuest(const std::string& questId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetNewbieTorvoQuestHistory(MessageCallback callback = nullptr);
// answered by RESET_USER_FROM_MODULAR_TUTORIAL
Ptr<TFServerOp> ResetUserFromModularTutorial(const std::string& tutorialId, MessageCallback callback = nullptr);

// For developers
Ptr<TFServerOp> ResetCurrentQuest(const std::string& questId, MessageCallback callback = nullptr);
Ptr<TFServerOp> SkipCurrentQuest(const std::string& questId, MessageCallback callback = nullptr);
Ptr<TFServerOp> SkipAllQuest(MessageCallback callback = nullptr);
// Takes no target state, so the caller picks the quest but not the state it changes to.
Ptr<TFServerOp> ChangeQuestState(const std::string& questId, MessageCallback callback = nullptr);
Ptr<TFServerOp> ChangeQuestProgress(const std::string& questId, MessageCallback callback = nullptr);
Ptr<TFServerOp> ResetAllQuests(MessageCallback callback = nullptr);
Ptr<TFServerOp> ForceEndNewbieRBE(MessageCallback callback = nullptr);
Ptr<TFServerOp> ForceEndCurrentNewbieRBE(MessageCallback callback = nullptr);
}
