#include "campaign/Quest_R46.h"

#include "campaign/BookFields.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"

using namespace BookFields;

void Quest_R46::ParseData(const Value& record)
{
    QuestID = TFUtils::LoadString(record, "n1", "");
    Loadout = ListAt<std::string>(record, "n3");
    MaxRewardWin = TFUtils::LoadInt(record, "n6", 0);
    MaxScore = TFUtils::LoadInt(record, "n8", 0);
    OTR = ListAt<std::string>(record, "n9");
    Persistency = TFUtils::LoadInt(record, "n10", 0);
    ScoringTurn = TFUtils::LoadInt(record, "n11", -1);
    MatchType = ListAt<int>(record, "n12");
}

Ptr<QuestLoadoutData> Quest_R46::GetLoadout() const
{
    return Loadout.empty() ? nullptr : QuestLoadoutDataManager::GetDataWithDifficulty(Loadout[0], diff);
}

List<Ptr<QuestLoadoutData>> Quest_R46::GetAllLoadouts() const
{
    List<Ptr<QuestLoadoutData>> foes;
    for (const std::string& id : Loadout) foes.Add(QuestLoadoutDataManager::GetDataWithDifficulty(id, diff));
    return foes;
}

bool Quest_R46::CheckHasBoss()
{
    const Ptr<QuestData> row = QuestDataManager::GetDataWithDifficulty(QuestID, diff);
    if (!row || !row->QuestBoss()) return false;
    HasBoss = true;
    return true;
}
