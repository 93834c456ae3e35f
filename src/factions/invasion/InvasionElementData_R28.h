#pragma once
#include "factions/invasion/InvasionMapNodeStateData.h"

// A city of an invasion, or a team's headquarters.
class InvasionElementData_R28 : public Shared {
public:
    static constexpr char kNeutral[] = "Neutral"; // in place of a team

    InvasionElementData_R28(int teamPosition = 1, int elementIndex = 0); // nobody is there yet
    void ParseData(const Value& record);                                 // with its places
    void UpdateData(const Value& record);                                // only whose it is and since when

    // ---- Which one it is. Positions of the server, then those of the map as the player sees it.
    std::string ElementID() const;
    int team_position_rotate() const;
    int element_index_rotate() const;
    std::string OriginElementID() const;                          // of its row in the layout
    Ptr<InvasionMapLayoutData_R28> InvasionMapLayoutData() const; // may be none, as the next
    Ptr<InvasionCityLayoutData_r28> CityLayout() const { return m_city; }
    std::string CityName() const;
    bool IsHQ() const;

    // ---- Whose it is
    std::string TeamName() const, OwnerTeamName() const, OwnerTeamNameTmp() const; // empty for unknown ones
    List<std::string> teams() const;                                               // all that fight on this map, "Neutral" too
    List<std::string> AttackTeamIds() const;                                       // the player's first
    List<std::string> AvaiableTakenOverTeamIds() const;
    bool IsDefenseTeam() const; // the player's team holds it
    bool IsNeutralCity() const { return team_id == kNeutral && owner_team_id == kNeutral; }
    bool IsAdjacentPlayerCity() const;

    // ---- How the fight stands
    int64_t ClientTakenTime() const;
    bool IsUnderContructor() const; // its new owner may set defenders, and nobody can attack
    bool IsDuringDispute() const { return taken_time > 0; }
    bool IsDuringSetDefenseMode() const;
    bool isPing() const; // the player's team has marked it
    bool IsTakenOver() const;
    Ptr<InvasionMapNodeStateData> FinalNodeStateData() const; // may be none
    int TotalTalent() const;                                  // of its defenders
    List<Ptr<WrestlerItem>> MyAttackedWrestlers() const;      // whom the player has sent here
    bool IsDefenseTeamEmpty() const;
    bool IsUnderAttack() const;
    bool isEmptySlot() const; // some place has no defenders
    int remainNode() const;   // those still defended
    bool isEmptyNode() const { return remainNode() == 0; }
    bool isThisPlayerSetDefenseHere() const;

    // ---- Its places; may be none
    Ptr<InvasionMapNodeStateData> GetNode(const std::string& nodeId) const;
    Ptr<InvasionMapNodeSlotStateData> GetDefenseSlotData(const std::string& nodeId, const std::string& slotId) const;
    void SetDefenseSlotData(const std::string& nodeId, const std::string& slotId, const Value& slotData, int64_t time);
    void RemoveDefenseSlotData(const std::string& nodeId, const std::string& slotId);
    Ptr<InvasionMapNodeStateData> GetTheFirstPrepareNode() const;        // where defenders are wanted most
    Ptr<InvasionMapNodeStateData> GetTheFirstAvaiableAttackNode() const; // where the attack goes on

    void UpdateAttackStatusForAllNodes();
    void CalculateCityHealthBaseOnSlot();
    void KeepOnlyDefensiveSlots();
    void KickOutCurrentFinalWinnerFromFinalNode(); // and all others but the owner
    void ResetExpiredFrozen() { frozen_expire = 0; }
    Ptr<InvasionElementData_R28> CloneOverView() const; // without its places

    // As the server sends them. Times are Unix seconds.
    std::string team_id, owner_team_id, owner_team_id_tmp; // whose it was at first, whose it is, and who has just won it
    int team_position = 1, element_index = 0;
    int64_t taken_time = 0, frozen_expire = 0, tmp_taken_time = 0;
    int filled_slot = 0, taken_count = 0, frozen_count = 0, remain_slot = 0, ping_time = 0, total_talent = 0;

    // Reckoned.
    Map<std::string, Ptr<InvasionMapNodeStateData>> Nodes; // "0", "1", ...
    List<std::string> canAttackNodeIds;                    // those that have fallen, from the first one on
    bool isTransparent = false;                            // joined to its owner's headquarters
    bool isCanAttack = false;                              // the player's land reaches it
    int totalSlotCount = 0, remainSlotCount = 0;           // the city's health

private:
    void MakeNodes(const Value& nodes);
    template <class F>
    void ForEachSlot(F call) const
    {
        for (const auto& [nodeId, node] : Nodes)
            for (const auto& [slotId, slot] : node->Slots) call(*slot);
    }
    template <class P>
    bool AnySlot(P matches) const
    {
        bool found = false;
        ForEachSlot([&](const InvasionMapNodeSlotStateData& slot) { found = found || matches(slot); });
        return found;
    }
    template <class A, class G>
    Ptr<InvasionMapNodeStateData> WalkNodes(A accepts, G goesOn) const;
    void RemoveOthers(const List<std::string>& teams, bool onlyFinal);

    Ptr<InvasionCityLayoutData_r28> m_city;
};
