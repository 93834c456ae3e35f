#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "superstars/Enums.h"

class WrestlerItem;

// The player's lineup against the faction boss: a superstar of each style, kept by the server for one event.
class FBLineupManager_R53 : public Singleton<FBLineupManager_R53> {
    COMPONENT(FBLineupManager_R53, Singleton<FBLineupManager_R53>)
public:
    using Style = SuperstarStyleType;
    static constexpr Style kPlaces[] = {Style::Focused, Style::Chaotic, Style::Aggressive, Style::Defensive};

    bool IsPlayerSetLineUp() const { return lineupDict.size() == std::size(kPlaces); }
    static Style GetSubClassFromSlotIndex(int index); // None past the last place
    Ptr<WrestlerItem> GetWrestlerBySubClass(Style style) const { return lineupDict.Get(style); }

    void LoadLineup(const List<std::string>& superstarIds);          // as the server has it
    void SetLineup(const Ptr<WrestlerItem>& superstar, Style style); // the injured stay out
    void SaveLineup();                                               // tells the server
    void RemoveSSFromLineup(const Ptr<WrestlerItem>& superstar);     // and saves
    void UpdateSSInLineup(const Ptr<WrestlerItem>& superstar);       // which has taken the place of an older form
    void UnlockSSFromLobby();                                        // nobody waits in a room any more
    void OnEnabled() override;

    Map<Style, Ptr<WrestlerItem>> lineupDict;
    Event<> OnSSUnlockedFromLobby; // by the lobby, when the player had to leave a room

private:
    List<std::string> SuperstarIds() const;
};
