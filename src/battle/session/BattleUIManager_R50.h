#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

struct PlayedStep;
enum class Steps : int;

// One of the players who fight a faction's boss together, as the battle server describes them.
class BossModePlayerInfo {
    RECORD(BossModePlayerInfo)

    std::string PlayerID;
    int BossBattleState = 0; // 0 new, 1 sets up, 2 alive, 3 beaten, 4 gone
    std::string SSID;
    int CurrentHP = 0, MaxHP = 0;
    List<std::string> AbilitySet;
    std::string BossBreaker;
    std::string equippedSkinVisualID;
    int teammateDmgVFXIndex = 0; // of the HUD's effects for damage by teammates; each gets another one
};

// Hands the steps of the battle server to whoever shows them, and tells the sequencer when each has been shown.
// The presenters bind themselves, see BattleSteps.h.
class BattleUIManager_R50 : public SpindleSingleton<BattleUIManager_R50> {
    COMPONENT(BattleUIManager_R50, SpindleSingleton<BattleUIManager_R50>)
public:
    void Init(); // at the first frame of a battle; also by itself with the first step that SendStepMessage sends
    void SendStepMessage(Steps step, const std::string& data); // shows a step that no server has sent
    void OnStepDone(const Ptr<PlayedStep>& step, float delay = 0);
    const List<Ptr<BossModePlayerInfo>>& ParseListBossTeammatesData(const std::string& data); // empty when it is none

    void OnLastBossAction();              // ends the boss's turn, once it has lasted long enough
    void SetFakeNRE() { fakeNRE = true; } // for developers: the next presenter fails

    List<Ptr<BossModePlayerInfo>> listPlayersInfo; // of a boss battle, the local player included

private:
    void OnStepReceived(const BusMessage& message);
    void Present(const Ptr<PlayedStep>& step);
    void OnPresenterFailed(const PlayedStep& step, const std::string& error);

    Routine WaitToSendLastBossAction(int time);

    bool inited = false, fakeNRE = false;
};
