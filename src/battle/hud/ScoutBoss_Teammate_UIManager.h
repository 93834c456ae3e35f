/*
 * Keeps a row of teammates on show during a boss battle, each with health, connection state and
 * boss breaker. A singleton holds the list of teammate components, finds one by player id and
 * answers whether the team is dead or still connected. Three of its methods take a server step as
 * a text plus a completion. A component carries its own state, the end of its reconnect time and a
 * flag for a breaker already asked for.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class Animator;
class BossBreakerStateUI;
class Image;
class MeshEffect;
class Text;
class BossModePlayerInfo;

// INIT is the value a fresh component holds in teammmate_State, so a teammate still at 0 has not
// been given another state.
ENUM(ScoutBoss_Teammmate_State, INIT = 0, SETUP, ALIVE, DEFEATED, DISCONNECT)

// A teammate in a battle against a faction's boss: face, health, boss breaker. A tap asks for that breaker.
class ScoutBoss_TeammateTemplate_Script : public Component {
    COMPONENT(ScoutBoss_TeammateTemplate_Script, Component)
public:
    void Populate(const Ptr<BossModePlayerInfo>& player, bool shouldShowHPBar);
    void UpdateTeammateStateUI(ScoutBoss_Teammmate_State state);
    void UpdateHPBar(int currentHP, int maxHP);
    // Takes a moment, not a length: to leave 30 seconds, pass the current epoch time plus 30.
    void SetReconnectTimeLeft(int endTime); // epoch seconds
    void ShowBBVFXGlowPortrait(float delay);
    void EnableGrayScaleBgFrames(bool enable);
    void OnClickTeammate();

    void OnFrame() override;
    void OnDisabled() override;

    std::string playerID;
    Ref<Image> superstarImage, healthBarProgress, bossbreakerMoveImage, bossbreakerTimerProgressImage, bossbreakerGrayImage,
        requestedArrowImage;
    Ref<SceneObject> healthBarSection, defeatedIcon, disconnectedIcon, connectingIcon, objBossbreaker, vfxRequest, vfxRequested,
        requestText, requestedText, vfxBBGlowPortrait;
    Ref<SceneObject> bossbreakerActiveRoot; // where the use of its breaker flares up
    Ref<Animator> bossbreakerAnimator, glowPotraitAnimator;
    List<Ref<MeshEffect>> bgFrames; // grey while it is away
    Ref<Text> reconnectTimeLeft;
    ScoutBoss_Teammmate_State teammmate_State = ScoutBoss_Teammmate_State::INIT;

private:
    enum class BreakerLook { Charges, Ready, Requested };
    void ShowBreaker(BreakerLook look);
    void OnBreakerProgress(float progress);
    void OnBreakerReady(bool isReady);
    Routine Glow(float delay);

    Ptr<BossBreakerStateUI> bossBreakerStateUI;
    RoutineHandle m_glow;
    DateTime timeToDisconnect;
    bool isReconnecting = false;
    // Starts at -1, a value that no remaining time of zero or more can equal.
    int previousTimeLeft = -1;
    bool isRequested = false; // the player has asked for its breaker
};

// All teammates, one beside the other.
class ScoutBoss_Teammate_UIManager : public Singleton<ScoutBoss_Teammate_UIManager> {
    COMPONENT(ScoutBoss_Teammate_UIManager, Singleton<ScoutBoss_Teammate_UIManager>)
public:
    void PopulateAllTeammatesInfo(const List<Ptr<BossModePlayerInfo>>& players);
    // With an empty list this is true, so a caller who needs to know that somebody fell must look
    // at listTeammate as well.
    bool AreAllTeammatesDead() const; // also without any
    bool IsAnyoneConnected() const;
    Ref<ScoutBoss_TeammateTemplate_Script> Find(std::string_view playerId) const;

    // Steps of the server.
    void UpdateTeammateState(const std::string& data, Completion<> done);
    void UpdateTeammateHPBar(const std::string& data, Completion<> done);
    void UpdateSingleTeammateHP(const std::string& data, Completion<> done);

    Ref<SceneObject> teamHorizontalLayoutSection, teamMemberTemplate;
    List<Ref<ScoutBoss_TeammateTemplate_Script>> listTeammate;

private:
    void UpdateTeamInAction();
};
