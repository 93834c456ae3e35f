#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The quest line of new players.
namespace Multiplayer {
UnsentRequest ClaimNewbieTorvoQuest(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest GetNewbieTorvoQuestHistory(MessageCallback callback = nullptr);
UnsentRequest ResetUserFromModularTutorial(const std::string& tutorialId, MessageCallback callback = nullptr);

// For developers
UnsentRequest ResetCurrentQuest(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest SkipCurrentQuest(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest SkipAllQuest(MessageCallback callback = nullptr);
UnsentRequest ChangeQuestState(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest ChangeQuestProgress(const std::string& questId, MessageCallback callback = nullptr);
UnsentRequest ResetAllQuests(MessageCallback callback = nullptr);
UnsentRequest ForceEndNewbieRBE(MessageCallback callback = nullptr);
UnsentRequest ForceEndCurrentNewbieRBE(MessageCallback callback = nullptr);
}
