#pragma once
#include "battle/results/PostMatchRevealCommand.h"
#include "engine/core/Enum.h"
#include "engine/core/Ref.h"

class PostMatchController_r16;

// The presentation after a match, by its mode and outcome.
ENUM(PostMatchFlow, None = 0, PostMatchTheRoadVictoryFLow, PostMatchTheRoadDefeatFlow, PostMatchVSVictoryFlow, PostMatchVSDefeatFlow,
    PostMatchFightCardVictoryFlow, PostMatchFightCardDefeatFlow, PostMatchFactionFeudVictoryFlow, PostMatchFactionFeudDefeatFlow,
    InvasionPostMatchVictoryFlow_r28, InvasionPostMatchDefeatFlow_r28, PostMatchTicketedEventVictoryFlow, PostMatchTicketedEventDefeatFlow,
    PostMatchFactionBossVictoryFlow_R53, PostMatchFactionBossDefeatFlow_R53)

// Plays reveals one after the other: the opening, rewards, and the summary as the last.
class PostMatchFlowCommand : public Commands::GenericSerialCommand<PostMatchRevealCommand> {
public:
    PostMatchFlowCommand(PostMatchController_r16& controller, List<Ptr<PostMatchRevealCommand>> reveals);
    static Ptr<PostMatchFlowCommand> Make(PostMatchFlow flow, PostMatchController_r16& controller);

    int GetCompleteCount() const { return completeCount; } // the index of the reveal that runs
    void InsertCommand(int index, Ptr<PostMatchRevealCommand> reveal);
    void SkipToNextInCurrentReveal();
    void SkipToSummary();
    bool HasReachedSummary() const { return completeCount >= StepCount() - 1; }

    Event<> showSkipAllButton;  // the opening is over
    Event<> showSummaryButtons; // the summary comes
    Event<> hideAllButtons;     // instead, when a mentor's bonus is shown first

private:
    void OnSubcommandComplete(Commands::Command& reveal) override;
    void onCommandComplete(const Commands::Command& reveal);
    void AnnounceSummary();

    Ref<PostMatchController_r16> m_controller;
    List<const Commands::Command*> m_given; // not those that were inserted later
};
