#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"

class DateTime;
class InvasionMapBattleSlotData_R28;

ENUM(InvasionPubnubCode, NONE = 0, PLAYER_JOINED_TEAM = 28150, PLAYER_LEFT_TEAM, PLAYER_PROMOTED_LEADER, LEADER_DEMOTED_PLAYER,
    LEADER_KICKED_PLAYER, PREPARE_SET_DEFENSE = 28254, PREPARE_REMOVE_DEFENSE, BATTLE_PING, BATTLE_REMOVE_PING,
    START_INVASION_BATTLE = 28351, END_INVASION_BATTLE, BATTLE_CITY_TAKEN)

// News of an invasion, as the server publishes it.
struct InvasionPubnubData {
    static InvasionPubnubData Read(const std::string& message); // without a code when it is none

    int64_t timetoken = 0; // the order in which things happened
    InvasionPubnubCode code = InvasionPubnubCode::NONE;
    Value data = ValueMap();
    bool hasCounted = false; // its points have joined the standings
};

// A channel on which the server tells what happens in an invasion. Anybody could publish there, so all of it is checked.
class InvasionPubnubChanel : public Component {
    COMPONENT(InvasionPubnubChanel, Component)
public:
    void Subscribe(const std::string& name); // in place of another
    void Unsubscribe();
    const std::string& channelName() const { return m_channel; }

    void OnEnabled() override; // again, after it was switched off
    void OnDisabled() override;

protected:
    virtual std::string Prefix() const { return ""; }
    virtual void ProcessMessageHandler(InvasionPubnubData record) {}

private:
    bool MessageHandler(const std::string& message, const DateTime& time);

    std::string m_name, m_channel;
};

// Who comes to the player's team and who leaves it, and its defences before the battle.
class InvasionTeamChannelController : public InvasionPubnubChanel {
    COMPONENT(InvasionTeamChannelController, InvasionPubnubChanel)
protected:
    std::string Prefix() const override { return "invasion_team_"; }
    void ProcessMessageHandler(InvasionPubnubData record) override;
};

// All factions in an invasion hear it. Nothing that is said there concerns the player yet.
class InvasionFactionChannelController : public InvasionPubnubChanel {
    COMPONENT(InvasionFactionChannelController, InvasionPubnubChanel)
public:
    void OnFirstFrame() override { Subscribe("invasion_faction"); }
};

// What happens on the map while the teams fight. News that come late are put in their place, and what is newer is applied once more.
// News that come twice count once.
class InvasionBattleChannelController : public InvasionPubnubChanel {
    COMPONENT(InvasionBattleChannelController, InvasionPubnubChanel)
public:
    void Begin(const std::string& battle); // with every new map, which knows all that has happened

protected:
    std::string Prefix() const override { return "invasion_battle_"; }
    void ProcessMessageHandler(InvasionPubnubData record) override;

private:
    void Replay(int64_t from);
    void Dispatch(InvasionPubnubData& record, bool tells);
    void ApplyBattle(InvasionPubnubData& record, bool tells);
    void CityTakenProcess(InvasionPubnubData& record, bool tells);

    List<InvasionPubnubData> m_history; // the newest ones, in the order in which they happened
    int64_t m_mapTime = 0;              // the newest one that the present map contains
};
