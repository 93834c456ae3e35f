#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class BattleActionData;
struct PlayedStep;
enum class Steps : int;

// Plays what the battle server sends. A frame of it holds actions, an action steps. All steps of an action begin together,
// and the next action waits for those that it names as its exits. Frames that only refresh the displays of a boss battle
// are played beside the others, in a lane of their own.
class BattleEventManager : public Singleton<BattleEventManager> {
    COMPONENT(BattleEventManager, Singleton<BattleEventManager>)
public:
    void AddToActionQueue(const Ptr<BattleActionData>& frame, bool isMainAction);
    bool HasVictoryStep(bool isMainAction) const; // the end of the match waits, is being played or was played last
    bool HasActionsInQueue() const { return !m_main.queue.empty() || !m_sub.queue.empty(); }
    bool IsProcessingOrHasAnyActionsInQueue() const { return isProcessingActions || isProcessingSubActions || HasActionsInQueue(); }
    bool IsToCome(Steps step, int side) const;                                 // of that side, before anybody's next blow
    const List<Ptr<PlayedStep>>& CurrentSteps() const { return m_main.steps; } // of the action in play

    void OnCreated() override;
    void OnFrame() override;

    bool isProcessingActions = false, isProcessingSubActions = false; // a frame is in play
    bool isProcessingVictoryActions = false;                          // the last one of a boss battle
    bool isBattleInited = false;                                      // the battle's scene is set up
    static inline bool ShouldNextStep = false;                        // lets a turn begin that a tutorial holds back

private:
    struct Lane {
        List<Ptr<BattleActionData>> queue;
        Ptr<BattleActionData> frame; // in play, or the last one
        int nextAction = 0;          // of the frame
        int played = 0;              // actions since the battle began
        List<Ptr<PlayedStep>> steps; // of the action in play; none between frames
        List<int> exits;             // places of the steps that end it
        double started = 0;          // s of game time
        bool isBroadcasting = false; // its steps are being handed out
    };
    Lane& LaneOf(bool isMainAction) { return isMainAction ? m_main : m_sub; }

    void OnServerReceiveMessage(const BusMessage& message);
    void ProcessQueueActions();
    void ProcessMainBattleActions(const Ptr<BattleActionData>& frame);
    Routine ProcessSubBattleActions(Ptr<BattleActionData> frame);
    void MoveVictoryActionToTheEnd();
    void ProcessNextAction(bool isMainAction);
    static bool IsOutdatedTurn(const BattleActionData& frame);
    static bool ShowsTurn(Steps step);
    void BroadcastStep(const Ptr<PlayedStep>& step);
    void FinishFrame(bool isMainAction);

    void OnStepDone(const BusMessage& message);
    static bool IsHeldByTutorial();
    Routine ProcessOnStepDone(Ptr<PlayedStep> step);
    void MarkDone(const Ptr<PlayedStep>& step);
    Routine CheckNextAction(bool isMainAction);
    void GoOnWithoutAnswer(Lane& lane);

    Lane m_main, m_sub;
    bool m_isHeld = false; // by a tutorial
};
