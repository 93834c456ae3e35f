#include "superstars/Trainer.h"
#include "engine/core/NotBuilt.h"
#include "superstars/WrestlerItem.h"

Trainer::Trainer(std::string_view wrestlerID, int talent, bool playerOwned, bool pvpOpponent)
    : isPvPOpponent(pvpOpponent), isPlayerOwned(playerOwned && !pvpOpponent), m_wrestlerID(wrestlerID), m_talent(talent)
{
}

Ptr<WrestlerItem> Trainer::wrestler() const
{
    NOT_BUILT();
    return {};
}
const std::string& Trainer::groupID() const { return m_groupID; }
std::string Trainer::wrestlerID() const { return m_wrestlerID; }
int Trainer::talent() const { return m_talent; }
bool Trainer::operator==(const Trainer& other) const { return wrestlerID() == other.wrestlerID() && talent() == other.talent(); }
