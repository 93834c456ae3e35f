#pragma once
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"
#include <string>

// What stands in one entourage slot: another superstar, by reference.
class Trainer {
public:
    Trainer(std::string_view wrestlerID, int talent, bool playerOwned, bool pvpOpponent);

    const bool isPVPOpponent;
    const bool isPlayerOwned; // it is looked up in the player's roster each time, so it is never out of date

    Ptr<WrestlerItem> wrestler() const; // one of the player's, or made anew by each call
    const std::string& groupID() const;
    std::string wrestlerID() const; // empty once the player's superstar has left
    int talent() const;
    bool operator==(const Trainer& other) const;

private:
    std::string m_wrestlerID; // of a superstar, else of a group
    int m_talent;
    mutable std::string m_groupID;
};
