// What the server tells of the quests of the player's faction.
#include "app/home/ScreenQueries.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceMessages.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "factions/quests/SoloFactionQuestManager.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"
#include "ui/popups/SimplePopupController.h"

using Type = ICMPMessageType;

static void TellCode(std::string_view title, std::string_view body, int code)
{
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get(title), ZQXLocalization::Fill(body, code));
}

// The home opens once this and two other answers have come, whatever they say.
static void ProcessHandleGetFactionQuests(Type type, MessageCursor data)
{
    const Ref<FactionManager_r47>& home = FactionManager_r47::Instance();
    if (!home) return;
    const bool isRefused = ICMultiplayer::IsRefused(type);
    home->GetFactionQuestErrorCode = isRefused ? ICMultiplayer::CodeOf(type) : 0;
    const bool isInNone = home->GetFactionQuestErrorCode == int(LarkspurErrorCode::SYNDICATENOTFOUND);
    if (isInNone && AllianceManager::IsInFaction()) AllianceMessages::Leave(/*wasKicked=*/false); // and nobody has told the game
    if (isRefused && !isInNone) TellCode("!!ERROR", "!!SERVER_RESPONSE", home->GetFactionQuestErrorCode);
    const bool isRead = !isRefused && Guarded("the quests of the faction", [&] {
        home->SoloFaction->LoadFromDict(data.Current());
        home->GroupFactionQuestManager->UpdateGroupQuest(data.Current());
    });
    home->GetFactionQuestDoneButError = !isRead;
    home->GetFactionQuestDone = true;
}

// A claim's own callback does the rest.
static void ProcessHandleClaimGroup(Type type, MessageCursor)
{
    if (ICMultiplayer::IsRefused(type)) TellCode("!!SERVER_ERROR", "!!SERVER_RESPONSE", ICMultiplayer::CodeOf(type));
}

static void ProcessHandleUpdateGroupFactionQuestProgress(MessageCursor data)
{
    const Ptr<GroupFactionQuestManager> quests = GroupFactionQuestManager::Instance();
    if (quests && data.Current().IsMap()) quests->UpdateGroupQuestProgress(data.Current());
}

static void ProcessHandleUpdateGroupFactionQuestCompleted(MessageCursor data)
{
    const Ptr<GroupFactionQuestManager> quests = GroupFactionQuestManager::Instance();
    if (quests && data.MoveNext()) quests->TryShowToast(ValueMap{{"quest_id", data.Current()}});
}

static void ProcessHandleFactionSoloQuestUpdate(MessageCursor data)
{
    if (const Ref<FactionManager_r47>& factions = FactionManager_r47::Instance())
        factions->SoloFaction->UpdateProgressSoloQuest(data.Current());
    if (const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>()) home->PopulateFactionSoloQuest();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_FACTION_QUESTS_RESPONSE, ProcessHandleGetFactionQuests);
    hub.On(Type::CLAIM_GROUP_FACTION_QUEST, ProcessHandleClaimGroup);
    hub.On(Type::CLAIM_GROUP_QUEST_MILESTONE_REWARD, ProcessHandleClaimGroup);
    hub.On(Type::UPDATE_GROUP_FACTION_QUEST_PROGRESS, Granted(ProcessHandleUpdateGroupFactionQuestProgress));
    hub.On(Type::GROUP_QUEST_COMPLETED, Granted(ProcessHandleUpdateGroupFactionQuestCompleted));
    hub.On(Type::CLAIM_SOLO_FACTION_QUEST, Granted(ProcessHandleFactionSoloQuestUpdate));
    hub.On(Type::FACTION_SOLO_QUEST_UPDATE, Granted(ProcessHandleFactionSoloQuestUpdate));
    hub.On(Type::CLAIM_SOLO_QUEST_ALL_REWARD, ICMultiplayer::ReportRefusal);
});
