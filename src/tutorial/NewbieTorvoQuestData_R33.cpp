#include "tutorial/NewbieTorvoQuestData_R33.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/RewardEntry.h"

TABLE(NewbieTorvoQuestDataManager_R33, "db_NewbieTorvoQuest.json", TableFormat::Csv)

static std::string WithNumber(const std::string& key, float number)
{
    const std::string text = ZQXLocalization::Get(key);
    return text.find("{0") == text.npos ? text : ZQXLocalization::Fill(key, number);
}
std::string NewbieTorvoQuestData_R33::Title() const { return WithNumber(Name, CompletionValue); }
std::string NewbieTorvoQuestData_R33::Task() const { return WithNumber(Description, CompletionValue); }

COLUMNS(NewbieTorvoQuestData_R33)
{
    COLUMN("ID", ID)
    COLUMN("CompletionValue", CompletionValue)
    COLUMN("Name", Name)
    COLUMN("Description", Description)
    COLUMN("Guide", Guide)
    COLUMN("TORVODialogTutorialBlockID", TORVODialogTutorialBlockID)
    COLUMN("ObjectToFocus", ObjectToFocus)
    Tips = Split(record.Text("Tip"), ',');
    TorvoDialogPlace = Parse(record.Text("TORVODialogPlace"), NewbieTorvoDialogPlace::NA);
    for (const std::string& text : Split(record.Text("Reward"), ',')) {
        const List<std::string> parts = Split(text, ':');
        if (int amount = 0; parts.size() == 2 && TryParseNumber(parts[1], amount)) Rewards.Add(New<RewardEntry>(parts[0], amount));
    }
    for (const std::string& name : Split(record.Text("Badges"), ','))
        if (const auto badge = Parse<NewbieTorvoQuestBadge>(Trim(name))) Badges.Add(*badge);
}
