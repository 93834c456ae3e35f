#include "tutorial/NewbieModularFTUEData.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "engine/core/Text.h"

static constexpr std::string_view kDefaultVariant = SCSUserAttributes::ModularFTUEBlueprintID_Default;

static List<std::string> ActionsOf(std::string_view text) { return text.empty() ? List<std::string>() : Split(text, ';'); }

BATCH_TABLE(77, NewbieModularFTUEDataManager, "db_ModularFTUE.json", TableFormat::Csv)
COLUMNS(NewbieModularFTUEData)
{
    COLUMN("ID", ID)
    COLUMN("EntryCondition", EntryCondition)
    COLUMN("EntryParam", EntryParam)
    COLUMN("DialogText", DialogText)
    COLUMN("DialogPosition", DialogPosition, ModularDialogPosition::Bottom)
    COLUMN("SSGroupId", SSGroupId)
    COLUMN("DialogType", DialogType)
    COLUMN("SSAnimTrigger", SSAnimTrigger)
    COLUMN("SSActorPrefab", SSActorPrefab)
    COLUMN("ExitCondition", ExitCondition)
    COLUMN("ExitParam", ExitParam)
    COLUMN("TutorialID", TutorialID)
    COLUMN("StepName", StepName)
    Actions = ActionsOf(record.Text("EntryActions"));
    ExitActions = ActionsOf(record.Text("ExitActions"));
}

// The segment belongs to the main thread, so it is asked before a worker loads the table.
void NewbieModularFTUEDataManager::OnBatchHidden()
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    if (session && session->SCSUserAttributes) m_playersVariant = session->SCSUserAttributes->ModularFTUEBlueprintID();
    else m_playersVariant = kDefaultVariant;
}

void NewbieModularFTUEDataManager::OverrideNewData(std::string_view variant)
{
    const bool hasSteps = bool(Find([&](const Row& step) { return step.TutorialID == variant; }));
    currentID = hasSteps ? variant : kDefaultVariant;

    // The variants use the same ids, so the steps that stay are entered anew.
    const List<Ptr<Row>> steps = GetDatabase();
    DataManager::Clear();
    for (const Ptr<Row>& step : steps) {
        if (step->TutorialID != currentID) continue;
        Row& kept = MakeRow();
        kept = *step;
        AddRow(kept);
    }
    isOverrideDone = true;
}

void NewbieModularFTUEDataManager::Clear()
{
    DataManager::Clear();
    currentID.clear();
    isOverrideDone = false;
}
