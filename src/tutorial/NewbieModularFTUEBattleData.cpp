#include "tutorial/NewbieModularFTUEBattleData.h"
#include "battle/rules/Enums.h"

BATCH_TABLE(78, NewbieModularFTUEBattleDataManager, "db_ModularFTUEBattle.json", TableFormat::Csv)
COLUMNS(NewbieModularFTUEBattleData)
{
    COLUMN("ID", ID)
    COLUMN("SSID", SSID)
    COLUMN("QuestID", QuestID)

    List<std::string> gems;
    COLUMN("SpawnGems", gems)
    for (const std::string& name : gems) SpawnGems.Add(Parse(name, GemType::None));
}
