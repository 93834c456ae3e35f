#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class WrestlerItem;
enum class PlayerType : int;

// All that the battle server needs to know of a battle before it begins: the mode, the quest, both line-ups and what helps them.
// It goes along with the request that starts the battle.
//
//     BattleInfo info;
//     info.PopulateBattleInfoData();
//     Post(path, {{"battle_data", info.ToJson()}, ...});
class BattleInfo {
public:
    BattleInfo(); // every key is there, empty

    void PopulateBattleInfoData();
    void PopulateBattleBossInfoData(); // of the local player alone: each in the lobby's room sends theirs

    const Value& operator[](std::string_view key) const { return m_record[key]; }
    std::string ToJson() const;
    static Ptr<WrestlerItem> MakeStandIn(PlayerType side); // for a side without a line-up: somebody has to stand in the ring

private:
    void Set(std::string_view key, Value value);
    void SetQuest();
    void SetCampaign();
    void SetVip();
    void SetBoosts();
    void SetPlayerTeam();
    void SetOpponentTeam();
    void SetFeud();
    void SetPlayer();

    ValueMap m_record;
};
