// What lessons ask for and do that belong to no feature of their own: quests of newcomers and missions of the day.
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/QuestData.h"
#include "data/Cells.h"
#include "data/MiscParams.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/quests/NewbieTorvoQuestListUI_R33.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"

using Teacher = TutorialController;

// ---- Quests of newcomers. The first two answer the opposite of their names, as the tables expect it.

static bool IsNoQuestOf(SpecialMatchType type)
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    return !quest || quest->MatchType() != type;
}

static bool CannotTrainSeveralLevels(const std::string&)
{
    const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>();
    const Ref<RosterSuperstarDetailsController> details = hub ? hub->GetComponentBelow<RosterSuperstarDetailsController>() : nullptr;
    return !details || !details->CanBulkLevelUp();
}

static const LessonConditions s_questConditions{
    {"IsTorvoQuestListPopupVisible", [](const std::string&) { return !FindOnStack<NewbieTorvoQuestListUI_R33>(); }},
    {"CanBulkUpgradeCurrentSelectedWrestler_R33", CannotTrainSeveralLevels},
    {"IsCurrentActiveQuestNotSingle", [](const std::string&) { return IsNoQuestOf(SpecialMatchType::Single); }},
    {"IsCurrentActiveQuestNotTagTeam", [](const std::string&) { return IsNoQuestOf(SpecialMatchType::TagTeam); }},
};

// ---- Missions of the day

static constexpr const char *kWithQuests = "R33_Daily_Mission_Has_Torvo_Mission", *kWithoutQuests = "R33_Daily_Mission_No_Torvo_Mission";

static void StartDailyMissionIfNeed(Teacher& lessons, const std::string&)
{
    const PlayerInfoScript& player = *PlayerInfoScript::Instance();
    const Ptr<SCSUserAttributes>& segment = SpindleSessionManager::Instance()->SCSUserAttributes;
    const bool isMeant =
        segment && MiscParams::Instance().ShowingDailyMissionAfterFTUEBlueprintIds.Contains(segment->ModularFTUEBlueprintID());
    if (!isMeant || !Teacher::IsFTUEComplete() || lessons.IsBlockComplete(kWithQuests) || lessons.IsBlockComplete(kWithoutQuests)) return;
    const bool hasQuests = player.HasTorvoQuest();
    if (!hasQuests || lessons.IsBlockComplete("Torvo_Quest_Intro_R33"))
        lessons.StartTutorialBlock(hasQuests ? kWithQuests : kWithoutQuests);
}

// ---- Others

static const LessonActions s_features{
    {"StartDailyMissionIfNeed", StartDailyMissionIfNeed},
    // "gate, step": the lesson goes on there while the gate is open.
    {"JumpIfGateIsActive",
        [](Teacher& lessons, const std::string& text) {
            const List<std::string> parts = SplitAndTrim(text, ',');
            if (parts.Count() < 2 || !UIManager::IsGateActive(parts[0])) return;
            if (const Ptr<TutorialState> state = TutorialDataManager::Instance().GetData(parts[1])) lessons.OverwriteNextState = state;
        }},
    {"ShowRateAppPopup", [](Teacher&, const std::string&) {}},
};
