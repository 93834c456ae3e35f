#pragma once
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "tests/support/SampleTables.h"

// Chapters and quests of a test's own. Quests are tied to chapters when they load, so all four tables are replaced together.
struct CampaignRows {
    explicit CampaignRows(
        const std::string& chapters, const std::string& normal = "[]", const std::string& hard = "[]", const std::string& hell = "[]")
        : tables{{"ChapterDataManager", chapters, "Chapters"}, {"QuestDataManager", normal, "Quest"}, {"QuestDataManager_1", hard, "Quest"},
              {"QuestDataManager_2", hell, "Quest"}}
    {
        ShipSampleTables(); // for those that load when first asked for
    }

    TableRows tables[4];
};

inline Ptr<ChapterData> Chapter(std::string_view id) { return ChapterDataManager::Instance().GetData(id); }
inline Ptr<QuestData> Quest(std::string_view id, int difficulty = 0) { return QuestDataManager::GetDataWithDifficulty(id, difficulty); }

template <class Row>
List<std::string> Ids(const List<Ptr<Row>>& rows)
{
    List<std::string> ids;
    for (const Ptr<Row>& row : rows) ids.emplace_back(row->ID);
    return ids;
}
