/*
 * Decides which class has the edge over another and by how many percent, from the rows of one JSON
 * table. IsStrongAgainst takes each wrestler's class from the first stable of his form, then looks
 * up what the first one beats. The reverse question is answered from the same column, by trying
 * rows until one beats the wanted class.
 */
#include "battle/rules/RPS.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"

BATCH_TABLE(52, RPSDataManager, "db_RPS.json", TableFormat::OldJson)
COLUMNS(RPSData)
{
    COLUMN("ID", ID)
    COLUMN("StrongAgainst", StrongAgainst)
    COLUMN("DamageBonusPercent", DamageBonusPercent)
}
float RPSDataManager::GetRPSBonus(std::string_view classID)
{
    Ptr<RPSData> row = GetData(classID);
    return row ? row->DamageBonusPercent : 0;
}

// When rows share an id, the last one counts.
std::string RPS::GetStrongAgainstColor(std::string_view classID)
{
    std::string beaten;
    for (const Ptr<RPSData>& row : RPSDataManager::Instance().GetDatabase())
        if (row->ID == classID) beaten = row->StrongAgainst;
    return beaten;
}
static std::string_view ClassIdOf(const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler || !wrestler->Form) return {};
    const Ptr<EraAndStableData>& first = wrestler->Form->Stables()[0];
    return first ? first->ID : std::string_view();
}
bool RPS::IsStrongAgainst(const Ptr<WrestlerItem>& wrestler, const Ptr<WrestlerItem>& opponent)
{
    std::string_view own = ClassIdOf(wrestler), other = ClassIdOf(opponent);
    // A class without a row beats "", so without these checks it would count as strong against an
    // opponent who has no class.
    return !own.empty() && !other.empty() && GetStrongAgainstColor(own) == other;
}
std::string RPS::GetWeakAgainstColor(std::string_view classID)
{
    // Asking GetStrongAgainstColor instead of reading the row's own column keeps the rule that the
    // last row of an id counts.
    for (const Ptr<RPSData>& row : RPSDataManager::Instance().GetDatabase())
        if (GetStrongAgainstColor(row->ID) == classID) return row->ID;
    return {};
}
