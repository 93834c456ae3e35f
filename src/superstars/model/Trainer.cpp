/*
 * A Trainer answers in one of two ways. If player-owned, it finds its superstar in the roster by
 * group and reads id and talent from there; otherwise it gives back the stored values and builds
 * an item from the tables.
 */
#include "superstars/model/Trainer.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

// The opponent flag wins: with both flags true, isPlayerOwned becomes false.
Trainer::Trainer(std::string_view wrestlerID, int talent, bool playerOwned, bool pvpOpponent)
    : isPVPOpponent(pvpOpponent), isPlayerOwned(playerOwned && !pvpOpponent), m_wrestlerID(wrestlerID), m_talent(talent)
{
}

// Campaign tables may name a group; then its lowest superstar stands there.
static Ptr<WrestlerData> FindRow(std::string_view id)
{
    WrestlerDataManager& table = WrestlerDataManager::Instance();
    Ptr<WrestlerData> row = table.GetData(id);
    return row ? row : table.GetData(WrestlerItem::GetLowestWrestlerIDOnSSGroup(id));
}

Ptr<WrestlerItem> Trainer::wrestler() const
{
    if (isPlayerOwned) {
        auto isThis = [&](const Ptr<WrestlerItem>& owned) { return owned->Form->GroupID() == groupID(); };
        return PlayerInfoScript::Resources().Wrestlers.Find(isThis);
    }
    // An opponent's id must be a superstar's own; the fallback to a group is for the others.
    Ptr<WrestlerData> row = isPVPOpponent ? WrestlerDataManager::Instance().GetData(m_wrestlerID) : FindRow(m_wrestlerID);
    return row ? New<WrestlerItem>(row, 0) : nullptr;
}

const std::string& Trainer::groupID() const
{
    // Only a found group is kept, so an unknown id is looked up again on each call.
    if (m_groupID.empty())
        if (Ptr<WrestlerData> row = FindRow(m_wrestlerID)) m_groupID = row->GroupID();
    return m_groupID;
}

std::string Trainer::wrestlerID() const
{
    if (!isPlayerOwned) return m_wrestlerID;
    Ptr<WrestlerItem> owned = wrestler();
    return owned ? std::string(owned->Form->ID) : std::string();
}
int Trainer::talent() const
{
    if (!isPlayerOwned) return m_talent;
    Ptr<WrestlerItem> owned = wrestler();
    return owned ? owned->Talent() : 0;
}
bool Trainer::operator==(const Trainer& other) const { return wrestlerID() == other.wrestlerID() && talent() == other.talent(); }
